import { expect, test } from 'vitest';
import type { MatchEvent, Player } from '../../core/data/records';
import { type EditedEvent, eventEditsPatch, onSide, openedEvent } from './eventEdits';
import { withSubstitutesInStep } from './substitutes';

const player = (id: string, number: number, name: string, teamId: Player['teamId'] = 'home'): Player => ({
  id,
  number,
  name,
  position: 'CM',
  teamId,
});
const players = [player('sami', 7, 'Sami'), player('omar', 9, 'Omar'), player('ali', 4, 'Ali')];
const guests = [player('jon', 1, 'Jon', 'away'), player('tom', 2, 'Tom', 'away')];

const event: MatchEvent = {
  id: 'e',
  type: 'substitution',
  eventLabel: 'Sub · Tactical',
  timestamp: 100,
  playerId: 'sami',
  teamId: 'home',
  notes: "OFF 7 Sami → ON 9 Omar @ 60' (Tactical) limps",
  subTags: [
    { category: 'PlayerOff', value: 'sami' },
    { category: 'PlayerOn', value: 'omar' },
    { category: 'Reason', value: 'Tactical' },
  ],
};
const choice = { key: 'now', eventType: event.type, label: event.eventLabel! };
const opened = openedEvent(event, choice.key);

const withRole = (category: string, value: string) => (now: EditedEvent) => ({
  ...now,
  subTags: now.subTags.map((tag) => (tag.category === category ? { category, value } : tag)),
});

test.each<[string, (now: EditedEvent) => EditedEvent, string]>([
  ['another one went off', withRole('PlayerOff', 'ali'), 'ali: ali → omar, OFF 4 Ali → ON 9 Omar'],
  [
    'the player is another one',
    (now) => ({ ...now, playerId: 'ali' }),
    'ali: ali → omar, OFF 4 Ali → ON 9 Omar',
  ],
  ['another one came on', withRole('PlayerOn', 'ali'), 'sami: sami → ali, OFF 7 Sami → ON 4 Ali'],
  ['it was the other way round', withRole('PlayerOff', 'omar'), 'omar: omar → sami, OFF 9 Omar → ON 7 Sami'],
  ['the one who went off came on', withRole('PlayerOn', 'sami'), 'omar: omar → sami, OFF 9 Omar → ON 7 Sami'],
  ['it was the guests', (now) => onSide(now, 'away', guests), 'jon: jon → , OFF 1 Jon → ON —'],
  ['nothing', (now) => now, 'sami: sami → omar, OFF 7 Sami → ON 9 Omar'],
])('a substitution is corrected: %s', (_, change, expected) => {
  const edited = withSubstitutesInStep(opened, change(opened));
  const edits = { opened, edited, choice, board: undefined, players: [...players, ...guests] };
  const { playerId, subTags, notes } = { ...event, ...eventEditsPatch(event, edits) };
  const [off, on, reason] = subTags!.map(({ value }) => value);
  expect(`${playerId}: ${off} → ${on}, ${notes}`).toBe(`${expected} @ 60' (Tactical) limps`);
  expect(reason).toBe('Tactical');
});

test('who has left the squad stays in the notes', () => {
  const edited = withSubstitutesInStep(opened, withRole('PlayerOn', 'ali')(opened));
  const edits = { opened, edited, choice, board: undefined, players: players.slice(1) };
  expect(eventEditsPatch(event, edits).notes).toContain('OFF 7 Sami → ON 4 Ali');
});
