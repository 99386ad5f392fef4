// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { createRef, useState } from 'react';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { Player, TeamSide } from '../../core/data/records';
import { LanguageProvider } from '../../core/texts/lang';
import { createTagButton } from '../../model/tagPanel';
import type {
  QuickIndividualPanelProps,
  RecordFirstHandle,
  RecordFirstIndividualPanelProps,
} from '../boardWidgets';
import { NO_ANSWERS } from '../press/individualTag';
import type { QuickIndividualPending } from '../press/pressState';
import { QuickIndividualPanel } from './QuickIndividualPanel';
import { RecordFirstIndividualPanel } from './RecordFirstIndividualPanel';

/**
 * Ids look like "home-2", and the shirt of that player is pressed by its accessible name "#2 home
 * 2".
 */
const squad = (teamId: TeamSide): Player[] =>
  [1, 2, 3].map((number) => ({
    id: `${teamId}-${number}`,
    name: `${teamId} ${number}`,
    number,
    position: '',
    teamId,
  }));

const SQUADS = {
  sport: 'football' as const,
  homePlayers: squad('home'),
  awayPlayers: squad('away'),
  homeJerseyColor: '#1E3A5F',
  awayJerseyColor: '#9F1239',
};

/**
 * `getByRole` throws unless exactly one button has this full name, so each press also checks that
 * the button is there and unique.
 */
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

// Panels left from an earlier test would make button names ambiguous for `press`.
afterEach(cleanup);

describe('record-first board', () => {
  // The result tells the panel whether the tag was accepted; on false the answers have to stay.
  const onCommit = vi.fn(() => true);
  const onKeep = vi.fn();
  const onWithdraw = vi.fn();
  const onPlaybackChange = vi.fn();
  const onVideoLeft = vi.fn();
  // The video's clock as the panel reads it. Tests move it between presses to set where a clip
  // starts and ends.
  let time = 10;

  // `more` is spread last, so a test can replace any of these props. Passing the result to
  // `rerender` changes props on the same mounted panel and keeps its recording.
  const panel = (more: Partial<RecordFirstIndividualPanelProps> = {}) => (
    <LanguageProvider>
      <RecordFirstIndividualPanel
        {...SQUADS}
        selectedTeamId="home"
        buttons={[createTagButton({ id: 'tackle', label: 'Tackle', eventType: 'tackle', groupId: 'g' })]}
        groups={[{ id: 'g', name: 'Attack', color: '#123456', collapsed: false }]}
        getCurrentTime={() => time}
        claimVideo={() => 'video'}
        activeVideoId="video"
        lastTimeIn={() => 40}
        onVideoLeft={onVideoLeft}
        onPlaybackChange={onPlaybackChange}
        onKeep={onKeep}
        onWithdraw={onWithdraw}
        onCommit={onCommit}
        {...more}
      />
    </LanguageProvider>
  );

  beforeEach(() => {
    vi.resetAllMocks();
    time = 10;
  });

  // Records from 10 to 14 and sets the place. A tackle needs one point, so a single click on the
  // pitch leads to the players.
  const answerPlace = () => {
    press('Tackle');
    time = 14;
    press('Tackle');
    fireEvent.click(screen.getByRole('img', { name: 'Pitch location' }), { clientX: 1, clientY: 1 });
  };
  // With the player named, only Confirm is left.
  const answerAll = () => {
    answerPlace();
    press('#2 home 2');
  };

  // The video stands at 10, yet the clock reads 0:00: it counts from the press, not from the start
  // of the video or the pre-roll.
  test('one clock counts the clip, from where it began', () => {
    render(panel());
    press('Tackle');
    expect(screen.getByText('REC')).toBeTruthy();
    expect(screen.getAllByText(/●/).map(({ textContent }) => textContent)).toEqual(['● 0:00']);
  });

  // The first Confirm is refused and the second accepted, so the second press can succeed only if
  // the question is still open with its answers. The clip starts at 7, three before the press at
  // 10, and ends at 14. Playback was asked to run at the first press and to stop at the second.
  test('a refused tag stays with its answers', () => {
    render(panel());
    onCommit.mockReturnValueOnce(false).mockReturnValueOnce(true);
    answerAll();
    expect(onPlaybackChange.mock.calls).toEqual([[true], [false]]);
    press('Confirm & save clip');
    press('Confirm & save clip');
    expect(onCommit).toHaveBeenCalledTimes(2);
    expect(onCommit).toHaveBeenLastCalledWith(
      expect.objectContaining({ primaryId: 'home-2', videoId: 'video', startClip: 7, endClip: 14 }),
    );
    expect(screen.getByRole('button', { name: 'Tackle' }).getAttribute('aria-pressed')).toBe('false');
  });

  // home-2 is already chosen when the side changes. That answer must be dropped and the players
  // asked again, or '#3 away 3' would not be found.
  test('the side chosen above the board is the one whose players are asked', () => {
    const { rerender } = render(panel());
    answerAll();
    rerender(panel({ selectedTeamId: 'away' }));
    press('#3 away 3');
    press('Confirm & save clip');
    expect(onCommit).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ teamId: 'away', primaryId: 'away-3' }),
    );
  });

  // Two players share number 1, so their shirts add the last word of the name: "home 1" gives "11"
  // and "Sami Said" gives "1Said". Number 4 is unique and stands alone, while number 0 is replaced
  // by the name.
  test('shirts whose number tells nobody apart carry names', () => {
    const [one, two, three] = SQUADS.homePlayers;
    const homePlayers = [
      one!,
      { ...two!, name: 'Sami Said', number: 1 },
      { ...three!, name: 'Omar', number: 0 },
    ];
    render(panel({ homePlayers: [...homePlayers, { ...two!, id: 'own', name: 'Ali', number: 4 }] }));
    answerPlace();
    const shirts = screen.getAllByRole('button', { name: /^#|Omar/ });
    expect(shirts.map(({ textContent }) => textContent).sort()).toEqual(['11', '1Said', '4', 'Omar']);
  });

  test('behind a full-screen video the next tag leaves the questions as they stand', () => {
    const ref = createRef<RecordFirstHandle>();
    render(panel({ ref }));
    // The handle is called outside any React event, so `act` is needed to apply the state changes
    // before the assertions run.
    const pressKey = () => act(() => ref.current?.press('tackle'));
    answerPlace();
    pressKey();
    // While the questions can be seen, the key must not store a half-answered tag.
    expect(onCommit).not.toHaveBeenCalled();
    // In full screen the same key stores the open tag as it stands, from 7 to 14, and starts the
    // next recording at once, hence REC below. The property is set back to null because `document`
    // is shared with the tests that follow.
    Object.assign(document, { fullscreenElement: document.body });
    pressKey();
    Object.assign(document, { fullscreenElement: null });
    expect(onCommit).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ startClip: 7, endClip: 14 }));
    expect(screen.getByText('REC')).toBeTruthy();
  });

  // A null from `claimVideo` makes the press have no effect on playback.
  test('without a video nothing starts', () => {
    render(panel({ claimVideo: () => null }));
    press('Tackle');
    expect(onPlaybackChange).not.toHaveBeenCalled();
  });

  // Unmounting in the middle of a recording commits it with the current time 13 as its end and
  // timestamp, and with no player.
  test('leaving the board stores what was recorded', () => {
    const { unmount } = render(panel());
    press('Tackle');
    time = 13;
    unmount();
    expect(onCommit).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ timestamp: 13, startClip: 7, endClip: 13, primaryId: '' }),
    );
  });

  // Passing `onEditButton` is what turns edit mode on, and leaving it out turns it off. The
  // running clip is committed without a second press, ending at 13.
  test('edit mode ends the recording as it stands, and a press then opens its button', () => {
    const onEditButton = vi.fn();
    const { rerender } = render(panel());
    press('Tackle');
    time = 13;
    rerender(panel({ onEditButton }));
    expect(onPlaybackChange).toHaveBeenLastCalledWith(false);
    expect(onCommit).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ startClip: 7, endClip: 13 }));
    press('Tackle');
    expect(onEditButton).toHaveBeenCalledExactlyOnceWith('tackle');
    // Back on the normal board nothing is recording: the press made in edit mode opened the button
    // and started no clip.
    rerender(panel());
    expect(screen.getByRole('button', { name: 'Tackle' }).getAttribute('aria-pressed')).toBe('false');
  });

  // By now the clock reads 2, which belongs to the other video. The clip must end at 40, the last
  // time known in its own video. Calls are counted after unmounting, so storing the clip a second
  // time on the way out would fail.
  test('another video ends the recording where its own was left', () => {
    const { rerender, unmount } = render(panel());
    press('Tackle');
    time = 2;
    rerender(panel({ activeVideoId: 'other' }));
    expect(onVideoLeft).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ id: 'tackle' }));
    unmount();
    expect(onCommit).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ videoId: 'video', startClip: 7, endClip: 40 }),
    );
  });
});

/**
 * A pass that asks for neither place nor goal mouth, so the receiver is the only answer missing.
 */
const PENDING: QuickIndividualPending = {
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
  answers: NO_ANSWERS,
};

/** Keeps the answers, as the screen does. */
function Quick(more: Partial<QuickIndividualPanelProps>) {
  // `more` comes after this state in the props, so a test can pass `pending: null` to close the
  // question whatever is kept here.
  const [pending, setPending] = useState(PENDING);
  return (
    <QuickIndividualPanel
      {...SQUADS}
      selectedTeamId="home"
      selectedPlayerId="home-1"
      suggestedPlayerId={null}
      onSelectPlayer={() => {}}
      buttons={[]}
      groups={[]}
      detailed={false}
      linkedSubButtons={[]}
      staticSubTagGroups={[]}
      onPressButton={() => {}}
      activeRecordings={new Set()}
      pending={pending}
      onAnswer={(change) => setPending((now) => ({ ...now, answers: change(now.answers) }))}
      onCancelPending={() => {}}
      onConfirm={() => {}}
      {...more}
    />
  );
}

describe('quick board', () => {
  const onConfirm = vi.fn();
  const panel = (more: Partial<QuickIndividualPanelProps> = {}) => (
    <LanguageProvider>
      <Quick onConfirm={onConfirm} {...more} />
    </LanguageProvider>
  );
  // Sent to the window, as if no button had the focus.
  const enter = () => fireEvent.keyDown(window, { key: 'Enter' });

  beforeEach(() => vi.resetAllMocks());

  // home-1 is the selected player and becomes the passer; the first Enter does nothing, because
  // nobody receives yet.
  test('Enter confirms once somebody receives', () => {
    render(panel());
    enter();
    expect(onConfirm).not.toHaveBeenCalled();
    press('#3 home 3');
    enter();
    expect(onConfirm).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ teamId: 'home', primaryId: 'home-1', secondaryId: 'home-3' }),
    );
  });

  test('Enter on a Cancel does not confirm', () => {
    render(panel());
    press('#3 home 3');
    for (const cancel of screen.getAllByRole('button', { name: 'Cancel' })) {
      // `fireEvent` returns false when a handler prevented the default. True means that the key is
      // left to the browser, which presses the focused Cancel.
      expect(fireEvent.keyDown(cancel, { key: 'Enter' })).toBe(true);
    }
    expect(onConfirm).not.toHaveBeenCalled();
  });

  // After Tab the user counts as working by keys, so Enter on a receiver not yet chosen must press
  // that shirt. Once chosen, the same Enter is taken over as the confirmation, which is why the
  // second call returns false.
  test('Enter presses what was reached by Tab, but a chosen receiver can be confirmed at once', () => {
    render(panel());
    fireEvent.keyDown(window, { key: 'Tab' });
    const receiver = screen.getByRole('button', { name: '#3 home 3' });
    expect(fireEvent.keyDown(receiver, { key: 'Enter' })).toBe(true);
    fireEvent.click(receiver);
    expect(fireEvent.keyDown(receiver, { key: 'Enter' })).toBe(false);
    expect(onConfirm).toHaveBeenCalledOnce();
  });

  test('the focus of whoever answers by keys goes back to the button that asked', async () => {
    const buttons = [createTagButton({ id: 'pass', label: 'Pass', eventType: 'pass' })];
    const focusAfterAnswer = async () => {
      const { rerender, unmount } = render(panel({ buttons }));
      screen.getAllByRole('button', { name: 'Cancel' })[0]!.focus();
      rerender(panel({ buttons, pending: null }));
      // Gives work queued as a microtask the chance to move the focus before it is read. The id
      // must be read before `unmount`, which removes the focused button.
      await Promise.resolve();
      const id = (document.activeElement as HTMLElement).dataset.mainTagId;
      unmount();
      return id;
    };
    fireEvent.keyDown(window, { key: 'Tab' });
    expect(await focusAfterAnswer()).toBe('pass');
    // A pointer press ends working by keys, so the second run must leave the focus off the tag
    // button.
    fireEvent.pointerDown(window);
    expect(await focusAfterAnswer()).toBeUndefined();
  });

  // home-3 was a valid receiver until the team changed. If it were kept, Enter would save a pass
  // from away-1 to a player of the other team.
  test('a receiver is never kept for the other team', () => {
    const { rerender } = render(panel());
    press('#3 home 3');
    rerender(panel({ selectedTeamId: 'away', selectedPlayerId: 'away-1' }));
    enter();
    expect(onConfirm).not.toHaveBeenCalled();
  });
});
