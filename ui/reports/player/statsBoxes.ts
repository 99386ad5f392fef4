import { textFor } from '../../core/texts/lang';
import type { PlayerActionData } from '../../model/stats/playerActions';
import type { StatRow } from '../../model/stats/statCells';
import { bdi, cell, digitsOf, numberedName, type Row, statCellHtml, table, who } from '../pieces';

/** A titled box, as high as its row. */
export const statsBox = (title: string, html: string, look = '') =>
  `<div class="stats-box${look && ` ${look}`}"><div class="stats-title">${title}</div>${html}</div>`;

const PARTS = ['match', 'h1', 'h2'] as const;

const heads = (isAr: boolean) =>
  (isAr ? ['المؤشر', 'المباراة', 'ش1', 'ش2'] : ['Actions', 'per match', '1st half', '2nd half']).map((text) =>
    cell(text),
  );

/** Figures of the match and of each half, each column as wide as its largest count. */
export function statsTable(
  rows: readonly StatRow[],
  isAr: boolean,
  isHighlighted: (row: StatRow) => boolean,
): string {
  const digits = PARTS.map((part) => `--digits:${digitsOf(rows.map((row) => row[part].total))}`);
  const written = rows.map((row): Row => {
    const figures = PARTS.map((part, index) => cell(statCellHtml(row[part]), '', digits[index]));
    return {
      look: isHighlighted(row) ? 'hi' : '',
      cells: [cell(bdi(isAr ? row.label.ar : row.label.en)), ...figures],
    };
  });
  return table(heads(isAr), written, isAr ? 'لا أحداث مسجّلة' : 'No events logged', 'stats-table');
}

/** Rows without any event in the match are left out. */
export function statsTableBox(
  title: string,
  rows: readonly StatRow[],
  isAr: boolean,
  highlightKeys: readonly string[] = [],
): string {
  const shown = rows.filter(({ match }) => match.total > 0);
  return statsBox(
    title,
    statsTable(shown, isAr, ({ key }) => highlightKeys.includes(key)),
  );
}

type PassTargets = Pick<PlayerActionData, 'passTargets'>;

export function passTargetsBox({ passTargets }: PassTargets, isAr: boolean): string {
  const rows = passTargets.map(({ player, count }) => [cell(who(player, '')), cell(count, 'n')]);
  const head = [cell(textFor(isAr ? 'ar' : 'en', 'Player', 'اللاعب')), cell('#')];
  return statsBox(
    isAr ? 'التمرير إلى' : 'No. Passes To',
    table(head, rows, isAr ? 'لا تمريرات مسجّلة' : 'No passes logged', 'targets-table'),
    'targets-box',
  );
}

export function passTargetChips({ passTargets }: PassTargets, isAr: boolean): string {
  if (passTargets.length === 0) return '';
  const chips = passTargets.map(
    ({ player, count }) => `<span class="target">${numberedName(player, ' ')}<b>${count}</b></span>`,
  );
  return `<div class="targets"><b>${isAr ? 'التمرير إلى:' : 'Passes to:'}</b>${chips.join('')}</div>`;
}
