/*
 * Adds a table of players to the report, sorted by their number of events, with columns for the
 * first of the board's buttons.
 */
import { shirtNumberOf } from '../../model/playerLabel';
import { playerRows } from '../../model/stats/byPlayer';
import { translatePositionWord } from '../../model/uiLabels';
import type { PanelPdf } from './panelPdfInput';
import type { PdfButton } from './pdfButtons';
import type { Paper, PaperCell } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';

const MOST_BUTTONS = 6;

/** Who did how much of what, the busiest first. */
export function drawPlayers(paper: Paper, { events, players }: PanelPdf, allButtons: readonly PdfButton[]) {
  const { lang } = paper;
  const texts = SCOUTING_PDF_STRINGS[lang];
  // With the four fixed columns this makes ten at most.
  const buttons = allButtons.slice(0, MOST_BUTTONS);
  const head = [texts.num, texts.player, texts.pos, texts.actions, ...buttons.map(({ name }) => name)];
  // The total counts the player's events of whatever kind, so it can exceed the sum of the button
  // columns.
  const rows = playerRows(players, events, (player, own) => ({
    total: own.length,
    cells: [
      shirtNumberOf(player, ''),
      translatePositionWord(player.name, lang),
      translatePositionWord(player.position || '-', lang),
      own.length,
      ...buttons.map(({ count }) => count(own)),
    ] as PaperCell[],
  })).sort((a, b) => b.total - a.total);
  // Without players the only row is built from the head, so that it has as many cells: the notice,
  // then empty ones.
  paper.part(texts.playerBreakdown, [
    {
      head,
      rows:
        rows.length > 0 ? rows.map(({ cells }) => cells) : [head.map((_, at) => (at ? '' : texts.noData))],
      theme: 'striped',
      headFill: [99, 102, 241],
      headSize: 9,
      size: 8,
      padding: 4,
    },
  ]);
}
