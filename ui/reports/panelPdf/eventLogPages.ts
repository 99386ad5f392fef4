/*
 * Writes the full list of events as one table, a row per event in the order given. Lookups for
 * players and team names are built once, and small helpers then turn each event into its cells.
 * The notes cell gathers sub-tags, duration and typed notes into one text.
 */
import type { MatchEvent } from '../../core/data/records';
import { playerLabel, playerLabelIn } from '../../model/playerLabel';
import { eventTimeText, notesInMatch } from '../../model/stats/matchTime';
import { displaySubTags } from '../../model/subTagStats';
import { shortTeamNames } from '../../model/teamNames';
import { translatePositionWord } from '../../model/uiLabels';
import { typedNotes } from '../../session/eventList/eventEdits';
import type { ReportTexts } from '../reportTexts';
import type { PanelPdf } from './panelPdfInput';
import type { Paper, PaperCell } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';

export function drawEventLog(paper: Paper, report: PanelPdf, { nameOf }: Pick<ReportTexts, 'nameOf'>) {
  const { match, events, players, includePlayers } = report;
  const { lang } = paper;
  const texts = SCOUTING_PDF_STRINGS[lang];
  const teams = shortTeamNames(match, lang);
  const playerById = new Map(players.map((player) => [player.id, player]));

  // Sub-tags can hold a player as the label from playerLabel. This map leads from that label to
  // the one in the report's language; values that are no player's label pass unchanged.
  const playerNames = new Map(players.map((player) => [playerLabel(player), playerLabelIn(player, lang)]));
  /** Two players or two causes in a row say nothing without their captions. */
  const isOfMatchBar = ({ type }: MatchEvent) => type === 'substitution' || type === 'stoppage';
  const lengthOf = ({ notes = '' }: MatchEvent) => {
    // Reads the seconds only from the start of the notes: "Duration: 4s [auto]" gives 4. Without a
    // match the result is undefined and drops out of the joined notes.
    const [, seconds] = /^Duration: (\d+)s/.exec(notes) ?? [];
    return seconds && paper.pick(`Duration: ${seconds}s`, `المدة: ${seconds}ث`);
  };
  // Empty parts are filtered out before joining, so no separator stands alone. A goal with a
  // length reads "Goal · Duration: 4s".
  const notesOf = (event: MatchEvent) =>
    [
      ...displaySubTags(event.subTags, players, lang).map(({ category, value }) =>
        isOfMatchBar(event) ? `${category}: ${value}` : (playerNames.get(value) ?? value),
      ),
      lengthOf(event),
      notesInMatch({ ...event, notes: typedNotes(event, players) }),
    ]
      .filter(Boolean)
      .join(' · ');
  const playerOf = ({ playerId }: MatchEvent) => {
    const player = playerById.get(playerId);
    return player ? translatePositionWord(player.name, lang) : '-';
  };

  const head = [
    '#',
    texts.time,
    texts.event,
    ...(includePlayers ? [texts.player] : []),
    texts.team,
    texts.notes,
  ];
  // The player cell depends on the same flag as its caption above; both have to change together or
  // the columns shift. A blank event label falls back to the type.
  const rows = events.map((event, index): PaperCell[] => [
    index + 1,
    eventTimeText(event),
    nameOf(event.eventLabel?.trim() || event.type),
    ...(includePlayers ? [playerOf(event)] : []),
    event.teamId === 'home' ? teams.home : teams.away,
    notesOf(event),
  ]);
  // Without events the table gets one row of empty strings, as wide as the head, instead of no
  // rows at all.
  paper.part(texts.allEvents, [
    {
      head,
      rows: rows.length > 0 ? rows : [head.map(() => '')],
      theme: 'striped',
      headFill: [34, 197, 94],
      size: 8,
      padding: 4,
    },
  ]);
}
