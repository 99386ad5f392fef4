/*
 * Checks the functions that compute button looks, hues and chip groups by their return values;
 * nothing is rendered. The tables hold ordinary inputs next to odd ones, such as short or missing
 * colours, unknown shapes and category names with spaces. The later tests start from one factory
 * button and change a single property, to tell what a user chose from what the button came with.
 */
import { expect, test } from 'vitest';
import { buildGamePhasesButtons } from '../../model/factory/footballPanels';
import { createTagButton } from '../../model/tagPanel';
import { boardLook, captionStyle } from './boardLook';
import { buttonShapeStyle, buttonSurfaceStyle, shadeColor } from './buttonStyle';
import { buttonTone } from './buttonTone';
import { mainTagChipGroups } from './MainTagWithSubTags';
import {
  individualSubTagCategoryHue,
  mainTagCategoryHue,
  pendingSubTagCategoryHue,
  qualityChipStyle,
} from './subTagColors';

// Missing digits count as 0, an empty colour becomes grey, amounts beyond 1 or -1 stop at white or
// black, and a colour name comes back as it is.
test.each([
  ['#3b82f6', 0.28, '#72a5f9'],
  ['#3b82f6', -0.32, '#2858a7'],
  ['#3b82f6', -0.48, '#1f4480'],
  ['#abc', 0.5, '#d5dde6'],
  ['#12', 0, '#120000'],
  ['', 0, '#888888'],
  ['#3b82f6', 7, '#ffffff'],
  ['#3b82f6', -7, '#000000'],
  ['tomato', 0.5, 'tomato'],
])('shadeColor(%s, %d) is %s', (color, amount, shaded) => expect(shadeColor(color, amount)).toBe(shaded));

test('a transparent button keeps its outline look while it records', () => {
  const look = buttonSurfaceStyle('float3d', '#3b82f6', { transparent: true, active: true });
  expect(look).toMatchObject({ background: 'transparent', borderTop: '2px solid #3b82f6' });
});

// A missing side falls back to the usual one and the smaller side wins: 120 × 50 gives 50 × 50.
test.each([
  ['circle', undefined, undefined, { width: 80, height: 80 }],
  ['arcade3d', 120, 50, { width: 50, height: 50 }],
  ['square', 40, undefined, { width: 40, height: 40 }],
  ['no such shape', 40, 40, { borderRadius: 6 }],
])('shape %s in %s × %s', (shape, width, height, style) =>
  expect(buttonShapeStyle(shape, width, height)).toMatchObject(style),
);

// Names are trimmed before the lookup, and unknown ones get a hash, which is why Wave has a fixed
// hue only on the pending card. The name "constructor" would find an inherited property if the
// hues were looked up in a plain object.
test.each([
  ['Outcome', 142, 142, 142],
  [' Type ', 210, 210, 210],
  ['Wave', 313, 190, 313],
  ['Zone', 292, 292, 292],
  ['Body part', 55, 55, 340],
  ['constructor', 238, 238, 238],
])('hues of the category "%s"', (category, board, pending, individual) => {
  expect(mainTagCategoryHue(category)).toBe(board);
  expect(pendingSubTagCategoryHue(category)).toBe(pending);
  expect(individualSubTagCategoryHue(category)).toBe(individual);
});

test('grades keep their colours in every category', () => {
  expect(qualityChipStyle('High')).toEqual(qualityChipStyle('Excellent'));
  expect(qualityChipStyle('Medium')).toEqual(qualityChipStyle('Good'));
  expect(qualityChipStyle('Low')).toEqual(qualityChipStyle('Poor'));
  // The three checks above would also pass if all grades had one colour.
  expect(qualityChipStyle('Low')).not.toEqual(qualityChipStyle('High'));
});

// "main 2" is left out as a main button and "deleted" because no button has that id. " Outcome "
// is trimmed and so shares a group with the fixed value, and an empty category goes to "Other".
test('chips of a main tag: linked buttons first, fixed values join their category', () => {
  const button = (id: string, type: 'category' | 'descriptor', subCategory?: string) =>
    createTagButton({ id, label: id, type, subCategory });
  const groups = mainTagChipGroups(
    { id: 'main', linkedCompanions: ['won', 'main 2', 'deleted', 'plain'] },
    [
      button('won', 'descriptor', ' Outcome '),
      button('main 2', 'category'),
      button('plain', 'descriptor', ''),
    ],
    [{ category: 'Outcome', values: ['Lost'] }],
  );
  expect(groups.map(({ category, chips }) => [category, chips.map(({ id }) => id)])).toEqual([
    ['Outcome', ['won', 'main-static-Outcome-0']],
    ['Other', ['plain']],
  ]);
});

// The second fill needs the full 20% of black: 0x16 is 22, and 22 × 0.8 rounds to 18, or 0x12. The
// third is still too bright for white at 20%, so it keeps its own colour, letter case included,
// and gets dark text.
test('text on a button can be read: white while a little black in the fill allows it', () => {
  expect(buttonTone('#14532D')).toEqual({ fill: '#14532d', text: '#ffffff' });
  expect(buttonTone('#16A34A')).toEqual({ fill: '#12823b', text: '#ffffff' });
  expect(buttonTone('#22C55E')).toEqual({ fill: '#22C55E', text: '#0a0a0a' });
  // A white button would glare.
  expect(buttonTone('#ffffff').fill).not.toBe('#ffffff');
});

const BUILD_UP = buildGamePhasesButtons().find(({ id }) => id === 'gp-build-up')!;

// In the first row only the fill changes. The text colour still equals the given one, so it does
// not count as chosen and the tone of the yellow fill decides.
test.each([
  ['the text colour that it came with follows its fill', { color: '#FDE047' }, { color: '#0a0a0a' }],
  ['a text colour that was chosen stays', { textColor: '#00ff00' }, { color: '#00ff00' }],
  ['letters on a clear button are those of the theme', { transparent: true }, { color: 'inherit' }],
])('%s', (_, change, look) => expect(boardLook({ ...BUILD_UP, ...change }, false)).toMatchObject(look));

// The given size is 11, so 22 is a growth of 2. On a board that has itself grown by 2 the ratio is
// 1, and no size is set.
test.each([
  ['as it came', {}, 1, { fontWeight: 600 }, false],
  ['made bold', { fontWeight: 800 }, 1, { fontWeight: 800 }, false],
  ['made larger', { fontSize: 22 }, 1, { fontSize: 'calc(var(--caption) * 2)' }, true],
  ['grown with its whole board', { fontSize: 22 }, 2, {}, false],
])('the caption of a button %s', (_, change, boardGrowth, style, hasOwnSize) => {
  const caption = captionStyle({ ...BUILD_UP, ...change }, boardGrowth);
  expect(caption).toMatchObject(style);
  // Checked apart, because toMatchObject would let an unexpected fontSize pass.
  expect('fontSize' in caption).toBe(hasOwnSize);
});
