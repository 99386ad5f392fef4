/*
 * Builds the sample match and wraps each export that the demo offers in a record with a caption, a
 * label and a start function. Events are first split by tagging panel, and the reports then draw
 * on the panel, side or player they cover. No PDF is made while the records are built; that
 * happens when a caller runs `start`. The same records are handed out grouped, per player, and
 * once more as a numbered list.
 */
import { defaultIndividualReportButtons } from '../../boards/reportButtons';
import type { MatchEvent, Player } from '../../core/data/records';
import { eventsInPanelScope } from '../../model/panelScope';
import { buildAllReportsDemo } from '../../model/samples/allReportsDemo';
import { INDIVIDUAL_BOARD } from '../../model/samples/demoSquad';
import type { TagPanel } from '../../model/tagPanel';
import {
  exportIndividual2MatchPdf,
  exportIndividual2PlayerPdf,
  exportIndividual2PlayersPdf,
  exportMatchReportPdf,
  exportPlayerReportPdf,
  exportPlayersActionsReportPdf,
  exportProPanelReportPdf,
  exportScoutingPlayerReportPdf,
} from '../../reports/exportReport';
import { demoRating } from './playerSummaries';

export interface DemoReport {
  /** Of its button. */
  caption: string;
  /** Said when it is started. */
  label: string;
  /**
   * Returns whatever the export returns, so a caller can wait for it if that is a promise.
   */
  start: () => unknown;
}

/** The demo match with every report that can be made of it. */
export function demoReports() {
  const { match, homePlayers, awayPlayers, events, panels } = buildAllReportsDemo();
  const allPlayers = [...homePlayers, ...awayPlayers];
  const lang = 'en' as const;
  // Each panel is paired with the events of its own scope, so one panel's report doesn't count the
  // tags of another.
  const boards = panels.map((panel) => ({ panel, events: eventsInPanelScope(events, panel.name, panel.id) }));
  // An unknown id falls back to the first board, which requires the sample to have at least one
  // panel.
  const boardOf = (id: string): { panel: TagPanel; events: MatchEvent[] } =>
    boards.find(({ panel }) => panel.id === id) ?? boards[0]!;
  const phases = boardOf('panel-game-phases');
  const individual = boardOf('panel-individual-2').events;
  const scouting = boardOf('panel-scouting');
  // Takes the first home player with the wanted position, else the one at the given index. `at`
  // accepts negative indexes, so -1 for the striker means the last player of the squad.
  const playerAt = (wanted: string, otherwise: number): Player =>
    homePlayers.find(({ position }) => position === wanted) ?? homePlayers.at(otherwise)!;
  const [striker, playmaker, goalkeeper] = [playerAt('ST', -1), playerAt('CAM', 7), playerAt('GK', 0)];
  // Keeps the order of the list and gives an empty one for a player without events.
  const eventsOf = (list: readonly MatchEvent[], { id }: Player) =>
    list.filter(({ playerId }) => playerId === id);

  const report = (caption: string, label: string, start: () => unknown): DemoReport => ({
    caption,
    label,
    start,
  });
  // Events and buttons come from the same board, so the report's buttons fit the tags it counts.
  const panelReport = ({ panel, events: own }: typeof phases, kind: string) =>
    exportProPanelReportPdf({
      kind,
      match,
      lang,
      events: own,
      panelLabel: panel.name,
      buttons: panel.buttons,
    });
  const buttons = defaultIndividualReportButtons();
  const teamEvents = individual.filter(({ teamId }) => teamId === 'home');
  // The visual reports take the individual board as the whole match: tags from the other boards
  // are absent even from `allEvents`.
  const ofMatch = { match, allEvents: individual, countedEvents: individual };
  const team = { ...ofMatch, lang, teamKey: 'home', teamLabel: match.homeTeam.name, teamEvents } as const;
  // Unlike `ofMatch`, this starts from the events of all panels and adds the settings of the
  // individual board.
  const tagged = { match, lang, events, ...INDIVIDUAL_BOARD };
  const playerSheet = (player: Player) => exportIndividual2PlayerPdf({ ...tagged, player, allPlayers });
  // The filter and the rating run inside the callback, so their work is done on start. The `true`
  // asks for a scouting rating, which the individual reports leave at its default of false.
  const scoutingPlayer = (position: string, player: Player) =>
    report(`Scouting player ${position} PDF`, `Scouting ${position}`, () =>
      exportScoutingPlayerReportPdf({
        player,
        match,
        lang,
        allPlayers,
        events: eventsOf(scouting.events, player),
        rating: demoRating(eventsOf(scouting.events, player), player, true),
        buttons: scouting.panel.buttons,
      }),
    );

  const phasesReport = report('Export Game Phases PDF (EN)', 'Game Phases report', () =>
    panelReport(phases, 'phases'),
  );
  // The order matters: the list is taken apart by position further down.
  const individualReports = [
    report('Match PDF', 'Individual match', () =>
      exportIndividual2MatchPdf({ ...tagged, homePlayers, awayPlayers }),
    ),
    report('Player ST PDF', 'Individual ST', () => playerSheet(striker)),
    report('Player GK PDF', 'Individual GK', () => playerSheet(goalkeeper)),
    report('Players aggregate PDF', 'Individual aggregate', () =>
      exportIndividual2PlayersPdf({ ...tagged, homePlayers, awayPlayers }),
    ),
    report('Team visual PDF', 'Team visual', () =>
      exportMatchReportPdf({
        ...team,
        teamPlayers: homePlayers,
        buttons,
        indEvents: individual,
      }),
    ),
    report('Full squad visual PDF', 'Squad visual', () =>
      exportPlayersActionsReportPdf({ ...team, players: homePlayers }),
    ),
    report('CAM one-pager PDF', 'CAM visual', () =>
      exportPlayerReportPdf({
        ...ofMatch,
        player: playmaker,
        lang,
        allPlayers,
        buttons,
        teamEvents,
        events: eventsOf(individual, playmaker),
        rating: demoRating(eventsOf(individual, playmaker), playmaker),
      }),
    ),
  ];
  const scoutingReports = [
    report('Scouting panel PDF', 'Scouting panel', () => panelReport(scouting, 'custom')),
    scoutingPlayer('ST', striker),
    scoutingPlayer('CAM', playmaker),
    scoutingPlayer('GK', goalkeeper),
  ];
  // The count and rating shown for a player come from the individual board, while the report is
  // that player's sheet from `playerSheet`.
  const players = homePlayers.map((player) => {
    const own = eventsOf(individual, player);
    return {
      player,
      count: own.length,
      rating: demoRating(own, player).overall,
      report: report(player.name, `Individual ${player.name}`, () => playerSheet(player)),
    };
  });

  // The gap skips the third entry, the goalkeeper's sheet, which is left out of `all`. A report
  // inserted or moved in `individualReports` shifts these names without a type error, as the
  // entries share one type.
  const [matchSheet, strikerSheet, , aggregate, teamVisual, squadVisual, playerVisual] = individualReports;
  // Copies each record with a new label that tells the progress, keeping its caption and start
  // function. With nine entries the first reads "1/9 Game Phases panel report". The total comes
  // from the list itself, so adding an entry renumbers the rest.
  const all = (
    [
      [phasesReport, 'Game Phases panel report'],
      [matchSheet, 'Individual match report'],
      [strikerSheet, 'Individual player (ST)'],
      [aggregate, 'Individual players aggregate'],
      [teamVisual, 'Team individual visual report'],
      [squadVisual, 'Full squad visual (11 players)'],
      [playerVisual, 'Player visual one-pager (CAM)'],
      [scoutingReports[0], 'Scouting panel report'],
      [scoutingReports[1], 'Scouting player dossier (ST)'],
    ] as const
  ).map(([one, label], index, list) => ({ ...one!, label: `${index + 1}/${list.length} ${label}` }));
  return { match, events, boards, phasesReport, individualReports, scoutingReports, players, all };
}
