/*
 * Lays out the shared controls on one page, filled with made-up content, so that their variants
 * and states can be compared side by side. Gallery holds the header with the switches for theme,
 * language and text marks, and below it four groups, each with its own local state. Nothing typed
 * or clicked in the groups is stored, and their buttons at most change that state or show a
 * notice. Texts go through pick with English first and Arabic second, so a change of language
 * shows in the groups as well.
 */
import {
  Clapperboard,
  Download,
  EllipsisVertical,
  Flag,
  Moon,
  Pause,
  Pencil,
  Play,
  Plus,
  Search,
  Share2,
  SkipBack,
  SkipForward,
  Sun,
  Trash2,
  Users,
} from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Badge } from '../core/controls/Badge';
import { Button } from '../core/controls/Button';
import { Card } from '../core/controls/Card';
import { Checkbox } from '../core/controls/Checkbox';
import { ConfirmDialog } from '../core/controls/ConfirmDialog';
import { Dialog } from '../core/controls/Dialog';
import { EmptyState } from '../core/controls/EmptyState';
import { Field } from '../core/controls/Field';
import { IconButton } from '../core/controls/IconButton';
import { LanguageSwitcher } from '../core/controls/LanguageSwitcher';
import { Menu } from '../core/controls/Menu';
import { Popover } from '../core/controls/Popover';
import { Progress } from '../core/controls/Progress';
import { Segmented } from '../core/controls/Segmented';
import { Select } from '../core/controls/Select';
import { Sheet } from '../core/controls/Sheet';
import { Slider } from '../core/controls/Slider';
import { Spinner } from '../core/controls/Spinner';
import { Switch } from '../core/controls/Switch';
import { Table } from '../core/controls/Table';
import { Tabs } from '../core/controls/Tabs';
import { TextArea } from '../core/controls/TextArea';
import { TextInput } from '../core/controls/TextInput';
import { Toasts } from '../core/controls/Toasts';
import { useTheme } from '../core/settings/theme';
import { areTextsMarked, inBothLanguages, setTextMarks, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';

/**
 * Wraps onto further lines when the buttons do not fit, so a narrow window or longer texts in one
 * language do not push them out of the card.
 */
const Row = ({ children }: { children: ReactNode }) => (
  <div className="flex flex-wrap items-center gap-2">{children}</div>
);

/**
 * The first button can be made busy by a click, while the second row holds one button that stays
 * busy and one that stays disabled, so these looks can be studied without any timing.
 */
function Buttons() {
  const pick = usePick();
  const [busy, setBusy] = useState(false);
  // No work is done in these 2000 milliseconds: the timer only keeps the busy look on screen long
  // enough to see it go on and off.
  const work = () => {
    setBusy(true);
    setTimeout(() => setBusy(false), 2000);
  };
  return (
    <Card title={pick('Buttons', 'الأزرار')}>
      <div className="space-y-3">
        <Row>
          <Button variant="primary" icon={<Plus />} busy={busy} onClick={work}>
            {pick('New match', 'مباراة جديدة')}
          </Button>
          <Button icon={<Download />}>{pick('Export', 'تصدير')}</Button>
          <Button variant="outline">{pick('Open project', 'فتح مشروع')}</Button>
          <Button variant="ghost">{pick('Cancel', 'إلغاء')}</Button>
          <Button variant="danger" icon={<Trash2 />}>
            {pick('Delete', 'حذف')}
          </Button>
        </Row>
        <Row>
          <Button variant="primary" size="sm">
            {pick('Small', 'صغير')}
          </Button>
          <Button size="sm" icon={<Share2 />}>
            {pick('Share', 'مشاركة')}
          </Button>
          <Button variant="primary" busy>
            {pick('Saving', 'جارٍ الحفظ')}
          </Button>
          <Button variant="primary" disabled>
            {pick('Disabled', 'معطّل')}
          </Button>
          <Button variant="primary" size="lg">
            {pick('Large', 'كبير')}
          </Button>
        </Row>
        {/* A player's buttons follow the time, not the writing direction. */}
        <div dir="ltr" className="flex flex-wrap items-center gap-2">
          <IconButton label={pick('Previous event', 'الحدث السابق')} icon={<SkipBack />} />
          <IconButton label={pick('Play', 'تشغيل')} icon={<Play />} variant="primary" />
          <IconButton label={pick('Pause', 'إيقاف مؤقت')} icon={<Pause />} variant="secondary" />
          <IconButton label={pick('Next event', 'الحدث التالي')} icon={<SkipForward />} />
          <IconButton label={pick('Edit', 'تعديل')} icon={<Pencil />} variant="outline" size="sm" />
          <Badge>42</Badge>
          <Badge tone="primary">{pick('Tag', 'تاج')}</Badge>
          <Badge tone="success">{pick('Success', 'نجاح')}</Badge>
          <Badge tone="warning">{pick('Not synced', 'غير متزامن')}</Badge>
          <Badge tone="danger">{pick('Lost', 'فقدان')}</Badge>
        </div>
      </div>
    </Card>
  );
}

/**
 * The switches, the slider and the team choice are controlled by the state below. The text inputs
 * are not: they get at most a defaultValue and keep what is typed themselves, so nothing here can
 * read it. The error under the email is a fixed text too and stays whatever is typed, as no check
 * is run.
 */
function Fields() {
  const pick = usePick();
  const [side, setSide] = useState('');
  // The start value has to lie on the slider's grid, which begins at 0.25 and goes up by 0.25: 1
  // is three steps from the lower end and four from the upper end at 2.
  const [speed, setSpeed] = useState(1);
  const [autoSave, setAutoSave] = useState(true);
  const [notify, setNotify] = useState(false);
  // Two checkboxes write to this, but only the first one shows it. The second is fixed on
  // "indeterminate" to keep that look in view, so a click on it can be seen only in the first.
  const [all, setAll] = useState(true);
  return (
    <Card title={pick('Match details', 'بيانات المباراة')}>
      <div className="grid grid-cols-2 gap-x-4 gap-y-3">
        <Field label={pick('Home team', 'الفريق المضيف')}>
          <TextInput placeholder={pick('Name', 'الاسم')} />
        </Field>
        <Field label={pick('Team', 'الفريق')}>
          <Select
            value={side}
            onChange={setSide}
            options={[
              { value: '', label: pick('Both teams', 'الفريقان') },
              { value: 'home', label: pick('Home', 'المضيف') },
              { value: 'away', label: pick('Away', 'الضيف') },
            ]}
          />
        </Field>
        <Field
          label={pick('Email', 'البريد الإلكتروني')}
          error={pick('Invalid email address.', 'صيغة البريد الإلكتروني غير صحيحة.')}
        >
          <TextInput type="email" dir="ltr" defaultValue="coach@club" />
        </Field>
        <Field
          label={pick('Competition', 'المسابقة')}
          hint={pick('Shown in the reports', 'تظهر في التقارير')}
        >
          <TextInput disabled defaultValue={pick('League', 'الدوري')} />
        </Field>
        <Field label={pick('Notes', 'ملاحظات')} className="col-span-2">
          <TextArea rows={2} placeholder={pick('Optional notes...', 'ملاحظات اختيارية...')} />
        </Field>
        <TextInput
          icon={<Search />}
          aria-label={pick('Search', 'بحث')}
          placeholder={pick('Search events...', 'ابحث في الأحداث...')}
          className="col-span-2"
        />
        <div>
          <Switch checked={autoSave} onChange={setAutoSave} label={pick('Auto-save events', 'حفظ تلقائي')} />
          <Switch
            checked={notify}
            onChange={setNotify}
            label={pick('Tag notifications', 'إشعارات التاج')}
            text={pick('A short note for each event', 'إشعار قصير لكل حدث')}
          />
        </div>
        <div>
          <Checkbox checked={all} onChange={setAll} label={pick('With sub-tags', 'مع التاجات الفرعية')} />
          <Checkbox checked="indeterminate" onChange={setAll} label={pick('All players', 'كل اللاعبين')} />
          <Slider
            label={pick('Playback speed', 'سرعة التشغيل')}
            value={speed}
            onChange={setSpeed}
            min={0.25}
            max={2}
            step={0.25}
          />
        </div>
      </div>
    </Card>
  );
}

/**
 * A row of the sample table. The values of result are also tones of Badge, which lets the result
 * column pass them on without a mapping; a further value would have to be a tone as well.
 */
interface Sample {
  id: string;
  time: string;
  event: string;
  player: string;
  result: 'success' | 'danger';
}

/**
 * The events are plain strings and not pairs for pick, so they stay English when the language
 * changes, while the column titles and the results are translated. Each id has to be unique, since
 * it serves as the row key and as the mark of the selected row.
 */
const SAMPLES: Sample[] = [
  { id: '1', time: '03:12', event: 'Pass', player: '8', result: 'success' },
  { id: '2', time: '07:45', event: 'Shot', player: '9', result: 'danger' },
  { id: '3', time: '12:08', event: 'Tackle', player: '4', result: 'success' },
  { id: '4', time: '15:31', event: 'Corner', player: '10', result: 'success' },
];

/**
 * One table serves the tabs. On "events" it gets the samples, and on any other value an empty
 * list, which is how the players tab brings up the empty state. The clips tab is there to show the
 * disabled look.
 */
function Lists() {
  const pick = usePick();
  const [tab, setTab] = useState('events');
  // Starts on the shot at 07:45, so a selected row is in view before any click. It has to match
  // what rowKey returns, here the sample's id. As it is held outside the table, the selection
  // survives a visit to the players tab.
  const [row, setRow] = useState('2');
  // Built on every render, whichever tab is open, and handed to the table as what to show when
  // there are no rows. Its button has no handler.
  const nobody = (
    <EmptyState
      icon={<Users />}
      title={pick('No players yet', 'لا يوجد لاعبون بعد')}
      text={pick('Add the squad to see who did what.', 'أضف التشكيلة لتعرف من قام بماذا.')}
      action={
        <Button variant="primary" icon={<Plus />}>
          {pick('Add player', 'إضافة لاعب')}
        </Button>
      }
    />
  );
  return (
    <Tabs
      value={tab}
      onChange={setTab}
      label={pick('Lists', 'القوائم')}
      tabs={[
        { value: 'events', label: pick('Events', 'الأحداث'), icon: <Flag /> },
        { value: 'players', label: pick('Players', 'اللاعبون'), icon: <Users /> },
        { value: 'clips', label: pick('Clips', 'المقاطع'), icon: <Clapperboard />, disabled: true },
      ]}
    >
      <Table
        className="mt-3"
        label={pick('Events', 'الأحداث')}
        rows={tab === 'events' ? SAMPLES : []}
        rowKey={(sample) => sample.id}
        selectedKey={row}
        onRowClick={(sample) => setRow(sample.id)}
        empty={nobody}
        columns={[
          { key: 'time', title: pick('Time', 'الوقت'), cell: (sample) => sample.time, width: '5rem' },
          { key: 'event', title: pick('Event', 'الحدث'), cell: (sample) => sample.event },
          {
            key: 'result',
            title: pick('Result', 'النتيجة'),
            // The tone comes straight from the sample and the text is chosen apart from it:
            // 'success' reads as won and 'danger' as lost. Of the four samples only the shot is
            // lost.
            cell: ({ result }) => (
              <Badge tone={result}>
                {result === 'success' ? pick('Won', 'نجاح') : pick('Lost', 'فقدان')}
              </Badge>
            ),
          },
          { key: 'player', title: '#', cell: (sample) => sample.player, align: 'end', width: '4rem' },
        ]}
      />
    </Tabs>
  );
}

/**
 * The mark is flipped before the reload, since the new page has to find the changed setting. The
 * reload is needed because areTextsMarked is read as a plain call while rendering, with no state
 * here that would draw the texts again. It also resets whatever was typed or chosen in the groups.
 */
function toggleMarks() {
  setTextMarks(!areTextsMarked());
  location.reload();
}

/**
 * Notices carry both languages instead of a picked text, so this can stand outside a component,
 * where the hook usePick is not available. The label of the action is spread in from the shared
 * texts under 'undo'.
 */
const showNoticeWithAction = () =>
  showNotice({
    kind: 'success',
    en: 'Goal deleted',
    ar: 'تم حذف الهدف',
    action: {
      ...inBothLanguages('undo'),
      // Nothing was deleted, so undoing only shows a second notice, which has no action of its own
      // and ends the chain.
      run: () => showNotice({ kind: 'success', en: 'Goal restored', ar: 'تمت استعادة الهدف' }),
    },
  });

function Windows() {
  const pick = usePick();
  // One value for all three windows, so two can never be open together. Each compares it with its
  // own name: after a click on "Side sheet" it is 'sheet', which gives the sheet true and the
  // other two false. Null closes them all.
  const [open, setOpen] = useState<'dialog' | 'confirm' | 'sheet' | null>(null);
  // Serves as cancel, create and confirm alike, since no button in these windows has anything to
  // carry out.
  const close = () => setOpen(null);
  // The windows stay in the tree while closed and get their state through open. The menu mixes
  // objects with the bare string 'separator', and its entries need an onSelect even where it does
  // nothing. Progress appears twice, once with a number and once with null, to show both looks.
  return (
    <Card title={pick('Windows and notices', 'النوافذ والإشعارات')}>
      <div className="space-y-4">
        <Row>
          <Button onClick={() => setOpen('dialog')}>{pick('Dialog', 'نافذة')}</Button>
          <Button onClick={() => setOpen('confirm')}>{pick('Confirm', 'تأكيد')}</Button>
          <Button onClick={() => setOpen('sheet')}>{pick('Side sheet', 'لوحة جانبية')}</Button>
          <Button onClick={() => showNotice({ kind: 'success', en: 'Project saved', ar: 'تم حفظ المشروع' })}>
            {pick('Notice', 'إشعار')}
          </Button>
          <Button onClick={showNoticeWithAction}>{pick('Notice with a button', 'إشعار بزر')}</Button>
          <Popover trigger={<Button>{pick('Filters', 'الفلاتر')}</Button>}>
            <Field label={pick('Player', 'اللاعب')}>
              <TextInput />
            </Field>
          </Popover>
          <Menu
            trigger={<IconButton label={pick('More', 'المزيد')} icon={<EllipsisVertical />} />}
            items={[
              { label: pick('Edit', 'تعديل'), icon: <Pencil />, shortcut: 'F2', onSelect: () => {} },
              { label: pick('Share', 'مشاركة'), icon: <Share2 />, disabled: true, onSelect: () => {} },
              'separator',
              { label: pick('Delete', 'حذف'), icon: <Trash2 />, danger: true, onSelect: () => {} },
            ]}
          />
        </Row>
        <Progress value={62} label={pick('Export', 'تصدير')} />
        <Progress value={null} label={pick('Sync', 'مزامنة')} />
        <Spinner label={pick('Loading...', 'جارٍ التحميل...')} />
      </div>
      <Dialog
        open={open === 'dialog'}
        onClose={close}
        title={pick('New project', 'مشروع جديد')}
        description={pick('Matches of one season or tournament.', 'مباريات موسم أو بطولة واحدة.')}
        footer={
          <>
            <Button variant="ghost" onClick={close}>
              {pick('Cancel', 'إلغاء')}
            </Button>
            <Button variant="primary" onClick={close}>
              {pick('Create', 'إنشاء')}
            </Button>
          </>
        }
      >
        <Field label={pick('Project name', 'اسم المشروع')}>
          <TextInput />
        </Field>
      </Dialog>
      <ConfirmDialog
        open={open === 'confirm'}
        onClose={close}
        onConfirm={close}
        danger
        title={pick('Delete this match?', 'حذف هذه المباراة؟')}
        text={pick('Its events and drawings are deleted too.', 'ستُحذف أحداثها ورسومها أيضاً.')}
        confirmLabel={pick('Delete', 'حذف')}
      />
      <Sheet open={open === 'sheet'} onClose={close} title={pick('Help', 'المساعدة')}>
        <div className="p-4">{pick('Content', 'المحتوى')}</div>
      </Sheet>
    </Card>
  );
}

/** Every shared control in one place, for looking at both languages and themes. */
export function Gallery() {
  // The theme comes from the settings and not from local state, so the switch in the header
  // changes the real setting, not a preview of it.
  const { theme, setTheme } = useTheme();
  const pick = usePick();
  return (
    <div className="min-h-full space-y-4 p-5">
      <header className="flex items-center gap-3">
        <h1 className="flex-1 font-semibold text-xl">{pick('Shared controls', 'عناصر التحكم المشتركة')}</h1>
        <Segmented
          label={pick('Theme', 'المظهر')}
          value={theme}
          onChange={setTheme}
          options={[
            { value: 'dark', label: pick('Dark', 'داكن'), icon: <Moon /> },
            { value: 'light', label: pick('Light', 'فاتح'), icon: <Sun /> },
          ]}
        />
        <LanguageSwitcher />
        <LanguageSwitcher variant="icon" />
        <Button aria-pressed={areTextsMarked()} onClick={toggleMarks}>
          {pick('Mark translated texts', 'تمييز النصوص المترجمة')}
        </Button>
      </header>
      <div className="grid items-start gap-4 lg:grid-cols-2">
        <div className="space-y-4">
          <Buttons />
          <Windows />
        </div>
        <div className="space-y-4">
          <Fields />
          <Lists />
        </div>
      </div>
      <Toasts />
    </div>
  );
}
