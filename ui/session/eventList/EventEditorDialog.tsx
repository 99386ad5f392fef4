import { Trash2 } from 'lucide-react';
import { useMemo, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Field } from '../../core/controls/Field';
import { NoticeLine } from '../../core/controls/NoticeLine';
import { SecondsInput } from '../../core/controls/SecondsInput';
import { Segmented } from '../../core/controls/Segmented';
import { Select } from '../../core/controls/Select';
import { TextArea } from '../../core/controls/TextArea';
import { useConfirm } from '../../core/controls/useConfirm';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { ClipWindow } from '../../model/clipWindow';
import { eventTypeChoicesForEvent, subTagGroupsForChoice } from '../../model/eventTypeChoices';
import { needsReceiverByDefault } from '../../model/eventTypes';
import { formatClock } from '../../model/format';
import { shirtOfPlayerId } from '../../model/handballLive/liveEvents';
import { playerLabelIn } from '../../model/playerLabel';
import { matchFilm } from '../../model/stats/matchFilm';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoStore } from '../videos/VideoSourceProvider';
import { ClipTrimmer } from './ClipTrimmer';
import {
  clipAround,
  clipOf,
  type EditedEvent,
  eventEditsPatch,
  onSide,
  openedEvent,
  withClip,
} from './eventEdits';
import { notedTime } from './notedTime';
import { SubTagRows } from './SubTagRows';
import { withSubstitutesInStep } from './substitutes';
import { useDeleteQuestion } from './useDeleteQuestion';
import { useEventBoards } from './useEventBoards';

interface EventEditorDialogProps {
  event: MatchEvent;
  onClose: () => void;
  /** Left out, the boards that this device keeps for the match's sport. */
  panels?: readonly TagPanel[];
  activePanelId?: string | null;
}

/** Who is in no squad can still be the one who did it. */
function shirtOption(playerId: string) {
  const shirt = shirtOfPlayerId(playerId);
  return shirt ? [{ value: playerId, label: <bdi dir="ltr">#{shirt}</bdi> }] : [];
}

const WINDOWS_SECONDS = [5, 10, 15, 30];

/** Edits one event, or deletes it. Closing it any other way than by "Save" changes nothing. */
export function EventEditorDialog({ event, onClose, panels, activePanelId }: EventEditorDialogProps) {
  const { t, lang } = useLang();
  const pick = usePick();
  const [ask, question] = useConfirm();
  const deleteQuestion = useDeleteQuestion();
  const { getEvents, updateEvent, removeEvent } = useMatchOperations();
  const sources = useVideoStore();
  const { sport } = useMatchPart('match');
  const allPlayers = useMatchPart('allPlayers');
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const boards = useEventBoards(panels);

  // The event can change elsewhere in the meantime. What is edited here is what was there to see.
  const [{ first, board, choices, opened }] = useState(() => {
    const found = eventTypeChoicesForEvent(event, boards, activePanelId);
    const atFirst = openedEvent(event, found.selected.key);
    return { first: event, board: found.panel, choices: found.choices, opened: atFirst };
  });
  const [edited, setEdited] = useState(opened);
  const set = (change: Partial<EditedEvent>) =>
    setEdited((now) => withSubstitutesInStep(now, { ...now, ...change }));
  const setClip = (clip: ClipWindow) => setEdited((now) => withClip(now, opened, clip));

  const { timestamp, teamId, playerId, receiverId, choiceKey, subTags } = edited;
  const { start, end } = clipOf(edited, opened);
  const choice = choices.find(({ key }) => key === choiceKey) ?? choices[0]!;
  const button = board?.buttons.find(({ id }) => id === choice.buttonId);
  const groups = useMemo(
    () => subTagGroupsForChoice(first, boards, choiceKey, activePanelId),
    [first, boards, choiceKey, activePanelId],
  );
  const squad = squads[teamId] ?? allPlayers;
  const hasReceiver =
    button?.requiresReceiver ||
    needsReceiverByDefault(choice.eventType) ||
    Boolean(opened.receiverId || receiverId);

  const playerOptions = (players: readonly Player[]) => [
    { value: '', label: pick('— None —', '— بدون —') },
    ...players.map((player) => ({ value: player.id, label: <bdi>{playerLabelIn(player, lang)}</bdi> })),
  ];

  function saveEventEdits() {
    const current = getEvents().find(({ id }) => id === event.id);
    if (!current) {
      showNotice({
        kind: 'error',
        en: 'This event was deleted in the meantime',
        ar: 'حُذف هذا الحدث في هذه الأثناء',
      });
      return;
    }
    const receiver = hasReceiver ? receiverId : '';
    const patch = eventEditsPatch(current, {
      opened,
      edited: { ...edited, receiverId: receiver },
      choice,
      board,
      players: allPlayers,
    });
    const after = { ...current, ...patch };
    if (after.timestamp !== current.timestamp) {
      const events = getEvents().map((known) => (known === current ? after : known));
      const film = matchFilm(events, sources.state.get().videos, sport);
      Object.assign(patch, notedTime(after, current.timestamp, film, events));
    }
    updateEvent(event.id, patch);
    onClose();
  }

  async function askToDelete() {
    if (!(await ask(deleteQuestion(event)))) return;
    removeEvent(event.id);
    onClose();
  }

  return (
    <Dialog
      open
      onClose={onClose}
      title={t('editEvent')}
      size="lg"
      className="grid content-start gap-x-6 gap-y-3 md:grid-cols-2"
      footer={
        <>
          <Button variant="ghost" icon={<Trash2 />} onClick={askToDelete} className="text-danger-text">
            {t('delete')}
          </Button>
          <NoticeLine className="min-w-0 flex-1 self-center" />
          <Button variant="primary" onClick={saveEventEdits}>
            {t('save')}
          </Button>
        </>
      }
    >
      <div className="space-y-3">
        <div className="grid grid-cols-[8.5rem_1fr] gap-3">
          <Field label={`${t('time')} ${pick('(s)', '(ث)')}`}>
            <SecondsInput
              value={timestamp}
              onChange={(seconds) => set({ timestamp: seconds })}
              end={<span className="pe-1.5 tabular-nums">{formatClock(timestamp)}</span>}
            />
          </Field>
          <Field label={t('team')}>
            <Segmented
              label={t('team')}
              value={teamId}
              onChange={(side) => setEdited((now) => onSide(now, side, squads[side]))}
              options={[
                { value: 'home', label: t('home') },
                { value: 'away', label: t('away') },
              ]}
            />
          </Field>
        </div>
        <Field label={t('player')}>
          <Select
            value={playerId}
            onChange={(id) => set({ playerId: id, receiverId: id === receiverId ? '' : receiverId })}
            options={[...playerOptions(squad), ...shirtOption(playerId)]}
          />
        </Field>
        {hasReceiver && (
          <Field label={t('receiver')}>
            <Select
              value={receiverId}
              onChange={(id) => set({ receiverId: id })}
              options={playerOptions(squad.filter(({ id }) => id !== playerId))}
            />
          </Field>
        )}
        <Field label={t('eventType')}>
          <Select
            value={choiceKey}
            onChange={(key) => set({ choiceKey: key, subTags: [] })}
            options={choices.map(({ key, label }) => ({ value: key, label: translateLabel(label, lang) }))}
          />
        </Field>
        <SubTagRows
          subTags={subTags}
          onChange={(list) => set({ subTags: list })}
          groups={groups}
          squad={squad}
        />
      </div>
      <div className="space-y-3">
        <section className="space-y-1.5">
          <h3 className="font-medium text-muted-foreground text-xs">
            {pick('Clip Window', 'نافذة المقطع')}{' '}
            <bdi className="tabular-nums">
              ({Math.max(0, end - start).toFixed(1)}
              {pick('s', 'ث')})
            </bdi>
          </h3>
          <ClipTrimmer
            start={start}
            end={end}
            anchor={timestamp}
            onChange={(newStart, newEnd) => setClip({ start: newStart, end: newEnd })}
          />
        </section>
        <div className="flex flex-wrap items-end gap-2">
          <Field label={pick('Start (s)', 'البداية (ث)')} className="w-23">
            <SecondsInput value={start} onChange={(seconds) => setClip({ start: seconds, end })} />
          </Field>
          <Field label={pick('End (s)', 'النهاية (ث)')} className="w-23">
            <SecondsInput value={end} onChange={(seconds) => setClip({ start, end: seconds })} />
          </Field>
          <div dir="ltr" className="flex flex-1 justify-end">
            {WINDOWS_SECONDS.map((seconds) => (
              <Button
                key={seconds}
                size="sm"
                variant="ghost"
                className="px-1.5"
                onClick={() => setClip(clipAround(timestamp, seconds))}
              >
                <bdi>
                  ±{seconds}
                  {pick('s', 'ث')}
                </bdi>
              </Button>
            ))}
          </div>
        </div>
        <TextArea
          dir="auto"
          rows={2}
          aria-label={t('notes')}
          placeholder={t('notes')}
          value={edited.notes}
          onChange={(change) => set({ notes: change.target.value })}
        />
      </div>
      {question}
    </Dialog>
  );
}
