/*
 * Shows the result of the tag quality check in a side sheet: the score with its grade, three
 * counts, a scope switch, and either the findings or an empty state. Events, match, video ids and
 * the chosen scope go into runTagQualityCheck, and its memoised result feeds the tiles, the list
 * and the empty state. FindingList gets goToEvent as its pick handler and a lookup for video
 * labels. The rule reference at the bottom keeps its own open state and does not depend on the
 * result.
 */
import { ChevronDown, CircleCheck, X } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import { EmptyState } from '../../core/controls/EmptyState';
import { IconButton } from '../../core/controls/IconButton';
import { Segmented } from '../../core/controls/Segmented';
import { Sheet } from '../../core/controls/Sheet';
import { cx } from '../../core/cx';
import { useStore } from '../../core/store';
import { useLang, usePick } from '../../core/texts/lang';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { FindingList } from './FindingList';
import { type QcGrade, type QcMode, runTagQualityCheck } from './runTagQualityCheck';

/**
 * Only Arabic needs a table, since the grade key itself serves as the English label. The Record
 * type makes a new grade a type error until it has a word here.
 */
const ARABIC_GRADES: Record<QcGrade, string> = {
  Excellent: 'ممتاز',
  Good: 'جيد',
  Fair: 'مقبول',
  'Needs work': 'يحتاج إلى تحسين',
  'N/A': '—',
};

/**
 * Keyed by the grade and not by the score, so the colour of the number follows the word beneath it
 * and no thresholds are repeated here.
 */
const GRADE_COLORS: Record<QcGrade, string> = {
  Excellent: 'text-primary-text',
  Good: 'text-sky-600 dark:text-sky-400',
  Fair: 'text-warning',
  'Needs work': 'text-danger-text',
  'N/A': 'text-muted-foreground',
};

/**
 * One figure of the summary row. min-w-0 together with flex-1 lets the tiles share the width
 * evenly and shrink below the width of a long label, and tabular-nums gives the digits equal
 * width.
 */
function Tile({ value, label, className }: { value: number; label: ReactNode; className?: string }) {
  return (
    <div className="flex min-w-0 flex-1 flex-col items-center rounded-md border bg-surface-0 px-1 py-2 text-center">
      <span className={cx('font-semibold text-xl tabular-nums leading-tight', className)}>{value}</span>
      <span className="text-2xs text-muted-foreground">{label}</span>
    </div>
  );
}

/**
 * Written by hand and not derived from the rule tables, so a change to a rule needs its sentence
 * here changed too. The keys must match the values of lang, because RuleLogic reads texts[lang].
 * The English text doubles as the React key and has to stay unique.
 */
const RULE_LOGIC = [
  {
    en: 'Layer 1 — file: team names + half Start.',
    ar: 'الطبقة 1 — الملف: اسما الفريقين وبداية الشوط.',
  },
  {
    en: 'Layer 2 — row: player, pitch location, Outcome, Body part, Situation, goal-mouth on shots, receiver on complete passes, start/end on pass and pressure.',
    ar: 'الطبقة 2 — الصف: اللاعب، الموقع في الملعب، النتيجة، جزء الجسم، الموقف، موقع المرمى للتسديدات، المستلم للتمريرات المكتملة، نقطتا البداية والنهاية للتمرير والضغط.',
  },
  {
    en: 'Layer 3 — sequence: complete-pass receiver should be the next actor; Ground Pass after Start should be Kick Off.',
    ar: 'الطبقة 3 — التسلسل: الفعل التالي للتمريرة المكتملة يكون من مستلمها؛ والتمريرة الأرضية بعد بداية الشوط هي ركلة البداية.',
  },
  {
    en: 'Layer 4 — pairs: skip Pressure/Block, then check Foul Conceded↔Foul Committed, Dribble↔Dribble Past, Incomplete→recovery, Goal↔GK Conceded Goal.',
    ar: 'الطبقة 4 — الأزواج: بعد تجاهل الضغط والصدّ، يقابل كلَّ خطأ مكتسب خطأ مرتكب، وكلَّ مراوغة مراوغة ضد لاعب، وتلي التمريرةَ الناقصة استعادة للكرة، ويقابل كلَّ هدف هدف مستقبَل.',
  },
];

/**
 * Holds its open state itself, so toggling it renders this part again and not the whole dialog. It
 * starts closed on each mount, and the texts are in the page only while it is open.
 */
function RuleLogic() {
  const { lang } = useLang();
  const pick = usePick();
  const [isOpen, setOpen] = useState(false);
  return (
    <div className="shrink-0 border-t px-4 py-2">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex w-full items-center gap-1.5 py-1 text-muted-foreground text-xs hover:text-foreground"
      >
        <ChevronDown className={cx('size-3.5 transition-transform', isOpen && 'rotate-180')} />
        {pick('Rule logic (analyst reference)', 'منطق القواعد (مرجع المحلل)')}
      </button>
      {isOpen && (
        <div className="mt-1 max-h-[30dvh] space-y-1.5 overflow-y-auto pb-1 text-muted-foreground text-xs leading-relaxed">
          {RULE_LOGIC.map((texts) => (
            <p key={texts.en}>{texts[lang]}</p>
          ))}
        </div>
      )}
    </div>
  );
}

/** What the tags of the Individual boards lack. It leaves the video in sight, which goes to a pressed finding. */
export default function TagQualityCheckDialog({ onClose }: { onClose: () => void }) {
  const { dir, t } = useLang();
  const pick = usePick();
  const events = useMatchPart('events');
  const match = useMatchPart('match');
  const { goToEvent } = useMatchOperations();
  const videos = useStore(useVideoStore().state, (now) => now.videos);
  // 'auto' exists in this dialog only. The check gets undefined in its place and reports the mode
  // it used.
  const [scope, setScope] = useState<'auto' | QcMode>('auto');
  // The check goes over the whole match, so it is repeated only when the events, the match, the
  // videos or the scope change, not on each render.
  const { mode, checked, errors, warnings, score, grade, issues } = useMemo(
    () =>
      runTagQualityCheck(events, match, {
        mode: scope === 'auto' ? undefined : scope,
        videoIds: videos.map(({ id }) => id),
      }),
    [events, match, videos, scope],
  );
  // Maps event ids to video labels, which matter only when there are videos to tell apart. With
  // fewer than two the map stays empty and each lookup gives undefined.
  const videoLabels = useMemo(() => {
    if (videos.length < 2) return new Map<string, string>();
    // Video id to label first, then event id to the label of its video, so the list is not
    // searched again for each event. An event whose video is not in the list gets undefined, the
    // same as an unknown event.
    const labels = new Map(videos.map(({ id, label }) => [id, label]));
    return new Map(events.map(({ id, videoId }) => [id, labels.get(videoId ?? '')]));
  }, [videos, events]);

  const title = pick('Tag quality check', 'التحقق من جودة التاج');
  // The mode the check settled on, shown only while Auto is chosen: a result of two-team makes
  // that option read "Auto (two-team)" in English.
  const modeWord = pick(mode, mode === 'two-team' ? 'فريقان' : 'فريق');
  // The sheet sits where a line of text ends: left in a right-to-left language, right otherwise.
  // open is fixed, so closing is up to the parent, which has to unmount the dialog on onClose.
  return (
    <Sheet open onClose={onClose} title={title} side={dir === 'rtl' ? 'left' : 'right'}>
      <header className="flex items-start gap-3 py-2.5 ps-4 pe-2">
        <div className="min-w-0 flex-1 py-1">
          <p className="font-semibold text-base">{title}</p>
          <p className="mt-0.5 text-muted-foreground text-sm">
            {pick(
              'Checks Individual tags: row completeness, sub-tags, and two-team sequence.',
              'يفحص تاج الفردي: اكتمال الصف، التاج الفرعي، والتسلسل بين الفريقين.',
            )}
          </p>
        </div>
        <IconButton label={t('close')} icon={<X />} onClick={onClose} />
      </header>
      <div className="flex shrink-0 gap-2 px-4">
        <Tile value={score} label={pick(grade, ARABIC_GRADES[grade])} className={GRADE_COLORS[grade]} />
        <Tile value={checked} label={pick('Events checked', 'أحداث مفحوصة')} />
        <Tile value={errors} label={pick('Errors', 'أخطاء')} className="text-danger-text" />
        <Tile value={warnings} label={pick('Warnings', 'تحذيرات')} className="text-warning" />
      </div>
      <div className="flex shrink-0 items-center gap-2 px-4 py-3">
        <span className="text-muted-foreground text-xs">{pick('Scope', 'النطاق')}</span>
        <Segmented
          size="sm"
          label={pick('Scope', 'النطاق')}
          value={scope}
          onChange={setScope}
          options={[
            { value: 'auto', label: pick('Auto', 'تلقائي') + (scope === 'auto' ? ` (${modeWord})` : '') },
            { value: 'one-team', label: pick('One team', 'فريق واحد') },
            { value: 'two-team', label: pick('Two teams', 'فريقان') },
          ]}
        />
      </div>
      {issues.length === 0 ? (
        <EmptyState
          className="flex-1"
          icon={<CircleCheck />}
          title={
            checked === 0
              ? pick(
                  'No Individual events to check yet. Tag from the Individual panel, then run again.',
                  'لا توجد أحداث فردية للفحص بعد. سجّل من لوحة «فردي» ثم أعد التحقق.',
                )
              : pick('No issues on the current Individual tags.', 'لا أخطاء على تاج الفردي الحالي.')
          }
        />
      ) : (
        <FindingList
          issues={issues}
          videoLabelOf={(eventId) => (eventId ? videoLabels.get(eventId) : undefined)}
          onPick={goToEvent}
        />
      )}
      <RuleLogic />
    </Sheet>
  );
}
