import { ArrowLeftRight, Check, ChevronDown, Clock, Hand } from 'lucide-react';
import type { ReactElement } from 'react';
import { Button } from '../../core/controls/Button';
import { Menu } from '../../core/controls/Menu';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { HALF_OPTIONS } from '../../model/stats/halfMarkers';
import { translateLabel } from '../../model/uiLabels';

interface HalfMenuProps {
  currentHalf: string | undefined;
  /** No half has been started in the video that plays: the last one may be over. */
  isHalfInDoubt?: boolean;
  onSetHalf: (half: string) => void;
}

function HalfMenu({
  currentHalf,
  isHalfInDoubt,
  onSetHalf,
  trigger,
}: HalfMenuProps & { trigger: ReactElement }) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <Menu
      heading={pick('Choose the half', 'حدد الشوط')}
      // Back on the button, the next Space would open the menu again instead of starting the video.
      onCloseAutoFocus={(event) => event.preventDefault()}
      trigger={trigger}
      items={HALF_OPTIONS.map((half) => ({
        label: translateLabel(half, lang),
        checked: half === currentHalf && !isHalfInDoubt,
        onSelect: () => onSetHalf(half),
      }))}
    />
  );
}

const BECKONING_RING =
  'after:pointer-events-none after:absolute after:-inset-1 after:animate-beckon after:rounded-lg after:border-3 after:border-primary';

interface MatchBarProps extends HalfMenuProps {
  /** Boards without players note no substitutions and stoppages, and take tags without a half. */
  startOnly?: boolean;
  /** A press has just been refused for want of a half. */
  isHalfMissed?: boolean;
  onOpenSubstitution?: () => void;
  onOpenStoppage?: () => void;
}

/** The period being tagged, above the buttons of a board. */
export function MatchBar({
  currentHalf,
  isHalfInDoubt,
  onSetHalf,
  startOnly,
  isHalfMissed,
  onOpenSubstitution,
  onOpenStoppage,
}: MatchBarProps) {
  const { lang } = useLang();
  const pick = usePick();
  const menu = { currentHalf, isHalfInDoubt, onSetHalf };
  const notes = [
    { icon: <ArrowLeftRight />, label: pick('Substitution', 'تبديل'), open: onOpenSubstitution },
    { icon: <Hand />, label: pick('Stoppage', 'توقف'), open: onOpenStoppage },
  ];
  return (
    <section
      aria-label={pick('Match', 'المباراة')}
      className="@container flex min-h-7 short:min-h-6.5 shrink-0 items-center gap-1 text-xs"
    >
      <HalfMenu
        {...menu}
        trigger={
          <Button
            size="sm"
            variant={currentHalf && !isHalfInDoubt ? 'secondary' : 'primary'}
            icon={<Clock />}
            className={cx('@max-[22.5rem]:px-2 short:h-6.5', !currentHalf && !startOnly && BECKONING_RING)}
          >
            {/* The notices name this button, in Arabic too. */}
            <span lang="en">Start</span>
            <ChevronDown className="opacity-70" aria-hidden />
          </Button>
        }
      />
      {currentHalf && isHalfInDoubt ? (
        <HalfMenu
          {...menu}
          trigger={
            <Button
              size="sm"
              variant="ghost"
              title={pick('Which half is this video?', 'أي شوط في هذا الفيديو؟')}
              className="min-w-0 px-2 text-warning short:h-6.5"
            >
              {translateLabel(currentHalf, lang)}
              {pick('?', '؟')}
            </Button>
          }
        />
      ) : (
        <p
          className={cx(
            'mx-1 flex min-w-0 items-center gap-1 rounded-md font-medium leading-3.5',
            !currentHalf && (startOnly ? 'text-muted-foreground' : 'text-warning'),
            isHalfMissed && 'bg-warning px-2 py-1.5 font-semibold text-background!',
          )}
        >
          {currentHalf ? (
            <>
              <Check className="size-3.5 shrink-0 text-success" aria-hidden />
              {translateLabel(currentHalf, lang)}
            </>
          ) : (
            pick('Choose the half to start tagging', 'اختر الشوط لبدء التاج')
          )}
        </p>
      )}
      {!startOnly && (
        <div className="ms-auto flex gap-1">
          {notes.map(({ icon, label, open }) => (
            <Button
              key={label}
              size="sm"
              variant={currentHalf ? 'secondary' : 'ghost'}
              icon={icon}
              title={label}
              aria-label={label}
              disabled={!currentHalf}
              onClick={open}
              className={cx(
                'short:h-6.5',
                currentHalf ? '@max-[22.5rem]:px-2 @max-[22.5rem]:[&_svg]:hidden' : 'px-1.75',
              )}
            >
              {currentHalf && label}
            </Button>
          ))}
        </div>
      )}
    </section>
  );
}
