/*
 * Adds a page on physical endurance with two tables: the teams side by side, and below it the
 * players of the squad. The indices come ready from the ratings model; here they are only put into
 * words and columns. The second table starts where the first one ended, so the order of the two
 * calls matters.
 */
import { percentText } from '../../model/format';
import { playerLabelIn } from '../../model/playerLabel';
import {
  ENDURANCE_METRICS,
  type EnduranceIndex,
  enduranceGradeLabel,
  squadEnduranceIndex,
  teamEnduranceIndex,
} from '../../model/ratings/endurance';
import type { PanelPdf } from './panelPdfInput';
import { GREY, INK, MARGIN, type Paper, type PaperCell } from './pdfPaper';
import { SCOUTING_PDF_STRINGS } from './pdfTexts';

/**
 * The page lists this many players from the top of the squad list, in the order the model returns.
 */
const MOST_PLAYERS = 18;

/** How much both teams ran and fought, and who did it. */
export function drawEndurance(paper: Paper, { events, players, minutesOf }: PanelPdf) {
  const { lang, pick } = paper;
  const texts = SCOUTING_PDF_STRINGS[lang];
  paper.newPage(pick('Physical endurance profile', 'الملف البدني — قوة التحمل'));
  const note = pick(
    'From Scouting buttons: workload, ground/aerial duels, press, recoveries, high-intensity actions, then a 0–100 endurance index per 90.',
    'مقاييس من أزرار لوحة السكوتينج: حجم المشاركة، التحامات أرضية وهوائية، ضغط، استعادة الكرة، حركات عالية الشدة، ثم مؤشر تحمل 0–100 لكل 90 دقيقة.',
  );
  paper.text(note, paper.start, 68, { size: 9, color: GREY, width: paper.width - 2 * MARGIN });

  const home = teamEnduranceIndex(events, 'home');
  const away = teamEnduranceIndex(events, 'away');
  const graded = ({ index, grade }: EnduranceIndex) => `${index} · ${enduranceGradeLabel(grade, lang)}`;
  // The number of duels won, written with its letter because it stands in a column headed per 90
  // minutes without being such a figure.
  const won = ({ duelWon }: EnduranceIndex) => pick(`${duelWon}W`, `فوز: ${duelWon}`);
  // Each row has five cells to match the head. The index has no figure per 90 beside it, hence the
  // two empty strings, and the duel row uses those cells for the duels won.
  const rows: PaperCell[][] = [
    [pick('Endurance index', 'مؤشر التحمل'), graded(home), graded(away), '', ''],
    ...ENDURANCE_METRICS.map((metric) => [
      metric[lang],
      home[metric.key],
      away[metric.key],
      home.per90[metric.per90Key],
      away.per90[metric.per90Key],
    ]),
    [
      pick('Duel win %', 'فوز الالتحام %'),
      percentText(home.duelWinPct),
      percentText(away.duelWinPct),
      won(home),
      won(away),
    ],
  ];
  // The table returns the height at which it ended. It grows with the number of metrics, so the
  // next table cannot have a fixed place.
  const end = paper.table({
    y: 100,
    head: [
      pick('Metric', 'المقياس'),
      texts.home,
      texts.away,
      pick('/90 H', 'مضيف / 90د'),
      pick('/90 A', 'ضيف / 90د'),
    ],
    rows,
    theme: 'grid',
    headFill: [16, 185, 129],
    size: 9,
    padding: 5,
  });

  const squad = squadEnduranceIndex(events, players, minutesOf).slice(0, MOST_PLAYERS);
  // The team table is already drawn by now and stays; only the player table is left out.
  if (squad.length === 0) return;
  // Both lists hold nine captions in the order of the cells below. A new column needs a caption in
  // each language and a cell in the same place.
  const squadHead = {
    en: ['#', texts.player, 'PEI', 'Vol', 'Gnd', 'Air', 'Prs', 'Win%', 'Grade'],
    ar: ['#', texts.player, 'مؤشر', 'أحداث', 'أرضي', 'هوائي', 'ضغط', 'فوز%', 'تقييم'],
  };
  // A player without a duel percentage gets a dash, which keeps him apart from one who lost every
  // duel and shows 0%. Other values are rounded, so 66.6 becomes 67%.
  paper.table({
    y: end + 16,
    head: squadHead[lang],
    rows: squad.map((row, index) => [
      index + 1,
      playerLabelIn(row.player, lang),
      row.index,
      row.volume,
      row.groundDuels,
      row.aerialDuels,
      row.press,
      row.duelWinPct === null ? '—' : `${Math.round(row.duelWinPct)}%`,
      enduranceGradeLabel(row.grade, lang),
    ]),
    theme: 'striped',
    headFill: INK,
    size: 8,
    padding: 3.5,
  });
}
