import { type MouseEvent, useId } from 'react';
import { cx } from '../../core/cx';
import type { Player } from '../../core/data/records';
import { shadeColor } from '../buttons/buttonStyle';
import { pressHandlers } from '../buttons/pressHandlers';

const BODY = 'M22 11 30 7l6 8 6-8 8 4 17 12-7 14-8-4v43q-16 5-32 0V33l-8 4-7-14Z';
const SIDE_FACE = 'M52 33v43q-16 5-32 0v-4q13 4 27 0.5V30Z';
const CUFFS = 'M5 23l7 14 3.2-1.6-6.8-14.2ZM67 23l-7 14-3.2-1.6 6.8-14.2Z';
const SEAMS = 'M20 33 23 18M52 33 49 18M30 7q6 12 12 0';

function Shirt({ color }: { color: string }) {
  const id = useId();
  const dark = shadeColor(color, -0.42);
  const darkest = shadeColor(color, -0.58);
  return (
    <svg viewBox="0 0 72 88" className="size-full overflow-visible drop-shadow-md" aria-hidden>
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
      <ellipse cx="36" cy="83" rx="20" ry="3" fill="#000" opacity="0.35" />
      <path d={BODY} fill={`url(#${id}body)`} />
      <path d={SIDE_FACE} fill={`url(#${id}side)`} opacity="0.75" />
      <path d={CUFFS} fill={darkest} />
      <path d="M24 20q4-4 7-4l-1 42q-4 2-6 0Z" fill={`url(#${id}gloss)`} />
      <path d={SEAMS} fill="none" stroke="#000" strokeOpacity="0.25" />
      <path
        d={BODY}
        fill="none"
        stroke="#fff"
        strokeOpacity="0.55"
        strokeWidth="1.2"
        strokeLinejoin="round"
      />
    </svg>
  );
}

const RINGS = {
  selected: 'z-10 scale-110 ring-2 ring-[#AEE51A] ring-offset-2 ring-offset-black/40',
  receiver: 'z-10 scale-110 ring-2 ring-orange-500 ring-offset-2 ring-offset-black/40',
  suggested: 'ring-1 ring-[#AEE51A]/60',
};

// On a pitch that is short of room the shirts shrink with its length: a handball court is narrower, but has fewer
// players side by side.
const SIZES = {
  sm: 'aspect-[40/48] w-[min(40px,13.5cqh)] text-xs',
  md: 'aspect-[52/62] w-[min(52px,12.5cqh)] text-[15px]',
};

interface ShirtIconProps {
  player: Pick<Player, 'number' | 'name'>;
  color: string;
  selected: boolean;
  isReceiver: boolean;
  /** Probably the next to act. */
  suggested: boolean;
  onClick: (event: MouseEvent) => void;
  size?: keyof typeof SIZES;
}

export function ShirtIcon({
  player: { number, name },
  color,
  selected,
  isReceiver,
  suggested,
  onClick,
  size = 'md',
}: ShirtIconProps) {
  const badge = 'absolute rounded-sm px-1 font-black text-[8px] leading-3';
  return (
    <button
      type="button"
      title={`#${number} ${name}`}
      aria-label={`#${number} ${name}`}
      aria-pressed={selected || isReceiver}
      {...pressHandlers(onClick)}
      className={cx(
        'relative flex shrink-0 touch-manipulation items-center justify-center rounded-lg hover:brightness-115 active:brightness-90',
        SIZES[size],
        selected ? RINGS.selected : isReceiver ? RINGS.receiver : suggested && RINGS.suggested,
      )}
    >
      <Shirt color={color} />
      <span className="absolute font-black text-white tabular-nums [text-shadow:0_1px_2px_#000,0_0_3px_#000]">
        {number}
      </span>
      {selected && <span className={cx(badge, '-bottom-1 bg-[#AEE51A] text-black')}>OK</span>}
      {isReceiver && <span className={cx(badge, '-end-1 -top-1 bg-orange-500 text-black')}>B</span>}
    </button>
  );
}
