import { expect, test } from 'vitest';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import {
  cancelPendingEvent,
  cancelPick,
  cancelSubTagPick,
  confirmPendingEvent,
  confirmPitchLocation,
  confirmPlayerPick,
  confirmSubTagPick,
  toggleSubTagOfPick,
} from './commits';
import { cancelPlayerFlow, confirmQuickIndividualTag } from './individualCommits';
import { NO_ANSWERS } from './individualTag';
import { keepAnswers, settleQuestions } from './openQuestions';
import { countClips } from './pressClip';
import type { PressState } from './pressState';
import { type Moment, type PressStep, step } from './pressStep';
import { leaveVideo, settleRecordings } from './recordingPress';
import { boardOf, factoryBoard, pressSession } from './testPresses';

const phases = () => pressSession(factoryBoard('Game Phases'));

test('phase after phase without an answer: each is stored with its clip and team', () => {
  const match = phases()
    .at(10)
    .press('gp-build-up')
    .at(25, { teamId: 'away' })
    .press('gp-high-press')
    .at(40, { teamId: 'home' })
    .press('gp-progression')
    .at(52)
    .press('gp-progression')
    .run(settleQuestions);
  expect(match.stored()).toEqual([
    'phase-build-up 7-25 @25',
    'phase-high-press 22-40 @40',
    'phase-progression 37-52 @52',
  ]);
  expect(match.events().map(({ teamId }) => teamId)).toEqual(['home', 'away', 'home']);
  expect(match.counts()).toEqual({ 'gp-build-up': 1, 'gp-high-press': 1, 'gp-progression': 1 });
});

test('what was picked in a card is kept when the next card takes its place', () => {
  const match = phases()
    .at(10)
    .press('gp-build-up')
    .at(20)
    .press('gp-progression')
    .run((state) => toggleSubTagOfPick(state, 'Outcome', 'Success'))
    .at(30)
    .press('gp-progression');
  expect(match.stored()).toEqual(['phase-build-up 7-20 @20 Success', 'phase-progression 17-30 @30']);
  expect(match.state().subTagPick?.btnId).toBe('gp-progression');
});

test('answering a card leaves the marks of the running recording alone', () => {
  const match = phases()
    .at(10)
    .press('gp-build-up')
    .at(20)
    .press('gp-progression')
    .press('gp-success')
    .run(confirmSubTagPick);
  expect(match.state().activeDescriptors).toEqual(new Set(['gp-success']));
  match.at(30).press('gp-progression');
  expect(match.stored()).toEqual(['phase-build-up 7-20 @20', 'phase-progression 17-30 @30 Success']);
  expect(match.counts()['gp-success']).toBe(1);
  expect(match.state().activeDescriptors.size).toBe(0);
});

test('an outcome pressed after the phase answers its card', () => {
  const match = phases().at(10).press('gp-build-up').at(20).press('gp-build-up').press('gp-success');
  expect(match.run(confirmSubTagPick).stored()).toEqual(['phase-build-up 7-20 @20 Success']);
  expect(match.counts()['gp-success']).toBe(1);
});

test('a cancelled card leaves neither event nor clip', () => {
  const match = phases().at(10).press('gp-build-up').at(20).press('gp-build-up').run(cancelSubTagPick);
  expect([match.stored(), countClips(match.state().clips, match.events()), match.counts()]).toEqual([
    [],
    0,
    {},
  ]);
});

const manual = { mode: 'manual', postDuration: 0 } as const;
const auto = { mode: 'auto', locationMode: 'none' } as const;
type Buttons = Partial<TagButtonConfig>[];

const RECORDINGS: { name: string; buttons: Buttons; presses: [number, string][]; stored: string[] }[] = [
  {
    name: 'a clip never starts before the video',
    buttons: [{ id: 'a', ...manual }],
    presses: [
      [2, 'a'],
      [9, 'a'],
    ],
    stored: ['type-a 0-9 @9'],
  },
  {
    name: 'after going back the clip runs from the earlier to the later press',
    buttons: [{ id: 'a', ...manual }],
    presses: [
      [100, 'a'],
      [60, 'a'],
    ],
    stored: ['type-a 57-100 @60'],
  },
  {
    name: 'another button ends the recording and starts its own',
    buttons: [
      { id: 'a', ...manual },
      { id: 'b', ...manual },
    ],
    presses: [
      [10, 'a'],
      [20, 'b'],
      [30, 'b'],
    ],
    stored: ['type-a 7-20 @20', 'type-b 17-30 @30'],
  },
  {
    name: 'companions record side by side',
    buttons: [
      { id: 'a', ...manual, linkedMainCompanions: ['b'] },
      { id: 'b', ...manual },
    ],
    presses: [
      [10, 'a'],
      [20, 'b'],
      [30, 'a'],
      [40, 'b'],
    ],
    stored: ['type-a 7-30 @30', 'type-b 17-40 @40'],
  },
  {
    name: 'an exclusion group interrupts what linked stops spare',
    buttons: [
      { id: 'a', ...manual, exclusionGroup: 'g' },
      { id: 'b', ...manual, exclusionGroup: 'g', disabled: true },
    ],
    presses: [
      [10, 'a'],
      [20, 'b'],
    ],
    stored: ['type-a 7-20 @20'],
  },
  {
    name: 'a single press cuts its clip around itself',
    buttons: [{ id: 'a', ...auto, preDuration: 4, postDuration: 6 }],
    presses: [[100, 'a']],
    stored: ['type-a 96-106 @100'],
  },
  {
    name: 'so does a recording button with a post-roll',
    buttons: [{ id: 'a', ...manual, postDuration: 5 }],
    presses: [[100, 'a']],
    stored: ['type-a 97-105 @100'],
  },
];

test.each(RECORDINGS)('$name', ({ buttons, presses, stored }) => {
  const match = pressSession(boardOf(buttons));
  for (const [time, id] of presses) match.at(time).press(id);
  expect(match.stored()).toEqual(stored);
});

test('playback follows the last press: a linked stop does not pause the recording that starts', () => {
  const match = pressSession(
    boardOf([
      { id: 'a', ...manual },
      { id: 'b', ...manual },
    ]),
  )
    .at(10)
    .press('a')
    .at(20);
  expect(match.press('b').isPlaying()).toBe(true);
  expect(match.at(30).press('b').isPlaying()).toBe(false);
});

const withSubTags = {
  ...auto,
  useCustomSubTags: true,
  customSubTagGroups: [{ category: 'How', values: ['Well'] }],
};

test('an event that waits for Confirm keeps the time of its press', () => {
  const match = pressSession(boardOf([{ id: 'a', ...withSubTags }]))
    .at(100)
    .press('a')
    .press('a-static-How-0', { category: 'How', value: 'Well', parentButtonId: 'a' })
    .at(105)
    .run(confirmPendingEvent);
  expect(match.stored()).toEqual(['type-a 97-105 @100 Well']);
});

test('pressing on writes the event that waits, whichever button comes next', () => {
  const match = pressSession(
    boardOf([
      { id: 'a', ...withSubTags },
      { id: 'b', ...auto },
    ]),
  );
  match.at(10).press('a').at(20).press('a').at(30).press('b');
  expect(match.stored()).toEqual(['type-a 7-15 @10', 'type-a 17-25 @20', 'type-b 27-35 @30']);
  expect(match.state().pendingEvent).toBeNull();
});

test.each<Partial<TagPanel>>([{ kind: 'phases' }, { layout: 'free' }])(
  'a board without chips asks for the sub-tags in the card: %o',
  (board) => {
    const match = pressSession(boardOf([{ id: 'a', ...withSubTags }], board))
      .at(100)
      .press('a');
    expect(match.state().pendingEvent).toBeNull();
    expect(match.state().subTagPick?.staticSubTagGroups[0]).toEqual({ category: 'How', values: ['Well'] });
    expect(match.at(105).run(confirmSubTagPick).stored()).toEqual(['type-a 97-105 @100']);
  },
);

test.each([
  ['recorded', 0, 'type-a 97-110 @110 Well'],
  ['of a fixed length', 5, 'type-a 107-115 @110 Well'],
])("a free board of one's own asks for the sub-tags of a clip that is %s", (_, postDuration, stored) => {
  const button = { id: 'a', ...withSubTags, ...manual, postDuration };
  const match = pressSession(boardOf([button], { layout: 'free' }));
  if (postDuration === 0) match.at(100).press('a');
  match.at(110).press('a');
  expect(match.state().subTagPick?.staticSubTagGroups[0]).toEqual({ category: 'How', values: ['Well'] });
  match.run((state) => toggleSubTagOfPick(state, 'How', 'Well')).run(confirmSubTagPick);
  expect(match.stored()).toEqual([stored]);
});

test.each([
  ['recorded', { ...manual, postDuration: 0 }],
  ['of a fixed length', { ...manual, postDuration: 5 }],
  ['made by one press', auto],
])(
  "a free board of one's own asks how a shot ended, which nothing else there can tell: a clip %s",
  (_, button) => {
    const match = pressSession(boardOf([{ id: 'a', ...button, eventType: 'shot' }], { layout: 'free' }));
    match.at(100).press('a');
    if (match.stored().length === 0) match.at(110).press('a');
    expect([match.stored().length, match.state().subTagPick?.staticSubTagGroups[0]?.category]).toEqual([
      1,
      'Outcome',
    ]);
  },
);

test("a button of a free board of one's own whose sub-tags were all deleted asks nothing", () => {
  const button = { id: 'a', ...auto, eventType: 'shot', useCustomSubTags: true, customSubTagGroups: [] };
  const match = pressSession(boardOf([button], { layout: 'free' }));
  expect(match.at(100).press('a').state().subTagPick).toBeNull();
});

test.each([
  ['recorded', { ...manual, postDuration: 0 }],
  ['of a fixed length', { ...manual, postDuration: 5 }],
  ['made by one press', auto],
])('a label is for the last clip, also after a shot that nobody has answered: a clip %s', (_, button) => {
  const match = pressSession(
    boardOf(
      [
        { id: 'shot', ...button, eventType: 'shot' },
        { id: 'attack', ...button },
        { id: 'Left', mode: 'label' },
      ],
      { layout: 'free' },
    ),
  );
  for (const [index, id] of ['shot', 'attack'].entries()) {
    match.at(100 + 20 * index).press(id);
    if (match.recording().length > 0) match.at(110 + 20 * index).press(id);
  }
  match.at(140).press('Left');
  expect(match.events().map(({ type, subTags = [] }) => [type, subTags.length])).toEqual([
    ['shot', 0],
    ['type-attack', 1],
  ]);
});

test('a chip marks the running recording, and is lit while it does', () => {
  const chip = { category: 'How', value: 'Well', parentButtonId: 'a' };
  const match = pressSession(boardOf([{ id: 'a', ...manual }]))
    .at(10)
    .press('a')
    .press('chip', chip);
  expect(match.state().activeDescriptors).toEqual(new Set(['chip']));
  expect(match.at(20).press('a').stored()).toEqual(['type-a 7-20 @20 Well']);
});

test("a main button's own sub-tag marks what it records, not the event before", () => {
  const match = pressSession(
    boardOf([
      { id: 'a', ...manual, linkedCompanions: ['Left'] },
      { id: 'Left', type: 'descriptor' },
    ]),
  );
  match.at(10).press('a').at(20).press('a').at(30).press('a').press('Left').at(40).press('a');
  expect(match.stored()).toEqual(['type-a 7-20 @20', 'type-a 27-40 @40 Left']);
});

const team = boardOf(
  [
    { id: 'a', mode: 'auto' },
    { id: 'b', mode: 'auto' },
  ],
  { kind: 'team' },
);

test('a place asked for later belongs to the press; without one the event counts all the same', () => {
  const match = pressSession(team)
    .at(100)
    .press('a')
    .at(110)
    .press('b')
    .at(120)
    .run((state, at) => confirmPitchLocation(state, { x: 50.4, y: 20 }, undefined, at));
  expect(match.stored()).toEqual(['type-a 97-105 @100', 'type-b 107-115 @110']);
  expect(match.events()[1]).toMatchObject({ x: 50.4, y: 20, notes: '@ (50,20)' });
});

test('a cancelled place leaves neither event nor click', () => {
  const match = pressSession(team).at(100).press('a').run(cancelPick);
  expect([match.stored(), match.counts(), match.state().pitchPick]).toEqual([[], {}, null]);
});

const label = { mode: 'label', subCategory: 'Wing' } as const;

test('a late label goes to the last event up to the playhead, and counts while it stays', () => {
  const match = pressSession(
    boardOf([
      { id: 'a', ...auto },
      { id: 'Left', ...label },
    ]),
  );
  match.at(600).press('a').at(4800).press('a').at(610).press('Left');
  expect(match.stored()).toEqual(['type-a 597-605 @600 Left', 'type-a 4797-4805 @4800']);
  expect(match.counts()).toEqual({ a: 2, Left: 1 });
  match.press('Left');
  expect(match.stored()[0]).toBe('type-a 597-605 @600');
  expect(match.counts()).toEqual({ a: 2 });
});

test('an outcome pressed twice is taken off the recording; without a recording it says so', () => {
  const match = phases().at(10).press('gp-build-up').press('gp-success').press('gp-success');
  expect(match.state().recordingChips.get('gp-build-up')).toEqual([]);
  expect(phases().press('gp-success').said).toEqual([
    'Start the related Main Tag first, then select its label',
  ]);
});

const scouting = () => pressSession(factoryBoard('Scouting'));

test("a player's action keeps the time of its press, and names the answers", () => {
  const match = scouting()
    .at(100)
    .press('sco-pass')
    .at(105, { videoId: 'other' })
    .run((state, at) =>
      confirmQuickIndividualTag(
        state,
        {
          teamId: 'home',
          primaryId: 'h7',
          secondaryId: 'h9',
          start: { x: 10, y: 20 },
          end: { x: 30, y: 40 },
          subTags: [],
        },
        at,
      ),
    );
  expect(match.events()[0]).toMatchObject({
    timestamp: 100,
    startClip: 97,
    endClip: 105,
    videoId: 'video',
    playerId: 'h7',
    receiverId: 'h9',
    endX: 30,
    notes: '→ 9 Player 9 • @ (10,20) → (30,40)',
  });
  expect(match.state()).toMatchObject({ quickPending: null, suggestedPlayerId: 'h9' });
});

test('an action left half answered is stored with the answers, the selected side and player', () => {
  const start = { x: 90, y: 50 };
  const subTags = [{ category: 'Outcome', value: 'Goal' }];
  const match = scouting()
    .at(100)
    .press('sco-shot')
    .run((state) =>
      step({
        ...state,
        quickPending: { ...state.quickPending!, answers: { ...NO_ANSWERS, start, subTags } },
      }),
    )
    .at(120, { teamId: 'away', playerId: 'a4' })
    .press('sco-pass');
  expect(match.events()).toMatchObject([
    { type: 'shot', timestamp: 100, teamId: 'away', playerId: 'a4', ...start, subTags },
    { type: 'pass', timestamp: 120, teamId: 'away', playerId: 'a4' },
  ]);
  expect(match.state().quickPending?.btnId).toBe('sco-pass');
});

const SAVE = 'def-hb-gk-7m-save';
const SHOT = 'def-hb-shot';
const handball = () => pressSession(factoryBoard('Handball Individual')).at(100).press(SAVE);
const doers = (match: ReturnType<typeof pressSession>) =>
  match.events().map(({ type, teamId, playerId }) => [type, teamId, playerId].join(' '));
const confirm = (state: PressState, at: Moment) =>
  confirmQuickIndividualTag(state, { teamId: at.teamId, primaryId: at.playerId, subTags: [] }, at);

test('team and player chosen for the next press are not those of the recording that it ends', () => {
  const match = handball().at(110, { teamId: 'away', playerId: 'a4' }).press(SHOT);
  expect(doers(match)).toEqual(['hb-gk-7m-save home h7']);
  expect(match.selected()).toBe('home h7');
  match.at(112, { playerId: 'h9' }).run(keepAnswers).run(confirm);
  expect(match.selected()).toBe('away a4');
  match.at(120).press(SHOT).run(confirm);
  expect(doers(match)).toEqual(['hb-gk-7m-save home h9', 'hb-shot away a4']);
});

test.each([
  ['cancelled', cancelPlayerFlow],
  ['left for another board', settleQuestions],
])('the selection is the own one again when the question about the press before is %s', (_, end) => {
  const match = handball().at(110, { teamId: 'away', playerId: 'a4' }).press(SHOT).run(end);
  expect(match.selected()).toBe('away a4');
});

test('whoever is selected at the second press of the same button did it', () => {
  const match = handball().at(110, { teamId: 'away', playerId: 'a4' }).press(SAVE);
  expect(doers(match)).toEqual(['hb-gk-7m-save away a4']);
});

test('a recording that the screen ends has its own player, and no answers about another action', () => {
  const match = handball().at(110, { teamId: 'away', playerId: 'a4' }).press(SHOT);
  match.run((state) =>
    step({
      ...state,
      quickPending: { ...state.quickPending!, answers: { ...NO_ANSWERS, start: { x: 9, y: 9 } } },
    }),
  );
  match.at(115).run(settleRecordings);
  expect(doers(match)).toEqual(['hb-gk-7m-save home h7', 'hb-shot away a4']);
  expect(match.events()[1]!.x).toBeUndefined();
});

test('two recordings that one press ends keep a player each', () => {
  const match = pressSession(
    boardOf(
      [
        { id: 'a', ...manual, linkedMainCompanions: ['b'] },
        { id: 'b', ...manual },
        { id: 'c', ...manual },
      ],
      { kind: 'individual', flowMode: 'quick' },
    ),
  );
  match.press('a').at(5, { playerId: 'h9' }).press('b').at(9, { teamId: 'away', playerId: 'a4' }).press('c');
  expect(doers(match)).toEqual(['type-a home h7', 'type-b home h9']);
});

test('a board of players refuses a press without a half, and changes nothing', () => {
  const match = pressSession(factoryBoard('Scouting'), { half: undefined });
  const before = match.state();
  expect(match.press('sco-shot').said).toEqual(['Press Start and choose the half before tagging']);
  expect(match.state()).toBe(before);
  expect(match.isPlaying()).toBe(false);
});

test('without a squad an action is stored without a player', () => {
  const match = pressSession(factoryBoard('Scouting'), { homePlayers: [], playerId: 'a4' });
  match.at(100).press('sco-shot').run(settleQuestions);
  expect(match.events()).toMatchObject([{ type: 'shot', teamId: 'home', playerId: '' }]);
});

const receives = boardOf([{ id: 'a', ...auto, requiresReceiver: true }]);

test('who did it is asked on any board, and who received', () => {
  const match = pressSession(receives).at(100).press('a');
  match.run((state, at) => confirmPlayerPick(state, 'h9', 'h7', at));
  expect(match.events()).toMatchObject([{ playerId: 'h9', receiverId: 'h7', notes: '→ 7 Player 7' }]);
  expect([match.counts(), match.state().playerPick]).toEqual([{ a: 1 }, null]);
  match.press('a').run(cancelPick);
  expect(match.stored()).toHaveLength(1);
  expect(pressSession(receives, { homePlayers: [] }).press('a').state().playerPick).toBeNull();
});

test('the player comes before the place, and both are told', () => {
  const board = boardOf([{ id: 'a', ...auto, locationMode: 'single', requiresReceiver: true }], {
    kind: 'team',
  });
  const match = pressSession(board).press('a');
  match.run((state, at) => confirmPlayerPick(state, 'h9', 'h7', at));
  expect(match.state().pitchPick).not.toBeNull();
  match.run((state, at) => confirmPitchLocation(state, { x: 10, y: 20 }, undefined, at));
  expect(match.events()).toMatchObject([{ playerId: 'h9', x: 10, notes: '→ 7 Player 7 • @ (10,20)' }]);
  expect(match.counts()).toEqual({ a: 1 });
});

test('each question leaves its event stored while it is open, and Cancel takes it away', () => {
  const questions: [TagPanel, string, (state: PressState) => PressStep][] = [
    [factoryBoard('Game Phases'), 'gp-build-up', cancelSubTagPick],
    [boardOf([{ id: 'a', ...withSubTags }]), 'a', cancelPendingEvent],
    [team, 'a', cancelPick],
    [factoryBoard('Scouting'), 'sco-pass', cancelPlayerFlow],
    [boardOf([{ id: 'a', ...auto }], { kind: 'individual' }), 'a', cancelPlayerFlow],
  ];
  for (const [board, button, cancel] of questions) {
    const match = pressSession(board).at(10).press(button);
    if (match.recording().length > 0) match.at(20).press(button);
    expect(match.stored(), board.name).toHaveLength(1);
    expect(match.counts(), board.name).toEqual({ [button]: 1 });
    expect(match.run(cancel).stored(), board.name).toEqual([]);
    expect(match.counts(), board.name).toEqual({});
    expect(match.run(settleQuestions).stored(), board.name).toEqual([]);
  }
});

test.each([
  ['where that was left', 130, 'phase-build-up 97-130 @130'],
  ['where it began, when nobody knows more', null, 'phase-build-up 97-100 @100'],
])('a recording ends with its video, %s', (_, leftAt, stored) => {
  const match = phases().at(100).press('gp-build-up').at(3, { videoId: 'other' });
  match.run((state, at) => leaveVideo(state, at.videoId, at, () => leftAt));
  expect([match.recording(), match.stored()]).toEqual([[], [stored]]);
  expect(match.events()[0]?.videoId).toBe('video');
  expect(match.said.at(-1)).toBe('Recording ended: Build Up');
});

test('closing the screen stores what runs and what waits', () => {
  const match = phases()
    .at(10)
    .press('gp-build-up')
    .at(20)
    .press('gp-progression')
    .press('gp-success')
    .at(33)
    .run(settleQuestions)
    .run(settleRecordings);
  expect(match.stored()).toEqual(['phase-build-up 7-20 @20', 'phase-progression 17-33 @33 Success']);
});

test('half buttons of a statistics board start halves, not while something records', () => {
  const board = boardOf(
    [
      { id: 'ts-half-1st-half', label: '1st Half' },
      { id: 'a', ...manual },
    ],
    { kind: 'team' },
  );
  const idle = pressSession(board, { half: undefined });
  expect(idle.press('a').said).toEqual(['Select 1st Half, 2nd Half, or Extra Time before tagging']);
  const running = pressSession(board).press('a').press('ts-half-1st-half');
  expect(running.said.at(-1)).toBe('Stop the active recording first');
});
