/*
 * Runs the flow in which a first press starts a clip, a second press on the same button ends it,
 * and questions then replace the board until the tag is confirmed or cancelled. The state lives in
 * a store made once per mounted panel. Changes through `update` also tell the parent to keep or
 * withdraw the event, while `store.update` changes the state silently. Callbacks and effects read
 * the newest props from a ref, so they need not be rebuilt when a prop changes. A tag left open by
 * a change of video, by edit mode or by unmounting is committed as it stands.
 */
import { X } from 'lucide-react';
import {
  useCallback,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { Badge } from '../../core/controls/Badge';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import { createStore, useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import { newUuid } from '../../core/uuid';
import { formatClipClock } from '../../model/format';
import { BoardRoom } from '../BoardRoom';
import type { RecordFirstIndividualPanelProps } from '../boardWidgets';
import { focusBackTo } from '../buttons/focusBackTo';
import { shirtMark } from '../roster/ShirtIcon';
import { useAnswerKeys } from '../useAnswerKeys';
import { RecordFirstBoard } from './RecordFirstBoard';
import { RecordFirstBoardEditor } from './RecordFirstBoardEditor';
import { RecordFirstQuestion, type Squads } from './RecordFirstSteps';
import {
  cancelTag,
  chooseSide,
  dropTag,
  IDLE_RECORD_FIRST,
  isRecording,
  isTagComplete,
  pressAction,
  type RecordFirstState,
  readyForNext,
  tagAsItStands,
} from './recordFirst';

const TICK_MS = 250;

function Elapsed({ since, getCurrentTime }: { since: number; getCurrentTime: () => number }) {
  // The count itself is never read. Changing it redraws the clock four times a second, and the
  // time shown is the video's position minus the start, so it stands still while the video does.
  const [, tick] = useState(0);
  useEffect(() => {
    const timer = setInterval(() => tick((count) => count + 1), TICK_MS);
    return () => clearInterval(timer);
  }, []);
  return (
    <span className="font-bold text-danger-text tabular-nums">
      ● {formatClipClock(getCurrentTime() - since)}
    </span>
  );
}

interface StatusBarProps {
  state: RecordFirstState;
  squads: Squads;
  getCurrentTime: () => number;
  onCancel: () => void;
}

function StatusBar({ state, squads, getCurrentTime, onCancel }: StatusBarProps) {
  const pick = usePick();
  const { clip, suggestedId, side } = state;
  const recording = isRecording(state);
  const other = side === 'home' ? 'away' : 'home';
  // The side being tagged is searched first, then the other, so a suggestion is still found after
  // the side has changed.
  const suggested = [...squads[side].players, ...squads[other].players].find(({ id }) => id === suggestedId);
  return (
    <header className="flex h-7 shrink-0 items-center gap-2 text-xs">
      <span
        className={cx(
          'size-2 shrink-0 rounded-full',
          recording ? 'animate-pulse bg-destructive' : 'bg-muted-foreground/60',
        )}
      />
      <p className="min-w-0 flex-1 truncate font-medium">
        {recording
          ? pick('Recording… press same button to stop', 'تسجيل… اضغط نفس الزر للإيقاف')
          : pick('Press a tag to start', 'اضغط زر التاج للتشغيل')}
      </p>
      {recording && clip && <Elapsed since={clip.startedAt} getCurrentTime={getCurrentTime} />}
      {!clip && suggested && (
        <Badge>
          {pick('Next', 'مقترح')}: <bdi>{shirtMark(suggested)}</bdi>
        </Badge>
      )}
      {/* Keeps its room, so that nothing moves under a hand that does not look. */}
      <IconButton
        label={pick('Cancel', 'إلغاء')}
        icon={<X />}
        size="sm"
        onClick={onCancel}
        className={cx(!clip && 'invisible')}
      />
    </header>
  );
}

/** The football Individual board: the clip is recorded first, then its place, player and sub-tags are asked. */
export function RecordFirstIndividualPanel(props: RecordFirstIndividualPanelProps) {
  const { homePlayers, awayPlayers, homeJerseyColor, awayJerseyColor } = props;
  const { selectedTeamId } = props;
  const { sport, buttons, groups, activeVideoId, getCurrentTime, onEditButton, ref } = props;
  const pick = usePick();
  // A second press may come before the first one is drawn.
  const [store] = useState(() => createStore({ ...IDLE_RECORD_FIRST, side: selectedTeamId }));
  const state = useStore(store, (current) => current);
  // Refreshed after each render, in a layout effect placed before the others so that they already
  // find the new props. On unmount it still holds the last ones.
  const latest = useRef(props);
  useLayoutEffect(() => {
    latest.current = props;
  });

  /** Once the clip has ended its event is stored, and follows each answer. */
  const update = useCallback(
    (change: (state: RecordFirstState) => RecordFirstState) => {
      // Remembered before the change, because a withdrawal needs the event id of a clip that the
      // change may remove.
      const before = store.get().clip;
      store.update(change);
      const current = store.get();
      // `!= null` covers both no clip and a clip still running, and lets a stop at 0 count as
      // ended. The first press thus reports nothing, the second keeps the event, and a cancel
      // after that withdraws it. A clip cancelled while it runs was never kept, so neither call is
      // made.
      if (current.clip?.stoppedAt != null) latest.current.onKeep(tagAsItStands(current, 0)!);
      else if (before?.stoppedAt != null) latest.current.onWithdraw(before.eventId);
    },
    [store],
  );

  const squadSizes = useMemo(
    () => ({ home: homePlayers.length, away: awayPlayers.length }),
    [homePlayers, awayPlayers],
  );
  // Goes past `update`, since a new squad size is not an answer and need not store the event
  // again.
  useLayoutEffect(() => store.update((current) => ({ ...current, squadSizes })), [store, squadSizes]);

  // The side can be changed above the board as well.
  useLayoutEffect(() => update((current) => chooseSide(current, selectedTeamId)), [update, selectedTeamId]);

  // Reads the state from the store and not from the render, so that two quick presses are seen in
  // order. While questions are open a press is ignored, except in full screen, where the open tag
  // is committed first; if that is refused, nothing changes.
  const press = useCallback(
    (buttonId: string) => {
      const { claimVideo, onPlaybackChange, onEditButton, ...panel } = latest.current;
      if (onEditButton) return onEditButton(buttonId);
      const button = panel.buttons.find(({ id }) => id === buttonId);
      if (!button) return;
      if (store.get().step !== 'actions') {
        // A full-screen video hides the questions: the next tag leaves them as they stand.
        const asked = document.fullscreenElement && tagAsItStands(store.get(), 0);
        if (!asked || !panel.onCommit(asked)) return;
        // Must not go through `update`, which would see the ended clip vanish and withdraw the
        // event just committed.
        store.update(dropTag);
      }
      // Claimed after the old tag is settled. Null means there is no video to record from, and the
      // press ends without a trace.
      const videoId = claimVideo();
      if (videoId === null) return;
      const time = panel.getCurrentTime();
      update((current) => pressAction(current, button, { time, videoId, eventId: newUuid() }));
      // Read again after the change: true when the press has started a clip, false when it has
      // ended one and the questions begin.
      onPlaybackChange(isRecording(store.get()));
    },
    [store, update],
  );
  useImperativeHandle(
    ref,
    () => ({
      press,
      // Gives the running clip as a tag that ends now, or an empty list. An ended clip is left
      // out, as its event has been kept already.
      running() {
        const tag = isRecording(store.get()) && tagAsItStands(store.get(), latest.current.getCurrentTime());
        return tag ? [tag] : [];
      },
      // Closes the questions if their event is no longer stored. A running clip stays, because it
      // has not been stored yet, and no withdrawal is sent for an event that is gone.
      dropLostTag(isStored) {
        const { clip } = store.get();
        if (clip?.stoppedAt != null && !isStored(clip.eventId)) store.update(dropTag);
      },
    }),
    [press, store],
  );

  const { clip } = state;
  useEffect(() => {
    // Without a clip the left side is undefined, so this returns for no clip and for an ended one
    // alike. Only a running clip whose video is no longer the active one goes on.
    if (clip?.stoppedAt !== null || clip.videoId === activeVideoId) return;
    const { lastTimeIn, onCommit, onVideoLeft } = latest.current;
    // The current time now belongs to another video, so the clip ends at the last time known in
    // its own. If none is known it ends where it began; `??` keeps a last time of 0.
    const tag = tagAsItStands(store.get(), lastTimeIn(clip.videoId) ?? clip.startedAt);
    if (tag) onCommit(tag);
    store.update(dropTag);
    onVideoLeft(clip.btn);
  }, [clip, activeVideoId, store]);

  // As a layout effect it still finds the board and the match that the tag belongs to.
  useLayoutEffect(
    () => () => {
      // The store stays the same for the panel's life, so this cleanup belongs to unmounting. A
      // running clip is ended at the current time.
      const tag = tagAsItStands(store.get(), latest.current.getCurrentTime());
      if (tag) latest.current.onCommit(tag);
    },
    [store],
  );

  const isEditing = onEditButton !== undefined;
  useEffect(() => {
    const current = store.get();
    // On entering edit mode an open tag is committed, and the video is stopped if it was still
    // recording. Should the commit be refused, the tag stays in the store and is there again when
    // editing ends.
    const tag = isEditing && tagAsItStands(current, latest.current.getCurrentTime());
    if (!tag) return;
    if (isRecording(current)) latest.current.onPlaybackChange(false);
    if (latest.current.onCommit(tag)) store.update(dropTag);
  }, [isEditing, store]);

  const cancel = () => {
    // Has to come before the change, after which the clip no longer counts as recording.
    if (isRecording(store.get())) props.onPlaybackChange(false);
    update(cancelTag);
  };

  const confirm = () => {
    // Taken from the store so that the newest answers count. Afterwards `store.update` moves on
    // without withdrawing the committed event; a refused commit leaves the questions open.
    const current = store.get();
    const tag = isTagComplete(current) && tagAsItStands(current, getCurrentTime());
    if (tag && props.onCommit(tag)) store.update(readyForNext);
  };

  // Active once the clip has ended. During the recording neither key touches it.
  useAnswerKeys(clip?.stoppedAt != null, { Enter: isTagComplete(state) ? confirm : null, Escape: cancel });

  const squads = useMemo(
    (): Squads => ({
      home: { players: homePlayers, jerseyColor: homeJerseyColor },
      away: { players: awayPlayers, jerseyColor: awayJerseyColor },
    }),
    [homePlayers, awayPlayers, homeJerseyColor, awayJerseyColor],
  );
  // The early returns stand below all hooks, so their order stays the same when edit mode or the
  // questions come and go.
  if (onEditButton) return <RecordFirstBoardEditor buttons={buttons} groups={groups} onEdit={onEditButton} />;
  if (state.step !== 'actions' && clip) {
    return (
      <section
        ref={focusBackTo(clip.btn.id)}
        className="flex min-h-0 flex-1 flex-col gap-2 overflow-y-auto [--squad:300px]"
      >
        <RecordFirstQuestion
          state={state}
          clip={clip}
          update={update}
          sport={sport}
          squads={squads}
          onConfirm={confirm}
          onCancel={cancel}
        />
      </section>
    );
  }
  return (
    <section className="flex min-h-0 flex-1 flex-col gap-1">
      <StatusBar state={state} squads={squads} getCurrentTime={getCurrentTime} onCancel={cancel} />
      <p className="mb-1 text-balance text-muted-foreground text-xs leading-4 short:hidden">
        {pick(
          '1st press = start recording · 2nd press on the same button = stop & lock clip.',
          'ضغطة أولى = تشغيل التسجيل · ضغطة ثانية على نفس الزر = إيقاف وحفظ المقطع.',
        )}
      </p>
      <BoardRoom>
        <RecordFirstBoard
          buttons={buttons}
          groups={groups}
          recordingId={clip ? clip.btn.id : null}
          onPress={press}
        />
      </BoardRoom>
    </section>
  );
}
