/*
 * Checks how sub-tags become readable: which are shown, how player ids turn into names, how often
 * each value occurs under its button and category, and who received a pass. One small squad serves
 * all the tests, and an id outside it stands for a player who cannot be resolved.
 */
import { expect, test } from 'vitest';
import {
  displaySubTags,
  isDisplayableSubTag,
  receiverPlayerOf,
  subTagCountRows,
  subTagCountTree,
} from './subTagStats';

const SAMI = '11111111-1111-4111-8111-111111111111';
const OMAR = '22222222-2222-4222-8222-222222222222';
const STRANGER = '33333333-3333-4333-8333-333333333333';
const PLAYERS = [
  { id: SAMI, name: 'Sami', number: 7 },
  { id: OMAR, name: 'Omar', number: 10 },
];
const tag = (category: string, value: string) => ({ category, value });

// Category and value decide together. Under 'My goal' the number 45 is hidden, but -5, 150 and
// words are shown, and under 'Pressure level' 45 is shown as well.
test.each([
  ['Goal X', 'anything', false],
  ['GoalMouth', '52.5,40.0', false],
  ['Half', '1st', false],
  ['My goal', '45', false],
  ['My goal', '-5', true],
  ['My goal', '150', true],
  ['My goal', 'Top left', true],
  ['Pressure level', '45', true],
  ['Outcome', ' ', false],
  ['', 'Won', false],
])('sub-tag %j with %j is shown: %s', (category, value, shown) => {
  expect(isDisplayableSubTag(category, value)).toBe(shown);
});

test('the count tree resolves players and keeps the order of first sight', () => {
  // In the first event receiverId and the tag name the same player, who counts once; in the second
  // they differ, and both count. The label '12' gives way to the type, and the stranger is
  // dropped. A category called 'constructor' must not be mistaken for the property that plain
  // objects inherit.
  const tree = subTagCountTree(
    [
      {
        type: 'pass',
        eventLabel: '12',
        receiverId: SAMI,
        subTags: [
          tag('__receiver', SAMI),
          tag('Level', '2'),
          tag('Level', '1'),
          tag('_marker', OMAR),
          tag('marker', STRANGER),
          tag('', 'Loose'),
        ],
      },
      {
        type: 'x',
        eventLabel: ' Long ',
        receiverId: SAMI,
        subTags: [tag('__receiver', OMAR), tag('Level', '2')],
      },
      { type: 'pass', subTags: [tag('Level', '1'), tag('constructor', 'yes')] },
    ],
    PLAYERS,
  );
  // The highest count comes first. Among the rows with count 1, 'Long' precedes 'Pass' although it
  // was seen later; within a button the order of first sight holds.
  expect(subTagCountRows(tree)).toEqual([
    { button: 'Pass', category: 'Level', value: '1', count: 2 },
    { button: 'Long', category: 'Receiver', value: '7 Sami', count: 1 },
    { button: 'Long', category: 'Receiver', value: '10 Omar', count: 1 },
    { button: 'Long', category: 'Level', value: '2', count: 1 },
    { button: 'Pass', category: 'Receiver', value: '7 Sami', count: 1 },
    { button: 'Pass', category: 'Level', value: '2', count: 1 },
    { button: 'Pass', category: 'marker', value: '10 Omar', count: 1 },
    { button: 'Pass', category: 'Other', value: 'Loose', count: 1 },
    { button: 'Pass', category: 'constructor', value: 'yes', count: 1 },
  ]);
});

test('the displayed list names each thing once, in the language asked for', () => {
  // Both receiver tags name one player and yield one entry, while the coordinate and the unknown
  // marker vanish: six tags become three.
  const subTags = [
    tag('__receiver', SAMI),
    tag('Receiver', SAMI),
    tag('Outcome', 'Won'),
    tag('Goal-X', '40'),
    tag('Marker', OMAR),
    tag('Marker', STRANGER),
  ];
  expect(displaySubTags(subTags, PLAYERS)).toEqual([
    tag('Receiver', '7 Sami'),
    tag('Outcome', 'Won'),
    tag('Marker', '10 Omar'),
  ]);
  const arabic = displaySubTags(subTags, PLAYERS, 'ar', { includeReceiver: false });
  expect(arabic[0]).toEqual(tag('النتيجة', 'فوز'));
  expect(arabic).toHaveLength(2);
});

test('the receiver is found through either form', () => {
  // The space before the id must not prevent the match, and toBe demands the very record from the
  // list.
  expect(receiverPlayerOf({ subTags: [tag('__receiver', ` ${OMAR}`)] }, PLAYERS)).toBe(PLAYERS[1]);
  // When the two forms disagree, receiverId wins over the tag.
  expect(receiverPlayerOf({ receiverId: SAMI, subTags: [tag('__receiver', OMAR)] }, PLAYERS)).toBe(
    PLAYERS[0],
  );
  expect(receiverPlayerOf({ receiverId: STRANGER }, PLAYERS)).toBeNull();
});
