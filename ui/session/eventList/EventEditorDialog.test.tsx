// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { UserSettingsProvider } from '../../core/settings/userSettings';
import { LanguageProvider } from '../../core/texts/lang';
import { MatchProvider, useMatch } from '../MatchContext';
import { data, MATCH, setUpTestMatch, storeElsewhere, tag, USER, wait } from '../testMatch';
import { VideoSourceProvider } from '../videos/VideoSourceProvider';
import { ClipEdgeHandle } from './ClipEdgeHandle';
import { EventEditorDialog } from './EventEditorDialog';

let match: ReturnType<typeof useMatch>;
const closed = vi.fn();

function EditorOfFirstEvent() {
  match = useMatch();
  const event = match.events[0];
  const opened = useRef<MatchEvent>(undefined);
  opened.current ??= event;
  return (
    event &&
    opened.current && (
      <>
        <ClipEdgeHandle event={event} side="start" />
        <EventEditorDialog event={opened.current} onClose={closed} />
      </>
    )
  );
}

async function openEditor() {
  closed.mockClear();
  render(
    <LanguageProvider>
      <UserSettingsProvider>
        <VideoSourceProvider matchId={MATCH} userId={USER}>
          <MatchProvider matchId={MATCH} userId={USER}>
            <EditorOfFirstEvent />
          </MatchProvider>
        </VideoSourceProvider>
      </UserSettingsProvider>
    </LanguageProvider>,
  );
  await wait(20);
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

setUpTestMatch();

test('saving changes what was edited, and keeps what came in meanwhile', async () => {
  await openEditor();
  const time = screen.getByLabelText('Time (s)');
  // Each of these stands in the field for a moment.
  for (const value of ['', '1', '12', '12.25']) fireEvent.change(time, { target: { value } });
  expect(time).toHaveProperty('value', '12.25');
  fireEvent.blur(time);
  expect(time).toHaveProperty('value', '12.3');
  act(() => match.updateEvent('a', { notes: 'from another device', startClip: 3, endClip: 4 }));
  press('Save');
  expect(closed).toHaveBeenCalled();
  expect(match.events.find(({ id }) => id === 'a')).toMatchObject({
    timestamp: 12.25,
    notes: 'from another device',
    startClip: 3,
    endClip: 4,
  });
});

test('a substitution shows its players by name, and counts for the half to which it is moved', async () => {
  const [off, on] = ['00000000-0000-4000-8000-000000000007', '00000000-0000-4000-8000-000000000009'];
  const player = { match_id: MATCH, team: 'away', position: 'CM' };
  data.table('players').set(off, { ...player, id: off, name: 'Sami', number: 7 });
  data.table('players').set(on, { ...player, id: on, name: 'Omar', number: 9 });
  const half = (value: string) => ({ category: 'Half', value });
  const start = (id: string, at: number, value: string) =>
    storeElsewhere(
      tag(id, at, { type: 'match-start', notes: `Half started: ${value}`, subTags: [half(value)] }),
    );
  start('second', 3600, '2nd Half');
  start('first', 5, '1st Half');
  const subTags = [
    { category: 'PlayerOff', value: off },
    { category: 'PlayerOn', value: on },
    { category: 'Minute', value: '1' },
    half('1st Half'),
  ];
  const notes = "OFF 7 Sami → ON 9 Omar @ 1' (Tactical)";
  storeElsewhere(tag('a', 1, { type: 'substitution', teamId: 'away', playerId: off, notes, subTags }));
  await openEditor();
  const shown = screen.getAllByRole('combobox', { name: 'Value' }).map(({ textContent }) => textContent);
  expect(shown.slice(0, 2)).toEqual(['7 Sami', '9 Omar']);
  fireEvent.change(screen.getByLabelText('Time (s)'), { target: { value: '4250' } });
  press('Save');
  expect(match.events.find(({ id }) => id === 'a')).toMatchObject({
    notes: "OFF 7 Sami → ON 9 Omar @ 56' (Tactical)",
    subTags: [{ value: off }, { value: on }, { value: '56' }, { value: '2nd Half' }],
  });
});

test('an event that was deleted meanwhile does not come back, and the editor stays', async () => {
  await openEditor();
  fireEvent.change(screen.getByLabelText('Optional notes...'), { target: { value: 'long text' } });
  act(() => match.removeEvent('a'));
  press('Save');
  expect(closed).not.toHaveBeenCalled();
  expect(match.events.map(({ id }) => id)).toEqual(['b', 'c']);
  expect(screen.getByLabelText('Optional notes...')).toHaveProperty('value', 'long text');
});

test.each([
  ['released', 'pointerup', { startClip: 7, endClip: 15 }],
  ['taken away by a scroll', 'pointercancel', { startClip: undefined, endClip: undefined }],
])('an edge of a clip dragged by 20 pixels, and %s', async (_, end, clip) => {
  await openEditor();
  const pointer = { pointerId: 1, button: 0, bubbles: true };
  fireEvent(screen.getByText('⟸IN'), new PointerEvent('pointerdown', { ...pointer, clientX: 100 }));
  act(() => {
    window.dispatchEvent(new PointerEvent('pointermove', { ...pointer, clientX: 120 }));
    window.dispatchEvent(new PointerEvent(end, pointer));
    // Nobody holds it any more.
    window.dispatchEvent(new PointerEvent('pointermove', { ...pointer, clientX: 300 }));
    window.dispatchEvent(new PointerEvent('pointerup', pointer));
  });
  const event = match.events[0]!;
  expect({ startClip: event.startClip, endClip: event.endClip }).toEqual(clip);
});
