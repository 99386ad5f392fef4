import { ArrowDown, ArrowLeft, ArrowLeftRight, Check, ChevronDown, Clock, Hand } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { Menu } from '../../core/controls/Menu';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { HALF_OPTIONS } from '../../model/stats/halves';
import { translateLabel } from '../../model/uiLabels';

interface HalfStartMenuProps {
  currentHalf: string | undefined;
  onSetHalf: (half: string) => void;
  className?: string;
}

const BECKONING_RING =
  'after:pointer-events-none after:absolute after:-inset-1 after:animate-beckon after:rounded-lg after:border-3 after:border-primary';

export function HalfStartMenu({ currentHalf, onSetHalf, className }: HalfStartMenuProps) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <Menu
      heading={pick('Choose the half', 'حدد الشوط')}
      // Back on the button, the next Space would open the menu again instead of starting the video.
      onCloseAutoFocus={(event) => event.preventDefault()}
      trigger={
        <Button
          size="sm"
          variant={currentHalf ? 'outline' : 'primary'}
          icon={<Clock />}
          className={cx(!currentHalf && BECKONING_RING, className)}
        >
          {/* The notices name this button, in Arabic too. */}
          <span lang="en" className={cx(currentHalf && 'short:hidden')}>
            Start
          </span>
          {currentHalf && <span className="hidden short:inline">{translateLabel(currentHalf, lang)}</span>}
          <ChevronDown className="opacity-70" aria-hidden />
        </Button>
      }
      items={HALF_OPTIONS.map((half) => ({
        label: translateLabel(half, lang),
        checked: half === currentHalf,
        onSelect: () => onSetHalf(half),
      }))}
    />
  );
}

/** Stands beside the button that it speaks of, and points there. */
function ChooseHalf({ arrow }: { arrow: ReactNode }) {
  const pick = usePick();
  return (
    <p className="flex min-w-0 items-center gap-1.5 text-warning text-xs leading-tight [&_svg]:size-3.5 [&_svg]:shrink-0">
      {arrow}
      <span>{pick('Choose the half to start tagging', 'اختر الشوط لبدء التاج')}</span>
    </p>
  );
}

/** Where height is short, the button says it instead. */
function CurrentHalf({ half }: { half: string }) {
  const { lang } = useLang();
  return (
    <p className="ms-auto flex short:hidden items-center gap-1 font-medium text-xs">
      <Check className="size-3.5 text-success" aria-hidden />
      {translateLabel(half, lang)}
    </p>
  );
}

interface MatchBarProps extends HalfStartMenuProps {
  /** Boards without players note no substitutions and stoppages. */
  startOnly?: boolean;
  onOpenSubstitution?: () => void;
  onOpenStoppage?: () => void;
}

/** The period being tagged, above the buttons of a board. */
export function MatchBar({
  currentHalf,
  onSetHalf,
  startOnly,
  onOpenSubstitution,
  onOpenStoppage,
}: MatchBarProps) {
  const pick = usePick();
  if (startOnly) {
    return (
      <div className="flex items-center gap-2">
        <HalfStartMenu currentHalf={currentHalf} onSetHalf={onSetHalf} />
        {currentHalf ? (
          <CurrentHalf half={currentHalf} />
        ) : (
          <ChooseHalf arrow={<ArrowLeft className="rtl:-scale-x-100" aria-hidden />} />
        )}
      </div>
    );
  }
  return (
    <section className="@container space-y-1.5 rounded-md border bg-surface-1 p-2 short:border-0 short:bg-transparent short:p-0">
      <header className={cx('flex items-center gap-2', currentHalf && 'short:hidden')}>
        <h3 className={cx('font-semibold text-muted-foreground text-xs', !currentHalf && 'order-1 ms-auto')}>
          {pick('Match', 'المباراة')}
        </h3>
        {currentHalf ? <CurrentHalf half={currentHalf} /> : <ChooseHalf arrow={<ArrowDown aria-hidden />} />}
      </header>
      <div className="grid grid-cols-3 gap-1.5 *:@max-[23rem]:gap-1 *:@max-[23rem]:px-1 *:@max-[20rem]:[&>svg:first-child]:hidden">
        <HalfStartMenu currentHalf={currentHalf} onSetHalf={onSetHalf} className="w-full" />
        <Button size="sm" icon={<ArrowLeftRight />} disabled={!currentHalf} onClick={onOpenSubstitution}>
          <span className="truncate">{pick('Substitution', 'تبديل')}</span>
        </Button>
        <Button size="sm" icon={<Hand />} disabled={!currentHalf} onClick={onOpenStoppage}>
          <span className="truncate">{pick('Stoppage', 'توقف')}</span>
        </Button>
      </div>
    </section>
  );
}
