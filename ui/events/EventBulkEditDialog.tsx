/*
 * Shows a form that gathers one set of changes and applies it to many events together. The form
 * lives in a single edit state that starts at "no change"; the choices on offer are worked out
 * from the events, the boards and the type picked so far. Applying first checks the edit, then
 * makes one patch per event, hands them all over in one call, reports the count and tells the
 * parent. The rules of the edit itself come from bulkEdit; here they are wired to the controls.
 */
import { useId, useMemo, useState } from 'react';
import { Button } from '../core/controls/Button';
import { Checkbox } from '../core/controls/Checkbox';
import { Dialog } from '../core/controls/Dialog';
import { NoticeLine } from '../core/controls/NoticeLine';
import { Segmented } from '../core/controls/Segmented';
import { Select } from '../core/controls/Select';
import { TextInput } from '../core/controls/TextInput';
import type { MatchEvent } from '../core/data/records';
import { counted } from '../core/texts/counted';
import { useLang, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { HALF_OPTIONS, isHalfStartMarker } from '../model/stats/halfMarkers';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { useEventBoards } from '../session/eventList/useEventBoards';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import {
  type BulkEdit,
  bulkChoiceGroups,
  bulkEditPatch,
  bulkEditProblem,
  bulkSubTagGroups,
  changesNothing,
  liveEventsLeftOut,
  NO_CHANGE,
  pickedType,
  typeValue,
  withoutLiveEvents,
} from './bulkEdit';

interface EventBulkEditDialogProps {
  /**
   * The selection as it stands. It may hold live events and half-start markers, which the dialog
   * sorts out itself.
   */
  events: readonly MatchEvent[];
  panels?: readonly TagPanel[];
  activePanelId?: string | null;
  onClose: () => void;
  /**
   * Called after the events were updated, just before onClose; not called on cancel or when the
   * edit has a problem.
   */
  onApplied: () => void;
}

interface SuggestionsProps {
  id: string;
  texts: readonly string[];
}

/** Stored words are English; beside them stands what they are called on the screen. */
function Suggestions({ id, texts }: SuggestionsProps) {
  // Picking a suggestion puts the value, not the label, into the text field. So an Arabic user
  // reads the translated word while the English one lands in the edit and matches what is stored.
  const { lang } = useLang();
  return (
    <datalist id={id}>
      {texts.map((text) => (
        <option key={text} value={text} label={lang === 'ar' ? translateLabel(text, lang) : undefined} />
      ))}
    </datalist>
  );
}

const caption = 'mb-1.5 font-medium text-muted-foreground text-xs';

/** Changes many events at once, as one step for undo. */
export function EventBulkEditDialog(props: EventBulkEditDialogProps) {
  const { panels, activePanelId, onClose, onApplied } = props;
  const { t, lang } = useLang();
  const pick = usePick();
  // Prefix for the ids of the two datalists. The text fields find their suggestions by these ids,
  // so both sides must build them alike.
  const ids = useId();
  const { updateEvents } = useMatchOperations();
  const players = useMatchPart('allPlayers');
  const boards = useEventBoards(panels);
  // Everything below works with this narrowed list: the choices, the patches and the counts in
  // title, button and notice. With five events selected, one of them live and one a half-start
  // marker, the dialog speaks of three events. An empty result disables the apply button.
  const events = useMemo(
    () => withoutLiveEvents(props.events).filter((event) => !isHalfStartMarker(event)),
    [props.events],
  );
  // Asked of the unfiltered selection, since the narrowed list no longer holds the live events it
  // has to tell about.
  const leftOut = liveEventsLeftOut(props.events);

  const [edit, setEdit] = useState(NO_CHANGE);
  // Merges into the latest state, so a control names just the fields it changes and two changes in
  // a row do not overwrite each other.
  const set = (change: Partial<BulkEdit>) => setEdit((now) => ({ ...now, ...change }));
  const groups = useMemo(
    () => bulkChoiceGroups(events, boards, activePanelId),
    [events, boards, activePanelId],
  );
  // The choice behind the value of the type select. The box for clearing old sub-tags is shown
  // just while there is one.
  const picked = useMemo(() => pickedType(groups, edit.type), [groups, edit.type]);
  // The suggested categories depend on the picked type. That is why choosing another type also
  // empties category and value: they may not belong to the new one.
  const subTagGroups = useMemo(
    () => bulkSubTagGroups(events, picked, boards, activePanelId),
    [events, picked, boards, activePanelId],
  );
  // Trimmed and in lower case for the lookup alone; the edit keeps what was typed. So " Foot "
  // still finds the suggestions of a category called "Foot".
  const typed = edit.category.trim().toLowerCase();
  // A category that is not among the suggestions is allowed: it just has no values to suggest, and
  // the value can be typed freely.
  const values = subTagGroups.find(({ category }) => category.toLowerCase() === typed)?.values ?? [];
  const noChange = pick('No change', 'بدون تغيير');
  // The other two modes, keep and clear, need no category or value, so their text fields are
  // hidden. What was typed stays in the edit and is back when the mode returns.
  const isNamingSubTag = edit.subTagMode === 'set' || edit.subTagMode === 'remove';

  function applyBulkEdit() {
    // Checked on applying and not while typing, so a half-filled form shows no error. On a problem
    // nothing is updated, and the dialog stays open with its choices for correction.
    const problem = bulkEditProblem(edit);
    if (problem) {
      showNotice({ kind: 'error', ...problem });
      return;
    }
    // Each event gets a patch of its own, because a choice such as swapping the team gives
    // different results for different events. One call with the whole map, rather than one call
    // per event, keeps this a single step for undo.
    updateEvents(new Map(events.map((event) => [event.id, bulkEditPatch(event, edit, picked, players)])));
    // Counts the events handed over, including one that already had the chosen values.
    const count = events.length;
    showNotice({
      kind: 'success',
      en: `${counted(count, 'event')} updated`,
      ar: `الأحداث المعدّلة: ${count}`,
    });
    // In the event log this clears the selection, which alone takes the dialog off the screen. The
    // close after it is still needed: it resets the flag there, or the dialog would come back with
    // the next selection.
    onApplied();
    onClose();
  }

  // Fields reset downwards: a new type empties category and value, a new category empties the
  // value. In the type select, the first choice of each group carries the heading, so a group of
  // three choices gives one heading and two plain entries; a group without a board is headed as
  // general.
  return (
    <Dialog
      open
      onClose={onClose}
      title={pick(
        `Bulk edit · ${counted(events.length, 'event')}`,
        `تعديل جماعي · عدد الأحداث: ${events.length}`,
      )}
      description={
        <>
          {pick(
            'Anything left on "No change" stays as it is on every event.',
            'اترك أي خيار على «بدون تغيير» ليبقى كما هو في كل حدث.',
          )}
          {leftOut && <span className="block text-warning">{pick(leftOut.en, leftOut.ar)}</span>}
        </>
      }
      className="space-y-4"
      footer={
        <>
          <NoticeLine className="min-w-0 flex-1 self-center" />
          <Button variant="ghost" onClick={onClose}>
            {t('cancel')}
          </Button>
          <Button
            variant="primary"
            onClick={applyBulkEdit}
            disabled={events.length === 0 || changesNothing(edit)}
          >
            {pick(`Apply to ${counted(events.length, 'event')}`, `تطبيق على الأحداث (${events.length})`)}
          </Button>
        </>
      }
    >
      <section>
        <h3 className={caption}>{t('team')}</h3>
        <Segmented
          label={t('team')}
          value={edit.team}
          onChange={(team) => set({ team })}
          options={[
            { value: 'keep', label: noChange },
            { value: 'home', label: t('home') },
            { value: 'away', label: t('away') },
            { value: 'swap', label: pick('Swap ⇄', 'تبديل ⇄') },
          ]}
          className="flex"
        />
      </section>
      <section>
        <h3 className={caption}>{pick('Half', 'الشوط')}</h3>
        <Segmented
          label={pick('Half', 'الشوط')}
          value={edit.half}
          onChange={(half) => set({ half })}
          options={[
            { value: 'keep', label: noChange },
            ...HALF_OPTIONS.map((half) => ({ value: half, label: translateLabel(half, lang) })),
            { value: 'auto', label: pick('Auto (by Start)', 'تلقائي (حسب Start)') },
          ]}
          className="grid grid-cols-3"
        />
      </section>
      <section>
        <h3 className={caption}>{t('eventType')}</h3>
        <Select
          label={t('eventType')}
          value={edit.type}
          onChange={(type) => set({ type, category: '', value: '' })}
          options={[
            { value: '', label: pick('— No change —', '— بدون تغيير —') },
            ...groups.flatMap((group) =>
              group.choices.map((choice, index) => ({
                value: typeValue(group, choice),
                label: translateLabel(choice.label, lang),
                heading:
                  index === 0 &&
                  (group.board ? translateLabel(group.board.name, lang) : pick('General', 'عام')),
              })),
            ),
          ]}
        />
        {picked && (
          <Checkbox
            checked={edit.clearOldSubTags}
            onChange={(clearOldSubTags) => set({ clearOldSubTags })}
            label={pick('Clear old sub-tags', 'مسح التاجات الفرعية القديمة')}
            className="mt-1.5"
          />
        )}
      </section>
      <section>
        <h3 className={caption}>{pick('Sub-tag', 'التاج الفرعي')}</h3>
        <Segmented
          label={pick('Sub-tag', 'التاج الفرعي')}
          value={edit.subTagMode}
          onChange={(subTagMode) => set({ subTagMode })}
          options={[
            { value: 'keep', label: noChange },
            { value: 'set', label: pick('Set', 'تعيين') },
            { value: 'remove', label: pick('Remove', 'حذف') },
            { value: 'clear', label: pick('Clear all', 'مسح الكل') },
          ]}
          className="flex"
        />
        {isNamingSubTag && (
          <div className="mt-2 grid grid-cols-2 gap-2">
            <TextInput
              dir="auto"
              list={`${ids}-categories`}
              aria-label={pick('Category', 'التصنيف')}
              placeholder={pick('Category', 'التصنيف')}
              value={edit.category}
              onChange={(event) => set({ category: event.target.value, value: '' })}
            />
            <TextInput
              dir="auto"
              list={`${ids}-values`}
              aria-label={pick('Value', 'القيمة')}
              placeholder={
                edit.subTagMode === 'set'
                  ? pick('Value', 'القيمة')
                  : pick('Value (optional)', 'القيمة (اختياري)')
              }
              value={edit.value}
              onChange={(event) => set({ value: event.target.value })}
            />
            <Suggestions id={`${ids}-categories`} texts={subTagGroups.map(({ category }) => category)} />
            <Suggestions id={`${ids}-values`} texts={values} />
          </div>
        )}
        {edit.subTagMode === 'set' && (
          <p className="mt-1.5 text-muted-foreground text-xs">
            {pick(
              'Replaces any existing value in that category, or adds it.',
              'يستبدل أي قيمة موجودة لنفس التصنيف أو يضيفها إن لم توجد.',
            )}
          </p>
        )}
      </section>
    </Dialog>
  );
}
