import type { MatchEvent, Player, Sport } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { isGoalkeeperSaveType, isShotType } from '../eventTypes';
import { percentText } from '../format';
import { normalizeSport } from '../matchSport';
import { positionGroupOf } from '../positionGroups';
import { eventsByPlayer } from './byPlayer';
import { isShotFaced, type KeepingInput, type KeptMatch, keepingOfMatch } from './goalsAgainst';
import { withoutHalfMarkers } from './halfMarkers';
import { percentOrNull } from './outcomes';
import { CONCEDED, isTextualGkSave, type Keeping, ofTypes, SAVES } from './saves';
import { countCell, rateCell, type StatCell, type StatRow } from './statCells';
import { subTagValueOf } from './subTagText';

export interface GoalkeeperKpi {
  key: string;
  label: InBothLanguages;
  value: string;
  sub?: string;
  tone: 'good' | 'neutral' | 'bad';
}

export interface GoalkeeperRow extends StatRow {
  /** The rows that say how good the keeper was. */
  highlight?: boolean;
}

export interface SaveSituationRow {
  key: string;
  label: InBothLanguages;
  saves: number;
  /** Null where goals are missing. */
  conceded: number | null;
  faced: number;
  savePct: number | null;
}

export interface GoalkeeperMetrics {
  sport: Sport;
  hasData: boolean;
  events: readonly MatchEvent[];
  kpis: GoalkeeperKpi[];
  rows: GoalkeeperRow[];
  situations: SaveSituationRow[];
  saveEvents: MatchEvent[];
  concedeEvents: MatchEvent[];
  /** Those whose place in the goal is worth a picture. */
  mouthEvents: MatchEvent[];
  totals: {
    saves: number;
    /** This and what follows from it are null where goals are missing. */
    conceded: number | null;
    faced: number | null;
    savePct: number | null;
    crossClaims: number;
    sweeper: number;
    smother: number;
    preventedOg: number;
  };
}

type Events = readonly MatchEvent[];

const SWEEPER = ['gk-sweeper', 'hb-gk-sweeper'];
const MOUTH = [...SAVES.football, 'gk-conceded-goal', ...SAVES.handball, ...CONCEDED.handball];

const typeCount =
  (...types: string[]) =>
  ({ events }: Keeping): StatCell =>
    countCell(ofTypes(events, types).length);

const sweeperCount = typeCount(...SWEEPER);
const sevenMetreSaves = ({ saves }: Keeping) => ofTypes(saves, ['hb-gk-7m-save']).length;

type RowSpec = readonly [key: string, en: string, ar: string, cellOf: (keeping: Keeping) => StatCell];

const MAIN_ROWS: readonly RowSpec[] = [
  ['shots-faced', 'Shots faced', 'التسديدات على الحارس', ({ faced }) => countCell(faced)],
  ['saves', 'Saves', 'التصديات', ({ saves }) => countCell(saves.length)],
  ['save-pct', 'Save %', 'نسبة التصدي', ({ saves, faced }) => rateCell(saves.length, faced)],
];
const OTHER_ROWS: Readonly<Record<Sport, readonly RowSpec[]>> = {
  football: [
    [
      'saved-shot',
      'Saved shots',
      'تصدي تسديدة',
      ({ events }) =>
        countCell(ofTypes(events, ['gk-saved-shot']).length + events.filter(isTextualGkSave).length),
    ],
    ['cross-saved', 'Cross claims / saved', 'صد / إمساك العرضيات', typeCount('gk-cross-saved')],
    ['smother', 'Smother', 'إخماد الكرة', typeCount('gk-smother')],
    ['sweeper', 'Sweeper keeper', 'خروج الحارس', sweeperCount],
    ['prevented-og', 'Prevented own goal', 'منع هدف عكسي', typeCount('gk-prevented-own-goal')],
  ],
  handball: [
    ['7m-saves', '7m saves', 'تصديات 7م', (keeping) => countCell(sevenMetreSaves(keeping))],
    ['sweeper', 'GK sweeper', 'خروج الحارس', sweeperCount],
  ],
};
/** Rows that would be wrong without a goal. */
const NEEDS_GOALS = ['shots-faced', 'save-pct', 'conceded'];
const CONCEDED_ROW: RowSpec = [
  'conceded',
  'Goals conceded',
  'الأهداف المستقبلة',
  ({ conceded }) => countCell(conceded.length),
];

function keepingRows(match: Keeping, h1: Keeping, h2: Keeping, sport: Sport): GoalkeeperRow[] {
  const rowOf = ([key, en, ar, cellOf]: RowSpec): GoalkeeperRow => ({
    key,
    label: { en, ar },
    match: cellOf(match),
    h1: cellOf(h1),
    h2: cellOf(h2),
  });
  return [
    ...MAIN_ROWS.map((spec) => ({ ...rowOf(spec), highlight: true })),
    ...[CONCEDED_ROW, ...OTHER_ROWS[sport]].map(rowOf),
  ].filter((row) => row.match.total > 0);
}

/** The first that fits wins; the last takes what no other does. */
export const SAVE_SITUATIONS: readonly (InBothLanguages & { key: string; pattern: RegExp })[] = [
  { key: 'open-play', en: 'Open Play', ar: 'لعب مفتوح', pattern: /open\s*play/i },
  { key: 'free-kick', en: 'Free Kick', ar: 'ركلة حرة', pattern: /free\s*kick/i },
  { key: 'corner', en: 'Corner', ar: 'ركنية', pattern: /corner/i },
  { key: 'penalty', en: 'Penalty / 7m', ar: 'ركلة جزاء / 7م', pattern: /penalty|7\s*m|7م/i },
  { key: 'throw-in', en: 'Throw-in', ar: 'رمية تماس', pattern: /throw/i },
  { key: 'other', en: 'Other / Unspecified', ar: 'أخرى / غير محدد', pattern: /^/ },
];

function saveSituationOf(event: MatchEvent) {
  const value = subTagValueOf(event, /situation|وضع|حالة/) ?? '';
  return SAVE_SITUATIONS.find(({ pattern }) => pattern.test(value));
}

function situationRows({ saves, conceded }: Keeping, knowsAllGoals: boolean): SaveSituationRow[] {
  return SAVE_SITUATIONS.map((situation) => {
    const count = (events: Events) => events.filter((event) => saveSituationOf(event) === situation).length;
    const row = { saves: count(saves), conceded: count(conceded) };
    const faced = row.saves + count(conceded.filter(isShotFaced));
    const { key, en, ar } = situation;
    return {
      key,
      label: { en, ar },
      saves: row.saves,
      conceded: knowsAllGoals ? row.conceded : null,
      faced,
      savePct: knowsAllGoals ? percentOrNull(row.saves, faced) : null,
    };
  }).filter(({ conceded, faced }) => faced > 0 || !!conceded);
}

function saveRateTone(savePct: number | null): GoalkeeperKpi['tone'] {
  if (savePct === null) return 'neutral';
  if (savePct >= 70) return 'good';
  return savePct >= 50 ? 'neutral' : 'bad';
}

function concededTone(conceded: number | null): GoalkeeperKpi['tone'] {
  if (conceded === null) return 'neutral';
  if (conceded === 0) return 'good';
  return conceded <= 2 ? 'neutral' : 'bad';
}

function headlines(
  { saves, conceded, faced, savePct, crossClaims, sweeper }: GoalkeeperMetrics['totals'],
  sport: Sport,
  savesOf7m: number,
): GoalkeeperKpi[] {
  const kpi = (
    key: string,
    en: string,
    ar: string,
    value: number | string,
    tone: GoalkeeperKpi['tone'],
    sub?: string | false,
  ): GoalkeeperKpi => ({ key, label: { en, ar }, value: String(value), tone, ...(sub && { sub }) });
  return [
    kpi('saves', 'Saves', 'تصديات', saves, 'good', !!faced && `${faced} faced`),
    kpi(
      'save-pct',
      'Save %',
      'نسبة التصدي',
      percentText(savePct),
      saveRateTone(savePct),
      !!faced && `${saves}/${faced}`,
    ),
    kpi('conceded', 'Conceded', 'أهداف مستقبلة', conceded ?? '—', concededTone(conceded)),
    ...(sport === 'handball'
      ? [kpi('7m', '7m saves', 'تصدي 7م', savesOf7m, 'good')]
      : [
          kpi('cross', 'Cross claims', 'العرضيات', crossClaims, 'neutral'),
          kpi('sweeper', 'Sweeper', 'خروج الحارس', sweeper, 'neutral'),
        ]),
  ];
}

/** Of a team, or of the keeper with the given id. */
export function computeGoalkeeperMetrics(kept: KeepingInput): GoalkeeperMetrics {
  const sport = normalizeSport(kept.match.sport);
  const { match, h1, h2, knowsAllGoals } = keepingOfMatch(kept);
  const keeperEvents = match.events;
  const ifKnown = <T>(figure: T) => (knowsAllGoals ? figure : null);
  const count = (...types: string[]) => ofTypes(keeperEvents, types).length;
  const totals = {
    saves: match.saves.length,
    conceded: ifKnown(match.conceded.length),
    faced: ifKnown(match.faced),
    savePct: ifKnown(percentOrNull(match.saves.length, match.faced)),
    crossClaims: count('gk-cross-saved'),
    sweeper: count(...SWEEPER),
    smother: count('gk-smother'),
    preventedOg: count('gk-prevented-own-goal'),
  };
  return {
    sport,
    hasData: keeperEvents.length > 0,
    events: keeperEvents,
    kpis: headlines(totals, sport, sevenMetreSaves(match)),
    rows: keepingRows(match, h1, h2, sport).filter(({ key }) => knowsAllGoals || !NEEDS_GOALS.includes(key)),
    situations: situationRows(match, knowsAllGoals),
    saveEvents: match.saves,
    concedeEvents: match.conceded,
    mouthEvents: [...ofTypes(keeperEvents, MOUTH), ...match.conceded.filter(({ type }) => isShotType(type))],
    totals,
  };
}

export const hasGoalkeeperEvents = (events: Events): boolean =>
  withoutHalfMarkers(events).some(({ type }) => isGoalkeeperSaveType(type));

export const isGoalkeeperPlayer = ({ position }: Pick<Player, 'position'>): boolean =>
  positionGroupOf(position) === 'GK';

/** Whether a report of the player has something to say about goalkeeping. */
export const hasGoalkeeperContext = (player: Pick<Player, 'position'>, events: Events): boolean =>
  isGoalkeeperPlayer(player) || hasGoalkeeperEvents(events);

/** A keeper by position is listed even when nothing of his was tagged. */
export function goalkeeperMetricsByKeeper<P extends Pick<Player, 'id' | 'position'>>({
  teamEvents,
  players,
  ...kept
}: KeptMatch & {
  teamEvents: Events;
  players: readonly P[];
}): { team: GoalkeeperMetrics; byPlayer: { player: P; metrics: GoalkeeperMetrics }[] } {
  const own = eventsByPlayer(teamEvents);
  return {
    team: computeGoalkeeperMetrics({ ...kept, events: teamEvents }),
    byPlayer: players.flatMap((player) => {
      const events = own.get(player.id) ?? [];
      if (!hasGoalkeeperContext(player, events)) return [];
      return [{ player, metrics: computeGoalkeeperMetrics({ ...kept, events, keeperId: player.id }) }];
    }),
  };
}
