import type { MatchEvent, Player } from '../../core/data/records';
import { asUuidOrNull } from '../../core/uuid';
import { EVENT_TYPE_LABELS } from '../../model/eventTypes';
import { eventTimeText, notesInMatch } from '../../model/stats/matchTime';
import { valueText } from '../../model/stats/subTagText';
import { playerLabel } from '../../model/subTagStats';
import { shortTeamNames } from '../../model/teamNames';
import { translateLabel, translatePositionWord } from '../../model/uiLabels';
import type { ReportTexts } from '../reportTexts';
import type { PanelPdf } from './panelPdfInput';
import { type Paper, type PaperCell, TABLE_TOP } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';

export function drawEventLog(paper: Paper, report: PanelPdf, { nameOf }: Pick<ReportTexts, 'nameOf'>) {
  const { match, events, players, includePlayers } = report;
  const { lang } = paper;
  const texts = SCOUTING_PDF_STRINGS[lang];
  const teams = shortTeamNames(match, lang);
  const playerById = new Map(players.map((player) => [player.id, player]));

  /** Sub-tags name players by their ids, which say nothing to a reader. */
  const answerOf = (value: string) => {
    const player: Player | undefined = playerById.get(value);
    if (player) return playerLabel(player);
    return asUuidOrNull(value) ? '' : translateLabel(value, lang);
  };
  const notesOf = (event: MatchEvent) =>
    [...(event.subTags ?? []).map((tag) => answerOf(valueText(tag))), notesInMatch(event)]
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
  const rows = events.map((event, index): PaperCell[] => [
    index + 1,
    eventTimeText(event),
    nameOf(event.eventLabel?.trim() || (EVENT_TYPE_LABELS.get(event.type) ?? event.type), event.type),
    ...(includePlayers ? [playerOf(event)] : []),
    event.teamId === 'home' ? teams.home : teams.away,
    notesOf(event),
  ]);
  paper.newPage(texts.allEvents);
  paper.table({
    y: TABLE_TOP,
    head,
    rows: rows.length > 0 ? rows : [head.map(() => '')],
    theme: 'striped',
    headFill: [34, 197, 94],
    size: 8,
    padding: 4,
  });
}
