/*
 * Shows the home squad of a sample match on screen and starts PDF exports from the same data. The
 * sample and the export actions are built together when the page mounts and are kept for as long
 * as it stays mounted. Two further pieces of state steer the display: which view is open and which
 * player is selected. Choosing a card sets both, and the selected player feeds the one-page
 * preview as well as the first export button. The team view shows totals and a table drawn from
 * the same summaries as the cards.
 */
import { FileDown } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router-dom';
import { defaultIndividualReportButtons } from '../../boards/reportButtons';
import { Button } from '../../core/controls/Button';
import { type Column, Table } from '../../core/controls/Table';
import { Tabs } from '../../core/controls/Tabs';
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { IndividualPlayerOnePage } from '../../figures/onePage/IndividualPlayerOnePage';
import { buildIndividualReportsDemo } from '../../model/samples/individualReportsDemo';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import {
  exportMatchReportPdf,
  exportPlayerReportPdf,
  exportPlayersActionsReportPdf,
} from '../../reports/exportReport';
import { StaticMatchProvider } from '../../session/StaticMatchProvider';
import { DemoPage, linkLook, Rating, say } from './demoParts';
import { PlayerCard, playerCardGrid } from './PlayerCard';
import {
  demoRating,
  type EventSummary,
  type PlayerSummary,
  playerSummaries,
  summaryOf,
} from './playerSummaries';

/**
 * The returned functions close over these locals and don't use `this`, which is what lets the page
 * pass `page.exportTeam` or `page.exportPlayer` as a bare callback. A `this` inside them would be
 * undefined once they are detached from the object.
 */
function buildPage() {
  const { match, homePlayers, awayPlayers, events } = buildIndividualReportsDemo();
  const allPlayers = [...homePlayers, ...awayPlayers];
  // Summaries, ratings and exported player events all start from this home list, so an away player
  // would get an empty report here.
  const teamEvents = events.filter(({ teamId }) => teamId === 'home');
  const buttons = defaultIndividualReportButtons();
  // Both lists are the full match: the demo leaves no event out of the count.
  const ofMatch = { match, allEvents: events, countedEvents: events };
  // `as const` keeps 'en' and 'home' as literal types; without it they would widen to `string`.
  const team = {
    ...ofMatch,
    lang: 'en',
    teamKey: 'home',
    teamLabel: match.homeTeam.name,
    teamEvents,
  } as const;
  // `events` still holds both sides for the preview, while `eventsOf` and `summaries` are derived
  // from the home events alone.
  return {
    match,
    homePlayers,
    allPlayers,
    events,
    teamEvents,
    eventsOf: eventsByPlayer(teamEvents),
    summaries: playerSummaries(homePlayers, teamEvents),
    // The notice goes up before the export is called, so the user sees a response to the click
    // first. The other two exports keep the same order.
    exportTeam() {
      say('info', 'Generating English Team Individual Report PDF…');
      exportMatchReportPdf({
        ...team,
        teamPlayers: homePlayers,
        buttons,
        indEvents: events,
      });
    },
    // Takes the player as an argument rather than reading the selection, because the table exports
    // the player of its row while another one may be selected.
    exportPlayer(player: Player) {
      // The sheet and its rating must be given the same events. The rating goes in whole here,
      // whereas the cards and the table keep just its `overall` number.
      const own = teamEvents.filter(({ playerId }) => playerId === player.id);
      say('info', `Generating English PDF for #${player.number} ${player.name}…`);
      exportPlayerReportPdf({
        ...ofMatch,
        player,
        lang: 'en',
        allPlayers,
        buttons,
        teamEvents,
        events: own,
        rating: demoRating(own, player),
      });
    },
    // Passes the players in the order of the sample, without sorting them by position.
    exportSquad() {
      say('info', 'Generating Full Squad (11 Players GK → ST) English PDF…');
      exportPlayersActionsReportPdf({ ...team, players: homePlayers });
    },
  };
}

/**
 * The strip holds no state: the page owns the selection and tells it which card to mark.
 */
interface PlayerStripProps {
  summaries: PlayerSummary[];
  /** Null while no single player is shown. */
  selectedId: string | null;
  /**
   * Gets the whole player, not the id, since the page stores the object itself as its selection.
   */
  onSelect: (player: Player) => void;
}

/**
 * Cards follow the order of `summaries`, which is that of the home players. With a null
 * `selectedId` no id matches, so no card is marked.
 */
const PlayerStrip = ({ summaries, selectedId, onSelect }: PlayerStripProps) => (
  <section className="mb-4">
    <h2 className="mb-2 font-semibold text-sm">
      Full Starting XI (Select Player to Preview or Export Individual PDF)
    </h2>
    <div className={playerCardGrid}>
      {summaries.map(({ player, count, rating }) => (
        <PlayerCard
          key={player.id}
          player={player}
          rating={rating}
          tagged={`${count} ev`}
          isSelected={player.id === selectedId}
          onClick={() => onSelect(player)}
        />
      ))}
    </div>
  </section>
);

/**
 * Prints the value as given, so zero saves read "0" here, unlike the dash in the table.
 */
const Tile = ({ label, value }: { label: string; value: string | number }) => (
  <div className="rounded-lg border bg-card px-4 py-3">
    <p className="font-semibold text-2xl tabular-nums">{value}</p>
    <p className="text-muted-foreground text-sm">{label}</p>
  </div>
);

/**
 * Zero is falsy, so a player without saves gets a dash: 10 gives 10, 0 gives "—".
 */
const savesText = ({ saves }: EventSummary) => saves || '—';

/**
 * A function rather than a constant because the last column needs the export handler. The cells
 * can read counts and player from one row, as a `PlayerSummary` carries both.
 */
const columnsOf = (onExport: (player: Player) => void): Column<PlayerSummary>[] => [
  { key: 'number', title: '#', cell: ({ player }) => player.number, align: 'end', width: '3rem' },
  { key: 'player', title: 'Player', cell: ({ player }) => player.name },
  { key: 'position', title: 'Pos', cell: ({ player }) => player.position },
  { key: 'events', title: 'Events', cell: ({ count }) => count, align: 'end' },
  {
    key: 'passes',
    title: 'Passes (Acc%)',
    // With 34 of 40 passes successful this reads "40 (85%)". A player without passes reads "0
    // (0%)", since the summary turns a missing percentage into 0.
    cell: ({ passes, accuracy }) => `${passes} (${accuracy}%)`,
    align: 'end',
  },
  { key: 'defending', title: 'Def Actions', cell: ({ defending }) => defending, align: 'end' },
  { key: 'shots', title: 'Shots / Goals', cell: ({ shots, goals }) => `${shots} / ${goals}`, align: 'end' },
  { key: 'saves', title: 'Saves', cell: savesText, align: 'end' },
  { key: 'rating', title: 'Rating', cell: ({ rating }) => <Rating value={rating} />, align: 'end' },
  {
    key: 'pdf',
    title: 'PDF (EN)',
    // The visible text is the same in each row, so the label adds the name to tell the buttons
    // apart for screen readers.
    cell: ({ player }) => (
      <Button size="sm" aria-label={`PDF of ${player.name}`} onClick={() => onExport(player)}>
        PDF
      </Button>
    ),
    align: 'end',
  },
];

/**
 * `as const` makes the values a literal union, from which the type of the `view` state is taken.
 * The page tests for 'player' alone, so a third entry would show the team content until it gets a
 * branch of its own.
 */
const VIEWS = [
  { value: 'player', label: 'Individual Player Report (GK → ST)' },
  { value: 'team', label: 'Team Aggregate Report' },
] as const;

/** The reports of the board for single players, for a squad from goalkeeper to striker. Open to everybody. */
export default function DemoIndividualReportsPage() {
  // `buildPage` is passed, not called, so React runs it for the first render and later renders get
  // the same object back. Calling it here would rebuild the sample on each render and hand new
  // arrays to the children.
  const [page] = useState(buildPage);
  const { match, homePlayers, allPlayers, events, teamEvents, eventsOf, summaries } = page;
  const [view, setView] = useState<(typeof VIEWS)[number]['value']>('player');
  // The first home player is previewed before anything is chosen. The assertion relies on the
  // sample having at least one.
  const [selected, setSelected] = useState(homePlayers[0]!);
  const { homeTeam, awayTeam, homeScore, awayScore } = match;
  // Counts home events only, so the header shows 479 of the sample's 511 events.
  const total = summaryOf(teamEvents);

  // Sets the view too, because the cards are also shown in the team view: a click there has to
  // lead back to the preview of that player.
  const select = (player: Player) => {
    setSelected(player);
    setView('player');
  };

  // In the team view the strip gets a null id and marks no card, but `selected` is kept, so the
  // first export button still names and exports that player.
  return (
    <DemoPage>
      <header className="flex flex-col gap-3">
        <div>
          <h1 className="font-semibold text-2xl">Individual Tagging Reports — Full Squad Demo (GK → ST)</h1>
          <p className="mt-1 text-muted-foreground">
            {homeTeam.name} {homeScore}–{awayScore} {awayTeam.name} · 11 Players Tagged · {total.count}{' '}
            Individual Events
          </p>
        </div>
        <div className="flex flex-wrap items-center gap-2">
          <Button variant="primary" icon={<FileDown />} onClick={() => page.exportPlayer(selected)}>
            Export #{selected.number} {selected.name} PDF (EN)
          </Button>
          <Button icon={<FileDown />} onClick={page.exportSquad}>
            Export All 11 Players PDF (EN)
          </Button>
          <Button icon={<FileDown />} onClick={page.exportTeam}>
            Export Team Report PDF (EN)
          </Button>
          <Link to="/demo-all-reports" className={cx(linkLook, 'ms-2')}>
            All panels PDFs (GP · Ind · Scout)
          </Link>
        </div>
      </header>
      <Tabs value={view} onChange={setView} tabs={VIEWS} label="Reports">
        <p className="py-3 text-muted-foreground text-sm">
          Exact final English PDF layout — click any Export button to download
        </p>
        <PlayerStrip
          summaries={summaries}
          selectedId={view === 'player' ? selected.id : null}
          onSelect={select}
        />
        {view === 'player' ? (
          <StaticMatchProvider match={match} events={events} players={allPlayers}>
            <IndividualPlayerOnePage
              player={selected}
              playerEvents={eventsOf.get(selected.id) ?? []}
              teamEvents={teamEvents}
              allEvents={events}
              allPlayers={allPlayers}
              sport={match.sport}
            />
          </StaticMatchProvider>
        ) : (
          <div className="flex flex-col gap-4">
            <div className="flex flex-wrap items-end justify-between gap-3">
              <div>
                <h2 className="font-semibold text-lg">{homeTeam.name} — Team Individual Tagging Summary</h2>
                <p className="text-muted-foreground">
                  Full squad breakdown from Goalkeeper (#1) to Striker (#9) · Click any player to download
                  their English PDF
                </p>
              </div>
              <Button icon={<FileDown />} onClick={page.exportTeam}>
                Download Full Team Report PDF (EN)
              </Button>
            </div>
            <div className="grid grid-cols-2 gap-3 sm:grid-cols-4">
              <Tile label="Total Team Events" value={total.count} />
              <Tile label="Squad Pass Accuracy" value={`${total.accuracy}%`} />
              <Tile label="Shots / Goals" value={`${total.shots} / ${total.goals}`} />
              <Tile label="GK Saves" value={total.saves} />
            </div>
            <Table
              label="Squad"
              columns={columnsOf(page.exportPlayer)}
              rows={summaries}
              rowKey={({ player }) => player.id}
            />
          </div>
        )}
      </Tabs>
    </DemoPage>
  );
}
