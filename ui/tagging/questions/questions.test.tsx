// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Player, TeamSide } from '../../core/data/records';
import { LanguageProvider } from '../../core/texts/lang';
import { NO_ANSWERS } from '../press/individualTag';
import type { DetailedFlowRequest } from '../press/pressState';
import { DetailedIndividualFlow } from './DetailedIndividualFlow';
import { PitchLocationPicker } from './PitchLocationPicker';
import { PlayerPickerModal } from './PlayerPickerModal';

/**
 * Both sides have the numbers 1 to 3, so only the id tells them apart. Name and position are empty
 * so that the number is the whole name of a button.
 */
const squad = (teamId: TeamSide): Player[] =>
  [1, 2, 3].map((number) => ({ id: `${teamId}-${number}`, name: '', number, position: '', teamId }));

/**
 * A string has to match the full name of the button, so '1' finds one shirt and no longer text
 * that contains a 1.
 */
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const isDisabled = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name }).disabled;
/**
 * Each tap lands on the same spot: the tests depend on the number of taps, not on where they fall.
 */
const tapPitch = () =>
  fireEvent.click(screen.getByRole('img', { name: 'Pitch location' }), { clientX: 1, clientY: 1 });

const onConfirm = vi.fn();
const onCancel = vi.fn();
// The two mocks are shared by all tests, so their calls have to be dropped before each one.
beforeEach(() => void vi.resetAllMocks());
// Without unmounting, the next test would find the dialogs of two tests and getByRole would fail
// on the double match.
afterEach(cleanup);

test('a third tap begins a new pair, and a press beside the question drops nothing', async () => {
  render(
    <LanguageProvider>
      <PitchLocationPicker
        sport="football"
        requireEnd
        title="Pass"
        onConfirm={onConfirm}
        onCancel={onCancel}
      />
    </LanguageProvider>,
  );
  const confirm = 'Confirm (two points)';
  // Notes after each tap whether the pair can be confirmed. The first tap sets a start and the
  // second an end, the third begins again with a start alone, and the fourth completes the new
  // pair.
  const ready = [1, 2, 3, 4].map(() => {
    tapPitch();
    return !isDisabled(confirm);
  });
  expect(ready).toEqual([false, true, false, true]);
  // The element around the dialog stands for the place beside it.
  const beside = screen.getByRole('dialog').parentElement!;
  // Presses beside a dialog are heard from the moment after it has opened, and answered a moment later.
  const aMoment = () => new Promise((resolve) => setTimeout(resolve, 5));
  await aMoment();
  fireEvent.pointerDown(beside);
  fireEvent.click(beside);
  await aMoment();
  expect(onCancel).not.toHaveBeenCalled();
  // Still works after the press outside, which shows that the question stayed open with its pair.
  press(confirm);
  expect(onConfirm).toHaveBeenCalledOnce();
  // The mocks do not close the dialog, so "Cancel" can still be pressed after the confirmation.
  press('Cancel');
  expect(onCancel).toHaveBeenCalledOnce();
});

test('nobody passes to himself, and the receiver can be skipped', () => {
  const picker = (
    <LanguageProvider>
      <PlayerPickerModal
        players={squad('home')}
        title="Who?"
        requireSecond
        onConfirm={onConfirm}
        onCancel={onCancel}
      />
    </LanguageProvider>
  );
  const { unmount } = render(picker);
  press('1');
  // The first player is disabled by now, so this press must neither confirm nor count as the
  // receiver.
  press('1');
  expect(onConfirm).not.toHaveBeenCalled();
  press('Skip the receiver');
  // Drops the stored first player. The second render then starts at the first question again.
  unmount();
  render(picker);
  press('1');
  press('2');
  expect(onConfirm.mock.calls).toEqual([['home-1'], ['home-1', 'home-2']]);
});

/**
 * The player is already named and a receiver is wanted, so the next shirt pressed is the receiver.
 * No place is needed, which leaves the players as the only thing to answer.
 */
const REQUEST: DetailedFlowRequest = {
  eventId: 'event',
  btnId: 'pass',
  label: 'Pass',
  color: '#123456',
  textColor: '#ffffff',
  eventType: 'pass',
  locationMode: 'none',
  needsReceiver: true,
  needsGoalMouth: false,
  startClip: 7,
  endClip: 15,
  timestamp: 10,
  videoId: 'video',
  teamId: 'home',
  by: { teamId: 'home', id: 'home-1' },
  answers: NO_ANSWERS,
};

/**
 * Plays the part of the owner. The state setter fits onAnswer because each change is a function of
 * the latest request.
 */
function Flow() {
  const [request, setRequest] = useState(REQUEST);
  return (
    <DetailedIndividualFlow
      request={request}
      squads={{ home: squad('home'), away: squad('away') }}
      sport="football"
      linkedSubButtons={[]}
      staticSubTagGroups={[]}
      onAnswer={setRequest}
      onConfirm={onConfirm}
      onCancel={onCancel}
    />
  );
}

test('the other side begins with nobody chosen', () => {
  render(
    <LanguageProvider>
      <Flow />
    </LanguageProvider>,
  );
  // Names home-2 as the receiver. Changing sides then has to forget both players, which is why the
  // confirm button is disabled again.
  press('2');
  expect(isDisabled('Confirm event')).toBe(false);
  fireEvent.click(screen.getByText('Away'));
  expect(isDisabled('Confirm event')).toBe(true);
  // With nobody chosen, the first press names the player again and the next one the receiver.
  press('3');
  press('2');
  press('Confirm event');
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ teamId: 'away', primaryId: 'away-3', secondaryId: 'away-2' }),
  );
});
