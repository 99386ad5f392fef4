/*
 * Draws a one-page sheet for each player with events, under a line with the page number and a
 * button to the full report. The board's events are grouped by player for the sheets and by side
 * for the comparison with the team, while the complete lists from the match context are passed
 * along as well. Each sheet has its own error boundary, so one that fails to render leaves the
 * others standing.
 */
import { useMemo } from 'react';
import { Button } from '../core/controls/Button';
import { PanelErrorBoundary } from '../core/controls/PanelErrorBoundary';
import type { MatchEvent } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { IndividualPlayerOnePage } from '../figures/onePage/IndividualPlayerOnePage';
import { SeenLater } from '../figures/pictures/SeenLater';
import { playerLabel } from '../model/playerLabel';
import { playerRows } from '../model/stats/byPlayer';
import { useMatchPart } from '../session/MatchContext';
import { EmptyNotice } from './EmptyPanelNotice';

interface PlayersReportProps {
  /** Those of the board. */
  events: readonly MatchEvent[];
  onOpenPlayer: (playerId: string) => void;
}

/**
 * The height given to SeenLater for each sheet, whatever the sheet contains.
 */
const SHEET_HEIGHT_PX = 1250;

/** A sheet for each player who has events, the busiest first. */
export function PlayersReport({ events, onOpenPlayer }: PlayersReportProps) {
  const pick = usePick();
  const allPlayers = useMatchPart('allPlayers');
  const allEvents = useMatchPart('events');
  const { sport } = useMatchPart('match');
  // The callback keeps player and events together, as the sort needs the number of events. Players
  // with equally many stay in the order in which playerRows gave them.
  const pages = useMemo(
    () =>
      playerRows(allPlayers, events, (player, own) => ({ player, own })).sort(
        (a, b) => b.own.length - a.own.length,
      ),
    [allPlayers, events],
  );
  // An event belongs to a side if its own team says so or if its player is in that team. One
  // without a known player is thus still found by its team, and one without a team by its player.
  // Where the two disagree it counts for both sides.
  const sides = useMemo(() => {
    const sideOf = new Map(allPlayers.map(({ id, teamId }) => [id, teamId]));
    const of = (side: string) =>
      events.filter(({ teamId, playerId }) => teamId === side || sideOf.get(playerId) === side);
    return { home: of('home'), away: of('away') };
  }, [allPlayers, events]);
  if (pages.length === 0) {
    return (
      <EmptyNotice>{pick('No players with tagged events yet.', 'لا لاعبين لديهم أحداث بعد.')}</EmptyNotice>
    );
  }
  // A player whose team is not away is treated as home, both for the team's events and for the
  // direction of attack.
  return pages.map(({ player, own }, index) => {
    const page = pick(`Page ${index + 1} / ${pages.length}`, `صفحة ${index + 1} / ${pages.length}`);
    return (
      <SeenLater key={player.id} height={SHEET_HEIGHT_PX} className="break-inside-avoid">
        <PanelErrorBoundary label={`تعذر عرض تقرير ${player.name}`}>
          <p className="flex items-center justify-between gap-2 px-1 pb-1 text-muted-foreground text-xs">
            {pick('Player page', 'تقرير لاعب')} · {page}
            <Button
              variant="ghost"
              size="sm"
              onClick={() => onOpenPlayer(player.id)}
              className="min-w-0 shrink"
            >
              {pick('Open full report →', 'فتح التقرير الكامل ←')}{' '}
              <bdi className="truncate">{playerLabel(player)}</bdi>
            </Button>
          </p>
          <IndividualPlayerOnePage
            player={player}
            playerEvents={own}
            teamEvents={player.teamId === 'away' ? sides.away : sides.home}
            allEvents={allEvents}
            allPlayers={allPlayers}
            attackRight={player.teamId !== 'away'}
            sport={sport}
            pageLabel={page}
          />
        </PanelErrorBoundary>
      </SeenLater>
    );
  });
}
