/*
 * Feeds small hand-made matches to the quality check and compares the rule ids that come back, so
 * an expected list tells both what is missed and what is left alone. The helpers build flat events
 * of a home player, and a case overrides the fields it is about. A first-half start marker goes in
 * front through rulesOf, because its absence would be a finding of its own. The last part presses
 * the real factory buttons through addPlayerEvent, which ties the rules to what those buttons ask
 * for.
 */
import { describe, expect, test } from 'vitest';
import type { MatchEvent, SubTag } from '../../core/data/records';
import { createFootballFactoryPanels } from '../../model/factory/footballPanels';
import { createHandballFactoryPanels } from '../../model/factory/handballPanels';
import { DEFAULT_MATCH } from '../../model/sport';
import { factorySubTagGroups } from '../../model/subTagGroups';
import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';
import { addPlayerEvent } from '../press/playerEvent';
import { runTagQualityCheck } from './runTagQualityCheck';

/**
 * Object keys are unique, so an event built this way has one value per category, in the order
 * written.
 */
const tags = (values: Record<string, string>): SubTag[] =>
  Object.entries(values).map(([category, value]) => ({ category, value }));

/** Tagged on a user's own Individual board, with player and place. Its id is its type and time. */
const tag = (
  type: string,
  timestamp: number,
  subTags: Record<string, string> = {},
  more: Partial<MatchEvent> = {},
): MatchEvent => ({
  id: `${type}@${timestamp}`,
  type,
  timestamp,
  teamId: 'home',
  playerId: 'p1',
  x: 0,
  y: 0,
  panelName: 'Individual',
  subTags: tags(subTags),
  ...more,
});
/**
 * Spread over the defaults of tag, this turns an event into one of the opponents. An action of
 * each side is what makes the check choose two-team mode by itself.
 */
const byAway = { teamId: 'away', playerId: 'q1' } as const;
/**
 * The defaults of tag give a start point and no end. Events whose rules want two points need this
 * as well.
 */
const path = { endX: 0, endY: 50 };
/**
 * Time 0 puts the marker before the other events of a case, which the kick-off rule depends on.
 */
const start = tag('match-start', 0, { Half: '1st Half' }, { playerId: '' });

const PASS = { Outcome: 'Complete', 'Body part': 'Right' };
/**
 * A pass from p1 to p2 with nothing missing. Since the overrides are spread last, a case can
 * change even the type or replace the whole list of sub-tags.
 */
const pass = (timestamp: number, more: Partial<MatchEvent> = {}) =>
  tag('pass', timestamp, PASS, { receiverId: 'p2', ...path, ...more });
const shot = (timestamp: number, Outcome: string, more: Partial<MatchEvent> = {}) =>
  tag('shot', timestamp, { Outcome, 'Body part': 'Left', Situation: 'Open Play', GoalMouth: '50,50' }, more);

/**
 * Read off the function's third parameter, because the options interface is not exported.
 */
type Options = Parameters<typeof runTagQualityCheck>[2];
const check = (events: MatchEvent[], options?: Options) => runTagQualityCheck(events, DEFAULT_MATCH, options);
/**
 * Keeps the order of the findings, which is part of what the cases compare: match findings first,
 * then those of each video by time.
 */
const rulesOf = (events: MatchEvent[], options?: Options) =>
  check([start, ...events], options).issues.map(({ ruleId }) => ruleId);

// Apart from the start marker each event here stands alone, so the mode is one-team and the
// findings come from the event's own fields. The exception is incomplete-recovery, an order rule
// that also fires when nothing follows the pass.
describe('an event by itself', () => {
  test.each<[string, MatchEvent, string[]]>([
    ['a full pass', pass(1), []],
    [
      'a thrown pass needs no body part',
      tag('pass', 1, { Outcome: 'Incomplete', Situation: 'Throw-in' }, path),
      ['incomplete-recovery'],
    ],
    ['a pass without anything', tag('pass', 1), ['pass-outcome', 'pass-body']],
    [
      'a complete pass without receiver and points',
      tag('pass', 1, PASS, { x: undefined, y: undefined }),
      ['field-pos', 'pass-receiver', 'pass-start-end', 'pass-outcome-xy'],
    ],
    ['nobody did it', tag('offside', 1, {}, { playerId: 'unknown' }), ['player-1']],
    ['a pressure is a path', tag('pressure', 1), ['pressure-xy']],
    ['a duel without end', tag('duel', 1), ['duel-outcome']],
    [
      'a shot without anything',
      tag('shot', 1),
      ['shot-outcome', 'shot-body', 'shot-situation', 'shot-goal-loc'],
    ],
    [
      'a blocked shot has no goal point',
      tag('shot', 1, { outcome: 'BLOCKED', 'body-part': 'Left', Situation: 'Corner' }),
      [],
    ],
    ['the goal point in either form', shot(1, 'Goal'), []],
    ['a substitution of one', tag('substitution', 1, { PlayerOff: 'p1' }), ['sub-both']],
    [
      'a full substitution',
      tag('substitution', 1, { PlayerOff: 'p1', PlayerOn: 'p2' }, { playerId: '' }),
      [],
    ],
    ['a stoppage', tag('stoppage', 1, {}, { playerId: '', panelName: 'Game Phases' }), []],
    [
      'other boards are left alone',
      tag('shot', 1, {}, { panelName: 'Scouting', panelKind: 'individual' }),
      [],
    ],
    ['Fast Tags too', tag('shot', 1, {}, { panelKind: 'fast-tag' }), []],
  ])('%s', (_, event, rules) => {
    // An exact comparison: a surplus finding or another order fails the case just as a missing
    // finding does.
    expect(rulesOf([event])).toEqual(rules);
  });
});

// Neighbours decide here. The rules for paired events need two-team mode to ask for the opponents'
// half, so some cases add a carry of the other team. It answers no rule, but it makes both sides
// present.
describe('the order of events', () => {
  // Complete in its own fields, so the one thing left to ask is who recovered the ball.
  const lost = tag('pass', 10, { Outcome: 'Incomplete', 'Body part': 'Left' }, path);
  // An opponent's pressure with both points, so that it brings no finding of its own when it
  // stands between a lost pass and its recovery.
  const pressure = (timestamp: number) => tag('pressure', timestamp, {}, { ...byAway, ...path });

  test.each<[string, MatchEvent[], string[]]>([
    [
      'the receiver acts next',
      [pass(10), tag('dribble', 12, {}, { playerId: 'p2' }), tag('duel', 13, { Outcome: 'Won' })],
      [],
    ],
    [
      'somebody else acts next',
      [pass(10), tag('clearance', 12, {}, { playerId: 'p9' })],
      ['pass-next-player'],
    ],
    [
      'a foul between them is skipped',
      [pass(10), tag('won-foul', 11, {}, { playerId: 'p9' }), tag('carry', 12, {}, { playerId: 'p2' })],
      [],
    ],
    [
      'a lost pass is recovered behind a pressure',
      [lost, pressure(11), tag('interception', 12, { Outcome: 'Won' }, byAway)],
      [],
    ],
    [
      'a lost pass without recovery',
      [lost, pressure(11), tag('carry', 12, {}, byAway)],
      ['incomplete-recovery'],
    ],
    ['a handball steal recovers it', [{ ...lost, type: 'hb-pass' }, tag('hb-steal', 12, {}, byAway)], []],
    ['a dribble past an opponent', [tag('dribble', 10), tag('dribbled-past', 11, {}, byAway)], []],
    [
      'both halves of a dribble alone',
      [tag('dribble', 10), tag('carry', 11), tag('dribbled-past', 12, {}, byAway)],
      ['dribble-pair', 'dribbled-past-pair'],
    ],
    ['a foul and the foul won', [tag('foul-committed', 10), tag('foul-conceded', 11, {}, byAway)], []],
    [
      'fouls of one team',
      [tag('foul-committed', 10), tag('foul-conceded', 11), tag('carry', 12, {}, byAway)],
      ['foul-committed-pair', 'foul-won-pair'],
    ],
    ['a goal and its goalkeeper', [shot(10, 'Goal'), tag('gk-conceded-goal', 11, {}, byAway)], []],
    ['a goal that nobody conceded', [shot(10, 'Goal'), tag('carry', 11, {}, byAway)], ['goal-conceded']],
    [
      'a conceded goal without shot',
      [tag('gk-conceded-goal', 11, {}, byAway), tag('carry', 12)],
      ['conceded-goal-shot'],
    ],
    ['a saved shot', [shot(10, 'On Target'), tag('gk-saved-shot', 11, {}, byAway)], []],
    ['a shot that nobody met', [shot(10, 'On Target'), tag('carry', 11, {}, byAway)], ['shot-gk']],
    ['a block of the other team', [shot(10, 'Blocked'), tag('block', 11, {}, byAway)], []],
    ['a blocked shot without block', [shot(10, 'Blocked'), tag('carry', 11, {}, byAway)], ['blocked-shot']],
    [
      'play after an offside',
      [tag('offside', 10), pass(11, { ...byAway, subTags: tags({ ...PASS, Situation: 'Corner' }) })],
      ['offside-fk'],
    ],
    [
      'a free kick after an offside',
      [tag('offside', 10), pass(11, { ...byAway, subTags: tags({ ...PASS, Situation: 'FreeKick' }) })],
      [],
    ],
    [
      'a loss with nobody near',
      [tag('miscontrol', 10), tag('carry', 11, {}, byAway)],
      ['miscontrol-recovery'],
    ],
    [
      'a cross and its header',
      [pass(10, { type: 'cross' }), tag('aerial-duel', 11, { Outcome: 'Won' }, byAway)],
      [],
    ],
    [
      'a cross that nobody met',
      [pass(10, { type: 'cross' }), tag('carry', 11, {}, byAway)],
      ['cross-collect'],
    ],
  ])('%s', (_, events, rules) => {
    // The ids alone are compared, so a case does not show which event a finding belongs to. In
    // 'both halves of a dribble alone' the order tells it: the dribble at 10 comes before the
    // dribbled-past at 12.
    expect(rulesOf(events)).toEqual(rules);
  });

  // The start is at 0 and the pass at 5 with nothing between them, so it has to be marked as the
  // kick-off. The sub-tag answers that, and a substitution at 4 means the pass no longer comes
  // right after the start.
  test('a ground pass right after the start is the kick-off', () => {
    const ground = pass(5, { type: 'ground-pass' });
    expect(rulesOf([ground])).toEqual(['kick-off']);
    expect(rulesOf([{ ...ground, subTags: tags({ ...PASS, Situation: 'Kick Off' }) }])).toEqual([]);
    expect(rulesOf([tag('substitution', 4, { PlayerOff: 'a', PlayerOn: 'b' }), ground])).toEqual([]);
  });

  // The same two home events are judged twice. Told by the events the mode is one-team, and the
  // foul needs no partner; when two-team is chosen it does, and the lost pass becomes an error.
  test('with one team tagged its opponents are not missed, unless the user wants both', () => {
    expect(rulesOf([tag('foul-committed', 10), lost])).toEqual(['incomplete-recovery']);
    const both = check([start, tag('foul-committed', 10), lost], { mode: 'two-team' });
    expect(both.issues.map(({ ruleId, severity }) => [ruleId, severity])).toEqual([
      ['foul-committed-pair', 'error'],
      ['incomplete-recovery', 'error'],
    ]);
    // Both sides have an action here, which would give two-team mode. The chosen mode wins over
    // what the events suggest.
    const fouls = [tag('foul-committed', 10), tag('carry', 11, {}, byAway)];
    expect(rulesOf(fouls, { mode: 'one-team' })).toEqual([]);
  });

  // The times of each video begin at 0, so v1 and v2 overlap. Sorted as one list, the carry of p9
  // at 20 would follow the pass at 10 and raise pass-next-player.
  test('no event has a neighbour in another video', () => {
    const inVideo = (videoId: string, events: MatchEvent[]) =>
      events.map((event) => ({ ...event, id: `${videoId} ${event.id}`, videoId }));
    // Only this video has a start marker, and that is enough: the half-start rule looks at the
    // whole match, not at each video.
    const first = inVideo('v1', [
      start,
      pass(10),
      tag('carry', 30, {}, { playerId: 'p2' }),
      shot(40, 'Goal'),
    ]);
    const second = inVideo('v2', [tag('carry', 20, {}, { playerId: 'p9' }), tag('shot', 25)]);
    // The second video is listed first on purpose. The findings still come out with v1 in front,
    // because videoIds sets the order and not the list of events.
    const { issues } = check([...second, ...first], { videoIds: ['v1', 'v2'], mode: 'two-team' });
    expect(issues.map(({ id }) => id)).toEqual([
      'goal-conceded:v1 shot@40',
      'shot-outcome:v2 shot@25',
      'shot-body:v2 shot@25',
      'shot-situation:v2 shot@25',
      'shot-goal-loc:v2 shot@25',
      'shot-gk:v2 shot@25',
    ]);
  });
});

describe('the result', () => {
  // Without events no start marker is asked for, which leaves the one error about the teams. By
  // the formula that would be 100 - 4 = 96, but with nothing checked the score is 0.
  test('a match without events has no grade, and still needs its teams', () => {
    const away = { ...DEFAULT_MATCH.awayTeam, name: '' };
    const result = runTagQualityCheck([], { ...DEFAULT_MATCH, awayTeam: away });
    expect(result).toMatchObject({ checked: 0, score: 0, grade: 'N/A', errors: 1, warnings: 0 });
    expect(result.issues).toMatchObject([{ id: 'match-teams:file', layer: 'file' }]);
  });

  // An error costs 4 and a warning 1.5. The lone carry lacks a start marker: 98.5 rounds to 99.
  // Two pressures without an end cost 8, giving 92. The shot and the duel bring four errors and
  // one warning: 82.5 rounds to 83. Twenty-five pressures cost 100 and the missing start a little
  // more, so the score stops at 0.
  test.each([
    { events: [tag('carry', 1)], score: 99, grade: 'Excellent' },
    { events: [start, tag('pressure', 1), tag('pressure', 2)], score: 92, grade: 'Excellent' },
    { events: [start, tag('shot', 1), tag('duel', 2)], score: 83, grade: 'Good' },
    {
      events: Array.from({ length: 25 }, (_, at) => tag('pressure', at)),
      score: 0,
      grade: 'Needs work',
    },
  ])('$grade with $score', ({ events, score, grade }) => {
    expect(check(events)).toMatchObject({ score, grade });
  });

  // The duel counts twice in checked, since that number is taken from the events, but its finding
  // has one id and so appears once.
  test('stoppages are not counted, and an event that is listed twice has its findings once', () => {
    // In a replacement string of String.replace, $& stands for the matched text. A label that
    // holds it must come out unchanged in the message.
    const duel = tag('duel', 1, {}, { eventLabel: 'Tackle $&' });
    const { checked, errors, issues } = check([start, tag('stoppage', 3), duel, duel]);
    expect({ checked, errors }).toEqual({ checked: 2, errors: 1 });
    expect(issues).toHaveLength(1);
    // No start marker is passed here, so the half-start finding is at index 0 and the one about
    // the player at index 1.
    expect(check([{ ...duel, playerId: '' }]).issues[1]?.detail.en).toBe(
      'Tackle $& must have Player 1 assigned.',
    );
  });
});

test('findings speak of what the sport and the buttons know, in both languages', () => {
  const { issues } = check([
    start,
    tag('shot', 10),
    tag('hb-shot', 20, { Outcome: 'Goal' }),
    tag('hb-tackle', 30),
  ]);
  const details = (eventId: string) =>
    issues.filter((issue) => issue.eventId === eventId).map(({ detail }) => detail);
  expect(details('shot@10').map(({ en }) => en)).toContain(
    'Shot needs Goal / On Target / Off Target / Blocked / Woodwork.',
  );
  // The empty object accepts any text, but toMatchObject compares the length of arrays, so the
  // shot must have exactly two findings.
  expect(details('hb-shot@20')).toMatchObject([
    { en: 'Record body part (Right / Left).', ar: 'سجّل جزء الجسم (يمين / يسار).' },
    {},
  ]);
  expect(details('hb-tackle@30').map(({ en }) => en)).toEqual(['Record the Outcome: Won / Lost.']);
  // A Latin letter would be a word left untranslated, and a brace a placeholder that was not
  // filled in.
  for (const { ar } of issues.map(({ detail }) => detail)) expect(ar).not.toMatch(/[a-z{}]/i);
});

describe('what a factory button asks for, answered in full, has no findings of its own', () => {
  // An event tested alone has no neighbours to satisfy the rules about order, so findings of these
  // layers are set aside.
  const ORDER_RULES = ['sequence', 'pair'];

  /** With the first value of each category, with the second, and so on. */
  function fullEvents(board: TagPanel, button: TagButtonConfig): MatchEvent[] {
    // Groups set on the button win over the factory groups of its event type.
    const groups = button.customSubTagGroups ?? factorySubTagGroups(button.eventType);
    // As many rounds as the longest group has values, so each value is used at least once. A
    // button without groups still gives one event.
    const rounds = Math.max(1, ...groups.map(({ values }) => values.length));
    return Array.from({ length: rounds }, (_, round) => {
      // Shorter groups start over. With groups of two and three values there are three rounds, and
      // in the last one the short group gives its first value again (2 % 2 = 0).
      const answers = groups.map(({ category, values }) => ({
        category,
        value: values[round % values.length]!,
      }));
      const goal = { category: 'GoalMouth', value: '50.0,50.0' };
      // Answers just what the button asks for: no place for 'none', one point for a single place,
      // and a second point for 'double'. Giving more would hide a rule that demands something the
      // button never asks.
      const result = {
        teamId: 'home' as const,
        primaryId: 'p1',
        secondaryId: button.requiresReceiver ? 'p2' : undefined,
        start: button.locationMode === 'none' ? undefined : { x: 0, y: 0 },
        end: button.locationMode === 'double' ? { x: 50, y: 0 } : undefined,
        subTags: button.requiresGoalMouth ? [...answers, goal] : answers,
      };
      const clip = {
        eventId: `${button.id} ${round}`,
        startClip: 1,
        endClip: 5,
        timestamp: 5,
        videoId: 'v1',
        teamId: 'home' as const,
      };
      const { event } = addPlayerEvent(result, clip, button, {
        boards: [board],
        homePlayers: [],
        awayPlayers: [],
      });
      // The check reads flat events, while the added event keeps its other fields under extras.
      // They are put back on one level here.
      return { ...event.extras, type: event.type, subTags: event.subTags } as MatchEvent;
    });
  }

  const boards = [...createFootballFactoryPanels(), ...createHandballFactoryPanels()].filter(({ name }) =>
    name.endsWith('Individual'),
  );
  test.each(
    boards.flatMap((board) =>
      board.buttons.map((button) => ({ board, button, name: `${board.name}: ${button.label}` })),
    ),
  )('$name', ({ board, button }) => {
    for (const event of fullEvents(board, button)) {
      const { checked, issues } = check([start, event]);
      // Proves that the event was inspected at all. One that the check leaves alone would have no
      // findings either, and the next line would pass for nothing.
      expect(checked).toBe(1);
      expect(issues.filter(({ layer }) => !ORDER_RULES.includes(layer))).toEqual([]);
      // A dribble alone must be free of order findings too: no opponent's action and no
      // dribbled-past event is in the list.
      if (event.type === 'dribble') expect(issues).toEqual([]);
    }
  });

  // The counterpart of the cases above: takes an answer away from a full event and expects the
  // finding to appear.
  test('what it asks for is missed', () => {
    const [board] = boards;
    const press = board!.buttons.find(({ label }) => label === 'Press')!;
    const [event] = fullEvents(board!, press);
    expect(rulesOf([{ ...event!, x: undefined }])).toEqual(['field-pos', 'pressure-xy']);
    // The place is kept here and only the board's id differs. The same press now lacks something,
    // so what a pressure must hold depends on the board it was tagged on.
    expect(rulesOf([{ ...event!, panelId: 'own' }])).toEqual(['pressure-xy']);
  });
});
