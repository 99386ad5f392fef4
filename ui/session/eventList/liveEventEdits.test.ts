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
