/*
 * Builds the coach's list of alerts during a handball match. The insights of the match report come
 * first, then short messages for the latest live events, looked up by side and result. Both get an
 * id, by which repeats are merged before the list is cut to its limit.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import { leftToRight } from '../../core/texts/direction';
import type { HandballLiveReport, HbInsight } from './figures';
import { type HbLiveEventMeta, hbZoneText, liveEventsInOrder, sideOf } from './liveEvents';
import { buildHandballLiveReport } from './liveReport';

export interface HbLiveAlert extends HbInsight {
  id: string;
  /** Seconds of the match; 0 for what holds for all of it. */
  clockSec: number;
}

/**
 * Counts live events before their messages are looked up, so eight events can give fewer alerts.
 */
const RECENT = 8;

/** What an event tells the coach: ours and theirs. */
const EVENT_ALERTS: Record<string, (meta: HbLiveEventMeta) => HbInsight> = {
  'home goal': ({ fastBreak, zone }) => {
    const place = zone ? hbZoneText(zone) : { en: 'shot', ar: 'تسديدة' };
    // A fast break is named in place of the zone, even when the zone is known.
    const how = fastBreak ? { en: 'fast break', ar: 'هجمة مرتدة' } : place;
    return { tone: 'good', textEn: `Goal for us · ${how.en}`, textAr: `هدف لنا · ${how.ar}` };
  },
  'away goal': ({ defenseSystem: system }) => ({
    tone: 'bad',
    textEn: `Goal conceded · check ${system || 'defense'}`,
    textAr: `هدف علينا · راجعوا ${system ? leftToRight(system) : 'الدفاع'}`,
  }),
  'home turnover': () => ({
    tone: 'warn',
    textEn: 'Turnover — protect build-up under pressure',
    textAr: 'فقدان كرة — احموا البناء تحت الضغط',
  }),
  'home steal': () => ({
    tone: 'good',
    textEn: 'Steal — exploit the fast break',
    textAr: 'سرقة كرة — استغلوا الهجمة المرتدة',
  }),
  'home two_min': () => ({
    tone: 'warn',
    textEn: '2 min against us — stay calm in 6v7',
    textAr: 'دقيقتان علينا — هدوء في 6 ضد 7',
  }),
  'away two_min': () => ({
    tone: 'good',
    textEn: '2 min on them — exploit the extra man',
    textAr: 'دقيقتان عليهم — استغلوا النقص',
  }),
};

interface AlertsInput {
  events: readonly MatchEvent[];
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  limit?: number;
  /** Of the whole match, where it is known already. */
  report?: Pick<HandballLiveReport, 'insights'>;
}

/** What holds for the match, then what has just happened, the newest first. */
export function buildHbLiveAlerts({ limit = 12, ...input }: AlertsInput): HbLiveAlert[] {
  // A report passed in saves building it again from the events and players.
  const { insights } = input.report ?? buildHandballLiveReport(input);
  const alerts = [
    ...insights.map((insight, index) => ({
      ...insight,
      id: `ins-${index}-${insight.textEn.slice(0, 24)}`,
      clockSec: 0,
    })),
    ...liveEventsInOrder(input.events)
      .slice(-RECENT)
      .reverse()
      .flatMap(({ event, meta }) => {
        // The key is side and result, such as "home steal". A pair without an entry, such as "away
        // steal", gives no alert.
        const alert = EVENT_ALERTS[`${sideOf(event)} ${meta.result}`]?.(meta);
        return alert ? [{ ...alert, id: `ev-${event.id}`, clockSec: meta.clockSec }] : [];
      }),
  ];
  // A map keeps the place of a key's first entry but the value of its last. Run backwards, A, B,
  // A' becomes B, A: the first content at the last place. The limit cuts from the end, so the
  // oldest events go before any insight.
  return [...new Map(alerts.toReversed().map((alert) => [alert.id, alert])).values()]
    .reverse()
    .slice(0, limit);
}
