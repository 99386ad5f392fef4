import { expect, test } from 'vitest';
import { eventTypeChoicesForEvent } from '../../model/eventTypeChoices';
import { buildLiveHandballMatch } from '../../model/samples/liveHandballMatch';
import { eventEditsPatch, onSide, openedEvent } from './eventEdits';

const { events, homePlayers } = buildLiveHandballMatch();

test('a live event of handball keeps what its figures need, whatever it is corrected into', () => {
  const event = events.find(({ type, teamId }) => type === 'hb-live-goal' && teamId === 'away')!;
  const { choices, selected } = eventTypeChoicesForEvent(event, []);
  expect(selected).toMatchObject({ eventType: event.type, label: event.eventLabel });
  expect(choices.every(({ eventType }) => eventType.startsWith('hb-live-'))).toBe(true);

  const opened = openedEvent(event, selected.key);
  expect(opened.subTags).toEqual([]);
  const choice = choices.find(({ eventType }) => eventType === 'hb-live-miss')!;
  const edited = { ...opened, choiceKey: choice.key, subTags: [{ category: 'Note', value: 'late' }] };
  const patch = eventEditsPatch(event, { opened, edited, choice, board: undefined, players: homePlayers });
  expect(patch).toMatchObject({ type: 'hb-live-miss', eventLabel: 'Their miss' });
  expect(patch.subTags).toEqual([...event.subTags!, { category: 'Note', value: 'late' }]);
});

test('who is known by his shirt alone keeps it on the other side', () => {
  const event = events.find(({ playerId }) => playerId === 'opp-shirt-9')!;
  expect(onSide(openedEvent(event, ''), 'home', homePlayers).playerId).toBe('own-shirt-9');
});

test('a live event that goes over to the other side, and to another second, is told so', () => {
  const event = events.find(({ type, teamId }) => type === 'hb-live-goal' && teamId === 'home')!;
  const { choices, selected } = eventTypeChoicesForEvent(event, []);
  const choice = choices.find(({ key }) => key === selected!.key)!;
  const opened = openedEvent(event, choice.key);
  const edited = { ...opened, teamId: 'away' as const, timestamp: event.timestamp + 10 };
  const patch = eventEditsPatch(event, { opened, edited, choice, board: undefined, players: homePlayers });
  expect(patch).toMatchObject({ eventLabel: 'Goal against us', x: 100 - event.x!, y: 100 - event.y! });
  const values = (category: string) =>
    [event, patch].map(({ subTags }) => subTags!.find((tag) => tag.category === category)!.value);
  expect(values('HbPhase')).toEqual(['attack', 'defense']);
  const [before, after] = values('HbClock');
  expect(Number(after) - Number(before)).toBe(10);
});
