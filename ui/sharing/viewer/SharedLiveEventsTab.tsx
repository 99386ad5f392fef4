import { ArrowUp, Search } from 'lucide-react';
import { memo, useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { Segmented } from '../../core/controls/Segmented';
import { TextInput } from '../../core/controls/TextInput';
import { cx } from '../../core/cx';
import type { Match, MatchEvent, Player } from '../../core/data/records';
import { isolated, withTurnedArrows } from '../../core/texts/direction';
import { useLang, usePick } from '../../core/texts/lang';
import { sideOf } from '../../model/handballLive/liveEvents';
import { isHalfStartMarker, withoutHalfMarkers } from '../../model/stats/halfMarkers';
import { eventTimeText } from '../../model/stats/matchTime';
import { typedNotes } from '../../session/eventList/eventEdits';
import { useEventList } from '../../session/eventList/useEventList';
import type { SharedMatchData } from '../shareApi';
import type { FollowedMatch } from './followMatch';
import { LiveSummary } from './LiveSummary';
import {
  eventDetails,
  eventPlayer,
  eventsOfSide,
  listedEvents,
  liveEventLabel,
  liveSearchTexts,
  newestFirst,
  type SideFilter,
} from './liveEvents';
import { usePhone } from './SharedViewerShell';
import { useFading } from './useFading';

const FIRST_ROWS = 150;
const MORE_ROWS = 200;
/** From here on somebody reads, and nothing may move under his eyes. */
const READING_FROM_PX = 24;

type SharedLiveEventsTabProps = Pick<FollowedMatch, 'events' | 'fresh' | 'lastEventAt'> & {
  data: SharedMatchData;
};

export function SharedLiveEventsTab({ data, events, fresh, lastEventAt }: SharedLiveEventsTabProps) {
  const { lang } = useLang();
  const pick = usePick();
  const isPhone = usePhone();
  const page = useRef<HTMLElement>(null);
  const [side, setSide] = useState<SideFilter>('all');
  const [rowCount, setRowCount] = useState(FIRST_ROWS);
  /** The events that were there when the reader left the top; null while he is there. */
  const [known, setKnown] = useState<ReadonlySet<string> | null>(null);
  const lit = useFading(fresh);

  const { match, players } = data;
  const listed = useMemo(() => listedEvents(events), [events]);
  // The start of a half stands in the list, but nobody played it.
  const tagged = useMemo(() => withoutHalfMarkers(listed), [listed]);
  const ofSide = useMemo(() => eventsOfSide(listed, side), [listed, side]);
  const textsOf = useCallback(
    (found: readonly MatchEvent[]) => liveSearchTexts(found, players, lang),
    [players, lang],
  );
  const { shown, search, setSearch } = useEventList({ events: ofSide, order: newestFirst, textsOf });
  const rows = known ? shown.filter(({ id }) => known.has(id)) : shown;
  const newCount = shown.length - rows.length;

  // The strip that tells of a lost line pushes the page down, but not what is read.
  const pageTop = useRef(0);
  useLayoutEffect(() => {
    const { offsetTop } = page.current!;
    if (known) page.current!.scrollTop += offsetTop - pageTop.current;
    pageTop.current = offsetTop;
  });

  function noteScroll() {
    const isReading = (page.current?.scrollTop ?? 0) > READING_FROM_PX;
    if (isReading === (known !== null)) return;
    setKnown(isReading ? new Set(events.map(({ id }) => id)) : null);
  }
  function showNewest() {
    setKnown(null);
    page.current?.scrollTo({ top: 0 });
  }

  const banner = (
    <p className="text-muted-foreground text-xs max-[700px]:pt-3 max-[700px]:pb-5 max-[700px]:text-center">
      {pick(
        'Live events and reports sync in real time. Full camera video is not shared — only clips the analyst chooses to send to the coach.',
        'الأحداث المباشرة والتقارير تتزامن لحظياً. لا يُشارك فيديو الكاميرا كاملاً — فقط المقاطع التي يختار المحلل إرسالها للمدرب.',
      )}
    </p>
  );
  return (
    <main
      ref={page}
      onScroll={noteScroll}
      className="relative min-h-0 flex-1 overflow-y-auto [overflow-anchor:none]"
    >
      <div className="mx-auto grid max-w-7xl grid-cols-[20.5rem_minmax(0,1fr)] items-start gap-x-5 px-5 max-[700px]:block max-[700px]:px-3">
        <div className="sticky top-0 flex flex-col gap-4 py-4 max-[700px]:static max-[700px]:gap-2.5 max-[700px]:pt-3 max-[700px]:pb-0">
          {!isPhone && banner}
          <LiveSummary match={match} events={tagged} lastEventAt={lastEventAt} />
        </div>
        <section>
          <Finder match={match} side={side} onSide={setSide} text={search} onText={setSearch} />
          {newCount > 0 && (
            <div className="pointer-events-none sticky top-14 z-10 flex h-0 justify-center max-[700px]:fixed max-[700px]:inset-x-0 max-[700px]:top-auto max-[700px]:bottom-18 max-[700px]:h-auto">
              <Button
                variant="primary"
                icon={<ArrowUp aria-hidden />}
                onClick={showNewest}
                className="pointer-events-auto h-9 rounded-full px-4 shadow-xl max-[700px]:h-11 max-[700px]:text-[0.9375rem]"
              >
                {pick(`${newCount} new`, `جديد: ${newCount}`)}
              </Button>
            </div>
          )}
          {rows.length === 0 && (
            <p className="px-6 py-16 text-center text-muted-foreground">
              {listed.length === 0
                ? pick(
                    'No events yet — they appear here as soon as they are tagged',
                    'لا أحداث بعد — تظهر هنا فور تسجيلها',
                  )
                : pick('No event matches', 'لا يوجد حدث مطابق')}
            </p>
          )}
          <ul>
            {rows.slice(0, rowCount).map((event) => (
              <LiveEventRow
                key={event.id}
                event={event}
                players={players}
                teamName={isHalfStartMarker(event) ? '' : match[`${sideOf(event)}Team`].name}
                isFresh={lit.has(event.id)}
              />
            ))}
          </ul>
          {rows.length > rowCount && (
            <div className="flex justify-center p-3">
              <Button
                onClick={() => setRowCount(rowCount + MORE_ROWS)}
                className="max-[700px]:h-11 max-[700px]:px-5"
              >
                {pick(`Show more (${rows.length - rowCount})`, `عرض المزيد (${rows.length - rowCount})`)}
              </Button>
            </div>
          )}
          {isPhone && banner}
        </section>
      </div>
    </main>
  );
}

interface FinderProps {
  match: Match;
  side: SideFilter;
  onSide: (side: SideFilter) => void;
  text: string;
  onText: (text: string) => void;
}

function Finder({ match, side, onSide, text, onText }: FinderProps) {
  const pick = usePick();
  const isPhone = usePhone();
  const [isSearching, setSearching] = useState(false);
  const label = pick('Search event, player…', 'ابحث عن حدث أو لاعب…');
  const team = (name: string) => <bdi className="truncate">{name}</bdi>;
  return (
    <div className="sticky top-0 z-10 flex flex-wrap gap-2 bg-background pt-3 pb-2">
      <Segmented
        label={pick('Team', 'الفريق')}
        value={side}
        onChange={onSide}
        className="min-w-0 max-w-full shrink! max-[700px]:flex-1 [&>button:first-child]:shrink-0 [&>button]:min-w-0 [&>button]:max-w-44 [&>button]:flex-auto max-[700px]:[&>button]:h-9.5 max-[700px]:[&>button]:px-2 max-[700px]:[&>button]:text-base"
        options={[
          { value: 'all', label: pick('All', 'الكل') },
          { value: 'home', label: team(match.homeTeam.name) },
          { value: 'away', label: team(match.awayTeam.name) },
        ]}
      />
      {isPhone && (
        <IconButton
          variant="outline"
          label={label}
          icon={<Search />}
          aria-expanded={isSearching}
          onClick={() => {
            setSearching(!isSearching);
            onText('');
          }}
          className="size-11"
        />
      )}
      {(!isPhone || isSearching) && (
        <TextInput
          type="search"
          aria-label={label}
          placeholder={label}
          icon={<Search />}
          autoFocus={isPhone}
          value={text}
          onChange={(event) => onText(event.target.value)}
          className="flex-1 max-[700px]:basis-full max-[700px]:[&_input]:h-11 max-[700px]:[&_input]:text-lg"
        />
      )}
    </div>
  );
}

interface LiveEventRowProps {
  event: MatchEvent;
  players: readonly Player[];
  /** Empty where no team did it. */
  teamName: string;
  isFresh: boolean;
}

const LiveEventRow = memo(function LiveEventRow({ event, players, teamName, isFresh }: LiveEventRowProps) {
  const { lang } = useLang();
  const { shirt, name } = eventPlayer(event, players);
  const details = eventDetails(event, players, lang);
  const notes = typedNotes(event, players);
  return (
    <li
      className={cx(
        'grid grid-cols-[3rem_0.5rem_minmax(0,5fr)_minmax(0,4fr)] items-baseline gap-x-2.5 rounded-sm border-b px-2 py-2 transition-colors duration-1000',
        'max-[1000px]:grid-cols-[2.625rem_0.5rem_minmax(0,1fr)] max-[700px]:px-0.5 max-[700px]:py-2.5',
        isFresh && 'bg-primary/20',
      )}
    >
      <time dir="ltr" className="text-end text-muted-foreground tabular-nums">
        {eventTimeText(event)}
      </time>
      <span
        aria-hidden
        className={cx(
          'size-2 self-center rounded-full',
          sideOf(event) === 'away' ? 'bg-destructive' : teamName ? 'bg-primary' : 'bg-muted-foreground',
        )}
      />
      <span className="flex items-baseline gap-x-2 overflow-hidden max-[1000px]:flex-wrap">
        <bdi className="max-w-full shrink-0 truncate font-semibold text-base max-[700px]:text-[0.9375rem]">
          {liveEventLabel(event, lang)}
        </bdi>
        <span className="flex min-w-0 gap-x-1 text-muted-foreground">
          {shirt && <bdi dir="ltr">#{shirt}</bdi>}
          <bdi className="truncate">{name || teamName}</bdi>
        </span>
      </span>
      {details.length > 0 && (
        <span className="text-muted-foreground text-xs max-[1000px]:col-start-3 max-[700px]:text-sm">
          {details.map(isolated).join(' · ')}
        </span>
      )}
      {notes && (
        <span className="wrap-anywhere col-[3/-1] text-muted-foreground text-xs">
          <bdi>{withTurnedArrows(notes)}</bdi>
        </span>
      )}
    </li>
  );
});
