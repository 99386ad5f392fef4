/*
 * Lets an administrator hide sports, modules and tag panels for the whole platform. One draft of
 * the switches comes from usePlatformSetting; cards and panel buttons replace it with a changed
 * copy, and Save stores it. The edits themselves are worked out in featureEdits: withSport and
 * withModule may refuse one, and then the draft stays as it was and an error notice appears.
 * PanelSwitches edits the same draft through its props and keeps just the chosen sport to itself.
 */
import { Eye, EyeOff } from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { Switch } from '../../core/controls/Switch';
import { cx } from '../../core/cx';
import type { Sport } from '../../core/data/records';
import {
  createDefaultFeatureSwitches,
  FEATURE_GROUP_LABELS,
  FEATURE_MODULES,
  type FeatureSwitches,
  normalizeFeatureSwitches,
} from '../../core/platform/featureSwitches';
import { getFeatureSwitches } from '../../core/platform/featureVisibility';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { sportLabel } from '../../model/sport';
import { translateLabel } from '../../model/uiLabels';
import { ADMIN_SPORTS } from '../adminSections';
import { Unsaved, Waiting } from '../Panel';
import {
  featurePanelChoices,
  isPanelShown,
  PANEL_KIND_LABELS,
  withModule,
  withPanelPressed,
  withSport,
} from './featureEdits';
import { hiddenItems } from './overview';
import { usePlatformSetting } from './usePlatformSetting';

/**
 * Gives the order of the module sections. A module whose group is not listed here gets no card. as
 * const keeps the names literal, so that they can index FEATURE_GROUP_LABELS.
 */
const GROUPS = ['workspace', 'tools', 'collab'] as const;
/**
 * Marks what is hidden in the same way on switch cards and panel buttons.
 */
const HIDDEN = 'border-warning/50 bg-warning/8';

export function AdminFeaturesTab() {
  const { lang } = useLang();
  const pick = usePick();
  const { value, setValue, isLoading, isSaving, save, isDirty } = usePlatformSetting(
    'features',
    getFeatureSwitches,
    normalizeFeatureSwitches,
  );
  // No hook may follow this line: the loading render would then call fewer hooks than the one
  // after it.
  if (isLoading) return <Waiting />;

  // Counts the draft and not what is stored, so the bar changes as soon as a switch is pressed.
  // Zero is falsy and gives the green text.
  const hidden = hiddenItems(value);
  async function store() {
    if (await save())
      showNotice({
        kind: 'success',
        en: 'Saved — applied to every account',
        ar: 'تم الحفظ — طُبّق على كل الحسابات',
      });
  }
  // withSport gives the changed switches, or a falsy value where it refuses. The refusal has to be
  // caught here, because setValue would otherwise replace the whole draft with nothing. Turning
  // off the last visible sport ends in the notice, and the draft keeps that sport on.
  function switchSport(sport: Sport, isOn: boolean) {
    const changed = withSport(value, sport, isOn);
    if (changed) setValue(changed);
    else
      showNotice({
        kind: 'error',
        en: 'At least one sport must stay visible',
        ar: 'يجب أن تبقى رياضة واحدة ظاهرة على الأقل',
      });
  }
  // Handles a refusal as switchSport does, here for the main workspaces. The type of id is taken
  // from FEATURE_MODULES, so it follows that list when modules are added or removed.
  function switchModule(id: (typeof FEATURE_MODULES)[number]['id'], isOn: boolean) {
    const changed = withModule(value, id, isOn);
    if (changed) setValue(changed);
    else
      showNotice({
        kind: 'error',
        en: 'Keep at least one main workspace visible',
        ar: 'أبقِ واجهة رئيسية واحدة ظاهرة على الأقل',
      });
  }

  // A module counts as on unless its entry is exactly false, so an id without an entry shows as
  // visible. Show all replaces the whole draft with the defaults, adminPreview included, and like
  // the other edits it still has to be saved.
  return (
    <>
      <div className="sticky -top-0.5 z-10 -mx-3 flex shrink-0 items-center gap-3 border-y bg-surface-2 px-3 py-2 min-[1200px]:-mx-5 min-[1200px]:px-5">
        <b className={cx('shrink-0 font-semibold', hidden ? 'text-warning' : 'text-success')}>
          {hidden
            ? pick(`${hidden} item(s) hidden`, `المخفي: ${hidden}`)
            : pick('Everything visible', 'الكل ظاهر')}
        </b>
        <Switch
          className="ms-auto text-end text-xs"
          checked={value.adminPreview}
          onChange={(adminPreview) => setValue({ ...value, adminPreview })}
          label={pick(
            'Admins still see hidden modules/panels (sports stay hidden for everyone)',
            'يرى الأدمن الوحدات واللوحات المخفية (الرياضات تبقى مخفية للجميع)',
          )}
        />
        <Button variant="outline" onClick={() => setValue(createDefaultFeatureSwitches())}>
          {pick('Show all', 'إظهار الكل')}
        </Button>
        {isDirty && <Unsaved />}
        <Button variant="primary" busy={isSaving} onClick={store}>
          {pick('Save', 'حفظ')}
        </Button>
      </div>
      <Group title={pick('Sports', 'الرياضات')}>
        {ADMIN_SPORTS.map((sport) => (
          <SwitchCard
            key={sport}
            label={sportLabel(sport, lang)}
            text={pick(
              'Full hide: Home, Live Tag, match setup, Help, panels and reports',
              'إخفاء كامل: الرئيسية والتاج المباشر وإعداد المباراة والمساعدة واللوحات والتقارير',
            )}
            isOn={value.sports[sport]}
            onChange={(isOn) => switchSport(sport, isOn)}
          />
        ))}
      </Group>
      {GROUPS.map((group) => (
        <Group key={group} title={pick(FEATURE_GROUP_LABELS[group].en, FEATURE_GROUP_LABELS[group].ar)}>
          {FEATURE_MODULES.filter((module) => module.group === group).map((module) => (
            <SwitchCard
              key={module.id}
              label={pick(module.en, module.ar)}
              text={pick(module.descEn, module.descAr)}
              isOn={value.modules[module.id] !== false}
              onChange={(isOn) => switchModule(module.id, isOn)}
            />
          ))}
        </Group>
      ))}
      <PanelSwitches value={value} onChange={setValue} />
      <p className="shrink-0 text-muted-foreground text-xs">
        {pick(
          'What is hidden here is hidden on the whole platform. Users pick up changes when they open the app or come back to it.',
          'ما يُخفى هنا يُخفى على مستوى المنصة كلها. يصل التغيير للمستخدمين عند فتح التطبيق أو العودة إليه.',
        )}
      </p>
    </>
  );
}

const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="shrink-0">
    <h2 className="font-semibold leading-7">{title}</h2>
    <div className="grid grid-cols-2 gap-2 min-[960px]:grid-cols-3">{children}</div>
  </section>
);

interface SwitchCardProps {
  label: string;
  text: string;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
}

/**
 * Keeps no state of its own: the switch shows isOn as it is passed in, so after a refused change
 * it still stands where it was.
 */
const SwitchCard = ({ label, text, isOn, onChange }: SwitchCardProps) => (
  <Switch
    className={cx('min-h-13 rounded-lg border px-3 py-2 leading-4.5', isOn ? 'bg-card' : HIDDEN)}
    checked={isOn}
    onChange={onChange}
    label={label}
    text={text}
  />
);

/**
 * The sport chosen here decides which panels are listed; it is not part of the switches and is not
 * saved. A press hands the parent a whole new set of switches, so edits made for one sport stay in
 * the draft while another sport is looked at.
 */
function PanelSwitches({
  value,
  onChange,
}: {
  value: FeatureSwitches;
  onChange: (value: FeatureSwitches) => void;
}) {
  const { lang } = useLang();
  const pick = usePick();
  const [sport, setSport] = useState<Sport>('football');
  // The choices depend on the sport and not on the switches, so pressing a panel does not build
  // the list again.
  const panels = useMemo(() => featurePanelChoices(sport), [sport]);
  return (
    <section className="shrink-0">
      <div className="mb-2 flex flex-wrap items-center gap-x-3 gap-y-1">
        <h2 className="font-semibold">{pick('Tag panels', 'لوحات التاج')}</h2>
        <Segmented
          size="sm"
          label={pick('Sport', 'الرياضة')}
          value={sport}
          onChange={setSport}
          options={ADMIN_SPORTS.map((id) => ({ value: id, label: sportLabel(id, lang) }))}
        />
        <span className="text-muted-foreground text-xs">
          {pick(
            'Hidden panels disappear from Tag view and the Dashboard for all users; their data is kept.',
            'تختفي اللوحات المخفية من التاج والداشبورد لكل المستخدمين وتبقى بياناتها.',
          )}
        </span>
      </div>
      <div className="flex flex-wrap gap-2">
        {panels.map((panel) => {
          // Drives the icon, the colour and aria-pressed together, so that they cannot disagree.
          // Pressed means visible.
          const isShown = isPanelShown(value, panel);
          // A panel may have no kind, hence the fallback key; the badge is drawn just where the
          // lookup finds a label.
          const kind = PANEL_KIND_LABELS[panel.kind ?? ''];
          return (
            <button
              key={panel.id}
              type="button"
              aria-pressed={isShown}
              onClick={() => onChange(withPanelPressed(value, panel))}
              className={cx(
                'flex h-9 items-center gap-2 rounded-md border px-2.5 hover:bg-surface-2',
                isShown ? 'bg-card' : HIDDEN,
              )}
            >
              {isShown ? (
                <Eye aria-hidden className="size-4" />
              ) : (
                <EyeOff aria-hidden className="size-4 text-warning" />
              )}
              <bdi>{translateLabel(panel.name, lang)}</bdi>
              {kind && <Badge>{pick(kind.en, kind.ar)}</Badge>}
            </button>
          );
        })}
      </div>
    </section>
  );
}
