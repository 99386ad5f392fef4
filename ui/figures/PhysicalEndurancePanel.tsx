/*
 * Measures physical load from events, for one player or for two teams. The panel picks the view:
 * `PlayerEndurance` works out one index with the minutes from the board, `TeamEndurance` one for
 * each team and a ranking of `players`. Both open with `LeadingTiles` and draw a radar that ends
 * at 100. Exports go through `useScoutingExport`, started by language buttons for a player and by
 * a button in each ranking row for teams. Which row is selected is state of `TeamEndurance`.
 */
import { Download, HeartPulse } from 'lucide-react';
import { useMemo, useState } from 'react';
import { Button } from '../core/controls/Button';
import { type Column, Table } from '../core/controls/Table';
import type { MatchEvent, Player, TeamSide } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { percentText } from '../model/format';
import {
  computeEnduranceIndex,
  ENDURANCE_METRICS,
  type EnduranceIndex,
  enduranceGradeColor,
  enduranceGradeLabel,
  enduranceRadarAxes,
  squadEnduranceIndex,
  teamEnduranceIndex,
} from '../model/ratings/endurance';
import type { RatedBoard } from '../model/ratings/playerRating';
import type { ScoutingReport } from '../reports/exportReport';
import { TEAM_FILLS } from './charts/chartStyle';
import { RadarChart, radarValues } from './charts/RadarChart';
import { Duel } from './Duel';
import { EnduranceMetricTile } from './EnduranceMetricTile';
import { LanguageButtons } from './LanguageButtons';
import { RANKING_CLASSES, rankingColumns } from './rankingTable';
import { EmptyFigures, inkStyle, ReportSection } from './reportBlocks';
import { useNamedMatch } from './useNamedMatch';
import { type ScoutedPlayer, useScoutingExport } from './useScoutingExport';

interface PhysicalEndurancePanelProps {
  /** A player's, or those of both teams. */
  events: readonly MatchEvent[];
  /** On which players are scouted. */
  board: RatedBoard;
  /** Without him the teams are compared, and `players` ranked. */
  player?: Player;
  players?: readonly Player[];
  /** Whose index leads. */
  side?: TeamSide;
  /** By which the exported report is ordered. */
  buttons?: ScoutingReport['buttons'];
  /**
   * Gets the id of a pressed row; the export button in a row selects that row without calling
   * this.
   */
  onSelectPlayer?: (playerId: string) => void;
}

/**
 * Derived from what `squadEnduranceIndex` returns for `Player`, so the columns below are checked
 * against any change of its row type.
 */
type Ranked = ReturnType<typeof squadEnduranceIndex<Player>>[number];

const MOST_RANKED = 12;
/**
 * One array for all renders, so that a left-out `players` does not make the ranking's `useMemo`
 * run again each time.
 */
const NOBODY: readonly Player[] = [];

/** How much was run and fought: of one player, or of both teams with a ranking. */
export function PhysicalEndurancePanel({
  events,
  board,
  player,
  players = NOBODY,
  side = 'home',
  buttons,
  onSelectPlayer,
}: PhysicalEndurancePanelProps) {
  const pick = usePick();
  return (
    <ReportSection
      icon={<HeartPulse />}
      title={pick('Physical · Endurance', 'الملف البدني · التحمل')}
      extra={pick('From Scouting panel buttons', 'من أزرار لوحة Scouting')}
    >
      {events.length === 0 ? (
        <EmptyFigures
          title={pick(
            'No Scouting events yet to measure physical load.',
            'لا توجد أحداث سكوتينج بعد لقياس العامل البدني.',
          )}
        />
      ) : player ? (
        <PlayerEndurance events={events} board={board} player={player} buttons={buttons} />
      ) : (
        <TeamEndurance
          events={events}
          board={board}
          players={players}
          side={side}
          buttons={buttons}
          onSelectPlayer={onSelectPlayer}
        />
      )}
    </ReportSection>
  );
}

/**
 * The props are kept whole as `scouted` because the export hook takes the same set that the
 * figures are worked out from, with `buttons` on top.
 */
function PlayerEndurance(scouted: ScoutedPlayer) {
  const { player, events, board } = scouted;
  const { lang } = useLang();
  const pick = usePick();
  const { saving, exportPlayer } = useScoutingExport(scouted);
  // Minutes come from the board, not from the events. The memo depends on the player's id and not
  // on the object, so a new object for the same player does not compute again.
  const figures = useMemo(
    () => computeEnduranceIndex(events, board.minutesOf(player.id)),
    [events, board, player.id],
  );
  // The same axes give the chart its names and its values, so the two stay in one order.
  const axes = enduranceRadarAxes(figures, lang);
  return (
    <>
      <div className="grid grid-cols-2 gap-x-4 gap-y-3 sm:grid-cols-4">
        <LeadingTiles figures={figures} />
        {ENDURANCE_METRICS.map((metric) => (
          <EnduranceMetricTile
            key={metric.key}
            label={metric[lang]}
            value={figures[metric.key]}
            sub={<bdi>{`${figures.per90[metric.per90Key]}/90`}</bdi>}
            title={pick(metric.hintEn, metric.hintAr)}
          />
        ))}
      </div>
      <div className="mt-3">
        <RadarChart
          label={pick('Endurance', 'التحمل')}
          height={260}
          max={100}
          axes={axes.map(({ axis }) => axis)}
          series={[
            {
              key: 'player',
              name: pick('Endurance', 'التحمل'),
              color: TEAM_FILLS.home,
              values: radarValues(axes),
            },
          ]}
        />
      </div>
      <div className="mt-2 flex justify-end">
        <LanguageButtons variant="ghost" icon={<Download />} saving={saving} onSave={exportPlayer} />
      </div>
    </>
  );
}

/** The index with its grade, and how many duels were won. */
function LeadingTiles({ figures }: { figures: EnduranceIndex }) {
  const { lang } = useLang();
  const pick = usePick();
  const { index, grade, duelWinPct, duelWon, duelLost } = figures;
  // Bare tiles without a wrapper, since each caller sets them into a grid of its own: up to four
  // columns for a player, a narrow column at the side for teams.
  return (
    <>
      <EnduranceMetricTile
        size="lead"
        label={pick('Endurance index', 'مؤشر التحمل')}
        value={index}
        color={enduranceGradeColor(grade)}
        sub={
          <b className="font-semibold text-ink" style={inkStyle(enduranceGradeColor(grade))}>
            {enduranceGradeLabel(grade, lang)}
          </b>
        }
      />
      <EnduranceMetricTile
        label={pick('Duel win %', 'فوز الالتحام')}
        value={<bdi>{percentText(duelWinPct)}</bdi>}
        sub={<bdi dir="ltr">{`${duelWon}W / ${duelLost}L`}</bdi>}
      />
    </>
  );
}

/**
 * `Required` makes a must of what the panel has filled in by default, while `buttons` and
 * `onSelectPlayer` stay optional. `side` chooses only whose index leads; the duels and the radar
 * set home against away whatever it is.
 */
function TeamEndurance({
  events,
  board,
  players,
  side,
  buttons,
  onSelectPlayer,
}: Required<Pick<PhysicalEndurancePanelProps, 'events' | 'board' | 'players' | 'side'>> &
  Pick<PhysicalEndurancePanelProps, 'buttons' | 'onSelectPlayer'>) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  const [selectedId, setSelectedId] = useState<string>();
  const teams = useMemo(
    () => ({ home: teamEnduranceIndex(events, 'home'), away: teamEnduranceIndex(events, 'away') }),
    [events],
  );
  // `minutesOf` is handed over without its board, so it must work without `this`.
  const ranking = useMemo(
    () => squadEnduranceIndex(events, players, board.minutesOf),
    [events, players, board],
  );
  // With nothing selected, or a selected player who has left the ranking, the first row counts as
  // selected. An empty ranking gives undefined, hence the `?.` below.
  const current = ranking.find((row) => row.player.id === selectedId) ?? ranking[0];
  // Home's axes also supply the axis names for both teams. That relies on `enduranceRadarAxes`
  // giving the same axes in the same order for either index.
  const axes = enduranceRadarAxes(teams.home, lang);

  const count = (key: string, title: string, cell: (row: Ranked) => number | string): Column<Ranked> => ({
    key,
    title,
    align: 'end',
    cell,
  });
  return (
    <>
      <div className="grid grid-cols-[9rem_minmax(0,1fr)] gap-5 max-sm:grid-cols-1">
        <div className="grid content-start gap-2 max-sm:grid-cols-2">
          <LeadingTiles figures={teams[side]} />
        </div>
        <div>
          {ENDURANCE_METRICS.map((metric) => {
            // Pairs a metric's value with its `per90` figure for one team. The two are looked up
            // by different names, `key` and `per90Key`, so a new metric needs both.
            const of = (team: EnduranceIndex) => ({
              value: team[metric.key],
              note: <bdi>{`${team.per90[metric.per90Key]}/90`}</bdi>,
            });
            return (
              <Duel
                key={metric.key}
                label={<span title={pick(metric.hintEn, metric.hintAr)}>{metric[lang]}</span>}
                home={of(teams.home)}
                away={of(teams.away)}
                bar={false}
              />
            );
          })}
        </div>
      </div>
      <div className="mt-3">
        <RadarChart
          label={pick('Physical · Endurance', 'الملف البدني · التحمل')}
          max={100}
          axes={axes.map(({ axis }) => axis)}
          series={[
            { key: 'home', name: homeTeam.name, color: TEAM_FILLS.home, values: radarValues(axes) },
            {
              key: 'away',
              name: awayTeam.name,
              color: TEAM_FILLS.away,
              values: radarValues(enduranceRadarAxes(teams.away, lang)),
            },
          ]}
        />
      </div>
      {ranking.length > 0 && (
        <Table
          label={pick('Physical · Endurance', 'الملف البدني · التحمل')}
          className={RANKING_CLASSES}
          rows={ranking.slice(0, MOST_RANKED)}
          rowKey={(row) => row.player.id}
          selectedKey={current?.player.id}
          onRowClick={(row) => {
            // The row is marked by the state here, so it shows as selected even where no
            // `onSelectPlayer` is given.
            setSelectedId(row.player.id);
            onSelectPlayer?.(row.player.id);
          }}
          columns={[
            ...rankingColumns(ranking, pick),
            {
              key: 'index',
              title: pick('PEI', 'مؤشر'),
              align: 'end',
              cell: ({ index, grade }) => (
                <b className="font-semibold text-ink" style={inkStyle(enduranceGradeColor(grade))}>
                  {index}
                </b>
              ),
            },
            count('volume', pick('Vol', 'أحداث'), ({ volume }) => volume),
            count('ground', pick('Gnd', 'أرضي'), ({ groundDuels }) => groundDuels),
            count('aerial', pick('Air', 'هوائي'), ({ aerialDuels }) => aerialDuels),
            count('press', pick('Prs', 'ضغط'), ({ press }) => press),
            count('won', pick('Win%', 'فوز%'), ({ duelWinPct }) =>
              duelWinPct === null ? '—' : Math.round(duelWinPct),
            ),
            {
              key: 'grade',
              title: pick('Grade', 'تقييم'),
              cell: ({ grade }) => (
                <span
                  className="whitespace-nowrap text-ink text-xs"
                  style={inkStyle(enduranceGradeColor(grade))}
                >
                  {enduranceGradeLabel(grade, lang)}
                </span>
              ),
            },
            {
              key: 'report',
              title: pick('Report', 'تقرير'),
              // A component and not a plain button, because each row needs its own
              // `useScoutingExport`, and hooks cannot be called in a callback that runs once for
              // each row.
              cell: (row) => (
                <ExportOfRow
                  player={row.player}
                  events={events}
                  board={board}
                  buttons={buttons}
                  onExport={() => setSelectedId(row.player.id)}
                />
              ),
            },
          ]}
        />
      )}
    </>
  );
}

/**
 * Exports one ranked player in the language of the screen, unlike the view of a single player,
 * where the language is picked by button. So it matters only whether `saving` is null, not which
 * language it holds.
 */
function ExportOfRow({ onExport, ...scouted }: ScoutedPlayer & { onExport: () => void }) {
  const { lang } = useLang();
  const pick = usePick();
  const { saving, exportPlayer } = useScoutingExport(scouted);
  return (
    <Button
      variant="ghost"
      size="sm"
      className="-mx-1 h-6 px-1"
      busy={saving !== null}
      onClick={(event) => {
        // Without this the press would bubble up to the row, whose handler also calls
        // `onSelectPlayer`; an export marks the row through `onExport` but reports no selection.
        event.stopPropagation();
        onExport();
        exportPlayer(lang);
      }}
    >
      {pick('Export', 'تصدير')}
    </Button>
  );
}
