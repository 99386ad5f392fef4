/*
 * Draws the board's own icons as inline SVG on a shared 24 by 24 canvas. They set no size, so the
 * button around them decides it.
 */
import type { ReactNode } from 'react';
import type { ArrowKind } from '../editor/editor';

/**
 * Lines take currentColor, so an icon follows its button's text colour when hovered or chosen. It
 * is hidden from screen readers; the button carries the name.
 */
const Icon = ({ children }: { children: ReactNode }) => (
  <svg
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth={2}
    strokeLinecap="round"
    strokeLinejoin="round"
    aria-hidden="true"
  >
    {children}
  </svg>
);

/**
 * The Record type makes the compiler demand a drawing for each kind. In dotted, dashes of 0.1 with
 * round caps become dots, and the head is a separate path so that it stays solid.
 */
const ARROWS: Record<ArrowKind, ReactNode> = {
  ground: <path d="M3 18 19 7M12.5 6.3 19.6 6.6 17.2 13.3" />,
  high: (
    <>
      <path d="M3 17C6 4 16 3 20 15M14.8 12.7 20.3 15.7 22.5 9.8" />
      <path opacity={0.45} strokeDasharray="2 3" d="M3 20.5h17" />
    </>
  ),
  curve: <path d="M4 6c1 9 7 12.5 15.5 11.5M14.5 12.5l5.3 5-5.8 4" />,
  dotted: (
    <>
      <path strokeDasharray="0.1 4.2" strokeWidth={2.8} d="M3.5 18 15 10" />
      <path d="M12.5 6.3 19.6 6.6 17.2 13.3" />
    </>
  ),
};

export const ArrowKindIcon = ({ kind }: { kind: ArrowKind }) => <Icon>{ARROWS[kind]}</Icon>;

export const LineIcon = () => (
  <Icon>
    <path d="M4 19 20 5" />
  </Icon>
);

/**
 * The rectangle sets its own fill over the shared none, faint enough for the outline to stand out.
 */
export const ZoneIcon = () => (
  <Icon>
    <rect x={3} y={5} width={18} height={14} rx={1} fill="currentColor" fillOpacity={0.35} />
  </Icon>
);

export const LinkIcon = () => (
  <Icon>
    <circle cx={5} cy={18} r={2.8} />
    <circle cx={19} cy={6} r={2.8} />
    <path strokeDasharray="3 2.6" d="m7.3 16 9.4-8" />
  </Icon>
);

export const VisionIcon = () => (
  <Icon>
    <circle cx={5} cy={12} r={2.2} />
    <path d="M7 11 19.5 4.5c2.3 4.5 2.3 10.5 0 15L7 13" />
  </Icon>
);
