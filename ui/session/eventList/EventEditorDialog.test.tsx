// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { UserSettingsProvider } from '../../core/settings/userSettings';
import { LanguageProvider } from '../../core/texts/lang';
import { MatchProvider, useMatch } from '../MatchContext';
import { MATCH, setUpTestMatch, USER, wait } from '../testMatch';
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
