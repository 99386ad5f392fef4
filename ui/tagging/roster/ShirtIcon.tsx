/*
 * Draws a player as a shirt-shaped button that is centred on a given point. The button holds the
 * state: it picks one ring, sets the pressed flag, adds the small corner badges and hands clicks
 * to `pressHandlers`. Inside it, an SVG shirt in shades of a single colour fills the whole box,
 * and the number, with the last name if asked for, lies on top. Two plain text helpers give a
 * player's long and short label without any drawing.
 */
import { useId } from 'react';
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { pressHandlers } from '../../core/page/pressHandlers';
import { lastNameOf } from '../../model/lastName';
import { shirtNumberOf } from '../../model/playerLabel';
import { shadeColor } from '../buttons/buttonStyle';

/**
 * The four paths share one coordinate system, the `viewBox` in `Shirt`, so a change to the outline
 * has to be carried over to the side, cuffs and seams.
 */
const BODY = 'M22 11 30 7l6 8 6-8 8 4 17 12-7 14-8-4v43q-16 5-32 0V33l-8 4-7-14Z';
const SIDE_FACE = 'M52 33v43q-16 5-32 0v-4q13 4 27 0.5V30Z';
const CUFFS = 'M5 23l7 14 3.2-1.6-6.8-14.2ZM67 23l-7 14-3.2-1.6 6.8-14.2Z';
const SEAMS = 'M20 33 23 18M52 33 49 18M30 7q6 12 12 0';

/**
 * Later shapes cover earlier ones, so the white outline repeats `BODY` at the end to stay visible
 * above side, cuffs and seams. Without `preserveAspectRatio="none"` the shirt would keep its own
 * proportions instead of filling the button.
 */
function Shirt({ color }: { color: string }) {
  // Gradient ids are looked up in the whole document. Without a prefix for each shirt, `url(#…)`
  // could pick up the gradient of another shirt in another colour.
  const id = useId();
  const dark = shadeColor(color, -0.42);
  const darkest = shadeColor(color, -0.58);
  return (
    <svg viewBox="3 4 66 76" preserveAspectRatio="none" className="size-full" aria-hidden>
      <defs>
        <linearGradient id={`${id}body`} x2="1" y2="1">
          <stop stopColor={shadeColor(color, 0.28)} />
          <stop offset="0.42" stopColor={color} />
          <stop offset="1" stopColor={dark} />
        </linearGradient>
        <linearGradient id={`${id}side`} x2="0" y2="1">
          <stop stopColor={darkest} />
          <stop offset="1" stopColor={dark} />
        </linearGradient>
        <linearGradient id={`${id}gloss`} x2="0" y2="1">
          <stop stopColor="#fff" stopOpacity="0.38" />
          <stop offset="1" stopColor="#fff" stopOpacity="0" />
        </linearGradient>
      </defs>
      <path d={BODY} fill={`url(#${id}body)`} />
      <path d={SIDE_FACE} fill={`url(#${id}side)`} opacity="0.75" />
      <path d={CUFFS} fill={darkest} />
      <path d="M24 20q4-4 7-4l-1 42q-4 2-6 0Z" fill={`url(#${id}gloss)`} />
      <path d={SEAMS} fill="none" stroke="#000" strokeOpacity="0.25" />
      <path d={BODY} fill="none" stroke="#fff" strokeOpacity="0.8" strokeWidth="2.4" strokeLinejoin="round" />
    </svg>
  );
}

/**
 * A suggestion gets only a thin ring and no `z-20`, so it stays on the button's own `z-10` level.
 */
const RINGS = {
  selected: 'z-20 bg-[#AEE51A]/25 ring-2 ring-[#AEE51A]',
  receiver: 'z-20 bg-orange-500/30 ring-2 ring-orange-500',
  suggested: 'ring-1 ring-[#AEE51A]/60',
};

/** Narrower shirts have no room for larger numbers. */
const LARGE_NUMBER_PX = 34;

interface ShirtIconProps {
  player: Pick<Player, 'number' | 'name'>;
  /** The number alone does not tell who it is. */
  isNamed: boolean;
  color: string;
  selected: boolean;
  isReceiver: boolean;
  /** Probably the next to act. */
  suggested: boolean;
  /** Why this one is suggested. */
  hint?: string;
  onClick: () => void;
  /** Where its centre is from the lower left corner of the pitch, and its size, in pixels. */
  place: { x: number; y: number; width: number; height: number };
}

/**
 * A missing number and 0 both count as no number, which leaves the name alone rather than "#0 …".
 */
export const shirtLabel = ({ number, name }: Pick<Player, 'number' | 'name'>) =>
  number ? `#${number} ${name}` : name;

/** Where the name has no room. */
export const shirtMark = ({ number, name }: Pick<Player, 'number' | 'name'>) =>
  number ? `#${number}` : lastNameOf(name);

/**
 * `left` and `bottom` put the lower left corner at the point, and the two half translations then
 * move the centre there. If a player is both selected and receiver, the selected ring wins, yet
 * both badges show since they sit in different corners.
 */
export function ShirtIcon({
  player,
  isNamed,
  color,
  selected,
  isReceiver,
  suggested,
  hint,
  onClick,
  place: { x, y, width, height },
}: ShirtIconProps) {
  const badge = 'absolute rounded-[3px] px-[3px] font-bold text-[9px] leading-[11px] text-black';
  const label = shirtLabel(player);
  return (
    <button
      type="button"
      title={hint ? `${label} · ${hint}` : label}
      aria-label={label}
      aria-pressed={selected || isReceiver}
      {...pressHandlers(onClick)}
      className={cx(
        '-translate-x-1/2 absolute z-10 flex translate-y-1/2 touch-manipulation select-none items-center justify-center rounded-md hover:brightness-115 active:brightness-90',
        width > LARGE_NUMBER_PX ? 'text-[15px]' : 'text-xs',
        selected ? RINGS.selected : isReceiver ? RINGS.receiver : suggested && RINGS.suggested,
      )}
      style={{ left: x, bottom: y, width, height }}
    >
      <Shirt color={color} />
      <span className="absolute flex max-w-[max(100%,2.25rem)] flex-col items-center font-bold text-white tabular-nums leading-none [text-shadow:0_1px_2px_#000,0_0_2px_#000]">
        {shirtNumberOf(player, isNamed ? '' : '·')}
        {isNamed && (
          <bdi className="max-w-full overflow-clip whitespace-nowrap py-px text-[10px]">
            {lastNameOf(player.name)}
          </bdi>
        )}
      </span>
      {selected && <span className={cx(badge, 'bottom-0 bg-[#AEE51A]')}>OK</span>}
      {isReceiver && <span className={cx(badge, '-right-1 -top-1 bg-orange-500')}>B</span>}
    </button>
  );
}
