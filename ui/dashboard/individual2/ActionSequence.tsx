/*
 * Shows a player's events as a numbered list, cut into report pages by the lines that each row
 * needs. The events first become rows with their number, receiver and sub-tag texts. One estimate
 * of lines then serves both the cut into pages and the height of each page, so the two agree.
 * Numbers are given before the cut and run on from page to page.
 */
import { useMemo } from 'react';
import { cx } from '../../core/cx';
import type { Language, MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { eventDisplayName } from '../../model/eventName';
import { rowsOfPages } from '../../model/rowsOfPages';
import {
  CLASS_COLORS,
  isIndividual2DefenceType,
  isIndividual2GoalkeeperType,
} from '../../model/stats/individual2';
import { eventTimeText } from '../../model/stats/matchTime';
import { outcomeClassOf } from '../../model/stats/outcomes';
import { displaySubTags, receiverPlayerOf } from '../../model/subTagStats';
import { EventButton } from './EventButton';
import { PlayerName } from './PlayerName';
import { PageTitle, ReportPage } from './ReportPage';
import { useSquads } from './reportRows';

interface SequenceRow {
  event: MatchEvent;
  /** From 1. */
  place: number;
  receiver: Player | null;
  subTags: string[];
}

const LINES_OF_PAGE = 22;
/** So many letters of sub-tags fit into one line, the gaps between them counted. */
const LETTERS_OF_LINE = 84;
const GAP_LETTERS = 4;

/**
 * Nothing is sorted here: the numbers follow the order in which the events come. The receiver has
 * a field of its own and is left out of the sub-tags, or it would show twice.
 */
function sequenceRows(events: readonly MatchEvent[], players: readonly Player[], lang: Language) {
  return events.map(
    (event, index): SequenceRow => ({
      event,
      place: index + 1,
      receiver: receiverPlayerOf(event, players),
      subTags: displaySubTags(event.subTags, players, lang, { includeReceiver: false }).map(
        ({ category, value }) => `${category}: ${value}`,
      ),
    }),
  );
}

/**
 * An estimate by letters, with one line as the least for a row without sub-tags. Two sub-tags of
 * 40 letters give 80 + 4 * 2 = 88, which is over 84 and so takes two lines.
 */
const linesOf = ({ subTags }: SequenceRow) =>
  Math.max(1, Math.ceil((subTags.join('').length + GAP_LETTERS * subTags.length) / LETTERS_OF_LINE));

/** What a player did one after the other, on as many pages as it needs. */
export function ActionSequence({ events }: { events: readonly MatchEvent[] }) {
  const { lang } = useLang();
  const pick = usePick();
  const players = useSquads();
  const pages = useMemo(
    () => rowsOfPages(sequenceRows(events, players, lang), LINES_OF_PAGE, linesOf),
    [events, players, lang],
  );
  // The first event gives a page its key, so no page may be empty. Rows of 22 lines in all give a
  // height of 100 + 27 * 22 = 694.
  return pages.map((rows) => (
    <ReportPage
      key={rows[0]!.event.id}
      chip={pick('Action sequence', 'تسلسل الأحداث')}
      height={100 + 27 * rows.reduce((sum, row) => sum + linesOf(row), 0)}
    >
      <PageTitle>{pick('Full action sequence', 'تسلسل الأحداث الكامل')}</PageTitle>
      <ol className="mt-1">
        {rows.map((row) => (
          <li key={row.event.id}>
            <ActionSequenceItem {...row} />
          </li>
        ))}
      </ol>
    </ReportPage>
  ));
}

export function ActionSequenceItem({ event, place, receiver, subTags }: SequenceRow) {
  const { lang } = useLang();
  const pick = usePick();
  // An outcome other than success or fail leaves its cell empty, but the cell is still drawn so
  // that the sub-tags keep their column.
  const outcome = outcomeClassOf(event);
  // Goalkeeper types are tested first, so a type that both checks accept shows as GK. What neither
  // accepts counts as attack.
  const badge = isIndividual2GoalkeeperType(event.type)
    ? { name: pick('GK', 'حارس'), color: CLASS_COLORS.keeping }
    : isIndividual2DefenceType(event.type)
      ? { name: pick('DEF', 'دفاع'), color: CLASS_COLORS.defence }
      : { name: pick('ATK', 'هجوم'), color: CLASS_COLORS.attack };
  // In a narrow container the grid has five columns instead of six, and the sub-tags move to a
  // second line that starts below the event's name.
  return (
    <EventButton
      event={event}
      className="grid min-h-6.5 w-full @max-xl:grid-cols-[2.75rem_2rem_minmax(0,1fr)_2.5rem_3.5rem] grid-cols-[2.75rem_2rem_minmax(0,2fr)_2.5rem_3.5rem_minmax(0,3fr)] items-center gap-x-2 border-white/8 border-b px-1 py-0.5 text-start text-xs"
    >
      <bdi dir="ltr" className="text-muted-foreground tabular-nums">
        {eventTimeText(event)}
      </bdi>
      <span className="text-2xs text-muted-foreground tabular-nums">{place}</span>
      <span className="truncate">
        <bdi className="font-semibold">{eventDisplayName(event, lang)}</bdi>
        {receiver && (
          <>
            {' '}
            {pick('→', '←')} <PlayerName player={receiver} />
          </>
        )}
      </span>
      <b className="font-semibold text-2xs" style={{ color: badge.color }}>
        {badge.name}
      </b>
      <span
        className={cx('font-semibold text-2xs', outcome === 'fail' ? 'text-[#f87171]' : 'text-[#4ade80]')}
      >
        {outcome === 'success' && pick('OK', 'ناجح')}
        {outcome === 'fail' && pick('Fail', 'غير ناجح')}
      </span>
      <span className="@max-xl:col-[3/-1] flex flex-wrap gap-1 text-2xs">
        {subTags.map((text) => (
          <span key={text} className="rounded-sm bg-white/8 px-1.5">
            <bdi>{text}</bdi>
          </span>
        ))}
      </span>
    </EventButton>
  );
}
