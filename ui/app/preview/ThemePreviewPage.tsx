/*
 * Shows sample screens in a palette and mode that are read from the query string. The address is
 * the single source for both: a click in `PreviewHeader` calls `choose`, which rewrites the query,
 * and the new render derives palette and mode from it. An effect then puts them on the document's
 * root, outside React's tree, so they must be taken off again when the page goes. Only the current
 * screen and the last copied address are component state.
 */
import {
  ChartNoAxesColumn,
  Check,
  Copy,
  FolderKanban,
  House,
  type LucideIcon,
  Moon,
  PenTool,
  Radio,
  Settings,
  Sun,
  Tag,
  UsersRound,
} from 'lucide-react';
import { type ComponentType, useEffect, useLayoutEffect, useState } from 'react';
import { Link, useSearchParams } from 'react-router-dom';
import { Button } from '../../core/controls/Button';
import { BRAND, BrandLogo } from '../../core/controls/brand';
import { cx } from '../../core/cx';
import { type Theme, useTheme } from '../../core/settings/theme';
import { useLang, usePick } from '../../core/texts/lang';
import { MockCoachBoard } from './MockCoachBoard';
import { MockDashboard } from './MockDashboard';
import { MockHome } from './MockHome';
import type { Pick } from './MockParts';
import { MockTagging } from './MockTagging';
import { previewAddress } from './previewAddress';
import { SOFT_PALETTES, type SoftPalette } from './softPalettes';
import { applyThemePreview, clearThemePreview } from './themePreview';

/**
 * One button of the side bar and, where there is one, the screen it opens.
 */
interface NavigationEntry {
  icon: LucideIcon;
  label: readonly [en: string, ar: string];
  /** Entries without a view do nothing. */
  View?: ComponentType<{ pick: Pick }>;
}

/**
 * Kept apart because it is also the first screen shown. The current entry is found by identity, so
 * the list must hold this very object and not a copy.
 */
const HOME: NavigationEntry = { icon: House, label: ['Home', 'الرئيسية'], View: MockHome };
const NAVIGATION: readonly NavigationEntry[] = [
  HOME,
  { icon: Tag, label: ['Tagging', 'التاج'], View: MockTagging },
  { icon: ChartNoAxesColumn, label: ['Dashboard', 'لوحة التحليل'], View: MockDashboard },
  { icon: FolderKanban, label: ['Projects', 'المشاريع'] },
  { icon: PenTool, label: ['Coach Board', 'لوحة المدرب'], View: MockCoachBoard },
  { icon: UsersRound, label: ['Teams', 'الفرق'] },
  { icon: Radio, label: ['Live Tag', 'تاج مباشر'] },
  { icon: Settings, label: ['Settings', 'الإعدادات'] },
];

/** Ten palettes to try, on screens that only look like the real ones. Palette and mode stand in the address. */
export default function ThemePreviewPage() {
  const { dir } = useLang();
  const pick = usePick();
  const { theme } = useTheme();
  const [params, setParams] = useSearchParams();
  // A missing or unknown `p` gives the first palette. The result is an object from a constant
  // list, the same one on each render, so the effect below does not run again without a change.
  const palette = SOFT_PALETTES.find(({ id }) => id === params.get('p')) ?? SOFT_PALETTES[0]!;
  // Only the exact word `light` gives light; a missing or misspelt `m` gives dark.
  const mode: Theme = params.get('m') === 'light' ? 'light' : 'dark';
  const [current, setCurrent] = useState(HOME);

  // After the effects of the theme's provider, which sets the root's class too.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a theme that arrives from the account must not show here
  useEffect(() => {
    // `theme` is not used in here, yet a change of it must run both calls again, because the
    // provider then sets the root's class and would paint over the preview.
    clearThemePreview();
    applyThemePreview(palette, mode);
  }, [palette, mode, theme]);
  // With no dependencies, this cleanup belongs to the page's departure and not to a change of
  // palette. Cleanups of layout effects run before the browser paints, so the next screen does not
  // flash up in the preview's colours.
  useLayoutEffect(() => clearThemePreview, []);

  // Takes the part that changes and fills in the other from what is shown now. From `?p=unknown`,
  // choosing light therefore writes `p=softsage&m=light`: the address ends up naming what is on
  // the screen. Other parameters are kept, except `d`.
  function choose(next: { p?: string; m?: Theme }) {
    // A copy, so that the router's current parameters are not changed in place.
    const changed = new URLSearchParams(params);
    changed.set('p', next.p ?? palette.id);
    changed.set('m', next.m ?? mode);
    changed.delete('d');
    // Replacing the history entry keeps a tour through many palettes from filling the history;
    // Back still leads to where the visitor came from.
    setParams(changed, { replace: true });
  }

  // The click handler lets only entries with a view become current, so the fallback mostly serves
  // the type, where `View` is optional. The capital letter makes JSX treat it as a component.
  const View = current.View ?? MockHome;
  // The row is fixed to `ltr`, which keeps the side bar on the left in both languages. Navigation
  // and main area then set the language's direction again for their own content.
  return (
    <div data-design="soft" className="flex h-full flex-col bg-background">
      <PreviewHeader palette={palette} mode={mode} onChoose={choose} />
      <div dir="ltr" className="flex min-h-0 flex-1">
        <nav
          dir={dir}
          className="flex shrink-0 flex-col gap-0.5 overflow-y-auto border-r bg-sidebar p-2 lg:w-52"
        >
          <div className="mb-3 flex items-center gap-2 px-1 py-1">
            <BrandLogo />
            <b className="max-lg:hidden">{BRAND.name}</b>
          </div>
          {NAVIGATION.map((entry) => (
            <PreviewNavigationButton
              key={entry.label[0]}
              entry={entry}
              isCurrent={entry === current}
              onClick={() => entry.View && setCurrent(entry)}
            />
          ))}
        </nav>
        <main dir={dir} className="min-w-0 flex-1 overflow-y-auto">
          <div className="mx-auto flex max-w-5xl flex-col gap-4 p-5">
            <View pick={pick} />
          </div>
        </main>
      </div>
    </div>
  );
}

/**
 * The button does not know whether its entry has a view; the page's `onClick` decides that.
 */
interface PreviewNavigationButtonProps {
  entry: NavigationEntry;
  isCurrent: boolean;
  onClick: () => void;
}

function PreviewNavigationButton({ entry, isCurrent, onClick }: PreviewNavigationButtonProps) {
  const pick = usePick();
  const { icon: Icon, label } = entry;
  // Also used as the tooltip, since on narrower windows the label is left to screen readers and
  // only the icon is visible.
  const text = pick(label[0], label[1]);
  return (
    <button
      type="button"
      title={text}
      aria-current={isCurrent ? 'page' : undefined}
      onClick={onClick}
      className={cx(
        'relative flex h-9 items-center gap-2.5 rounded-md px-2.5 font-medium text-muted-foreground hover:text-foreground [&_svg]:size-4.5',
        isCurrent &&
          'bg-sidebar-accent text-foreground before:absolute before:inset-y-2 before:start-0 before:w-0.75 before:rounded-full before:bg-primary',
      )}
    >
      <Icon aria-hidden />
      <span className="truncate max-lg:sr-only">{text}</span>
    </button>
  );
}

/** The row of palettes scrolls where it does not fit. */
const showWhole = (chip: HTMLElement | null) => chip?.scrollIntoView({ block: 'nearest', inline: 'nearest' });

interface PreviewHeaderProps {
  palette: SoftPalette;
  mode: Theme;
  /**
   * Only the part that changes is passed; the receiver keeps the other.
   */
  onChoose: (next: { p?: string; m?: Theme }) => void;
}

/**
 * Only the chosen palette's chip gets `showWhole` as its ref. React calls it when a chip becomes
 * the chosen one, which scrolls it into view, and with null when it stops being so. The function
 * lives outside the component because a new one on each render would be called, and would scroll,
 * each time.
 */
function PreviewHeader({ palette, mode, onChoose }: PreviewHeaderProps) {
  const { lang } = useLang();
  const pick = usePick();
  // Holds the copied address and not a flag. The tick shows while it equals the present address,
  // so choosing another palette brings the copy icon back without a timer.
  const [copied, setCopied] = useState('');
  // In the browser this is the page's own address, extra parameters included. In the desktop shell
  // with an `https:` web origin it is built anew from palette and mode alone.
  const address = previewAddress(palette.id, mode);

  // A refused clipboard is swallowed and the icon simply stays as it was. The address is the one
  // from the moment of the click: if the palette changes before the write ends, no tick appears
  // for the new one.
  const copyLink = () =>
    navigator.clipboard.writeText(address).then(
      () => setCopied(address),
      () => {},
    );

  // `as const` keeps the values as the literals `dark` and `light`, which `onChoose` demands; as
  // plain strings they would not fit `Theme`.
  const modes = [
    { value: 'dark', label: pick('Dark', 'داكن'), icon: <Moon aria-hidden /> },
    { value: 'light', label: pick('Light', 'فاتح'), icon: <Sun aria-hidden /> },
  ] as const;
  // Shared by the mode buttons and the palette chips, so both mark their choice alike.
  const active = (isActive: boolean) =>
    isActive ? 'bg-primary text-primary-foreground' : 'text-muted-foreground hover:text-foreground';
  // Each chip's swatch takes the colour of the mode now shown: Soft Dusk has #C48A72 in dark and
  // #96604C in light. `modesOf` is what is left of a palette without id and name, so it can be
  // indexed by mode.
  return (
    <header className="flex shrink-0 flex-col gap-2.5 border-b bg-card px-4 py-3">
      <div className="flex items-center gap-2">
        <div className="me-auto min-w-0">
          <h1 className="truncate font-semibold text-lg">
            {pick('Soft color preview · Brellik System', 'معاينة ألوان ناعمة · Brellik System')}
          </h1>
          <p className="truncate text-muted-foreground">{palette.blurb[lang]}</p>
        </div>
        <div className="flex shrink-0 rounded-md border bg-surface-0 p-0.5">
          {modes.map(({ value, label, icon }) => (
            <button
              key={value}
              type="button"
              aria-pressed={value === mode}
              onClick={() => onChoose({ m: value })}
              className={cx(
                'flex h-6.5 items-center gap-1.5 rounded-sm px-2.5 font-medium [&_svg]:size-3.5',
                active(value === mode),
              )}
            >
              {icon}
              {label}
            </button>
          ))}
        </div>
        <Button icon={copied === address ? <Check /> : <Copy />} onClick={() => void copyLink()}>
          {pick('Copy link', 'نسخ الرابط')}
        </Button>
        <Link
          to="/"
          className="flex h-8 items-center whitespace-nowrap rounded-md px-3 font-medium text-muted-foreground hover:text-foreground"
        >
          {pick('Exit preview', 'خروج المعاينة')}
        </Link>
      </div>
      <div className="flex items-center gap-3">
        <span className="shrink-0 text-muted-foreground text-xs">{pick('Soft color', 'لون ناعم')}</span>
        <div className="scrollbar-slim flex min-w-0 flex-1 gap-1.5 overflow-x-auto py-0.5">
          {SOFT_PALETTES.map(({ id, name, ...modesOf }) => (
            <button
              key={id}
              ref={id === palette.id ? showWhole : undefined}
              type="button"
              aria-pressed={id === palette.id}
              onClick={() => onChoose({ p: id })}
              className={cx(
                'flex h-7 shrink-0 items-center gap-1.5 rounded-md border px-2.5 font-medium text-xs',
                active(id === palette.id),
              )}
            >
              <i
                className="size-3 rounded-full border border-white/50"
                style={{ background: modesOf[mode].hex.primary }}
              />
              {name[lang]}
            </button>
          ))}
        </div>
        <span dir="ltr" className="flex shrink-0 items-center gap-2 font-mono text-xs max-xl:hidden">
          <i className="size-4 rounded-sm" style={{ background: palette[mode].hex.primary }} />
          {palette[mode].hex.primary}
        </span>
      </div>
    </header>
  );
}
