/*
 * Draws the line icon of a tool by looking up its shapes in a fixed table and placing them in one
 * common SVG frame. The shapes carry geometry and at most an opacity; colour, line width and
 * rounded ends come from the frame, so the icons look alike.
 */
import type { ReactNode } from 'react';
import type { ToolbarKind } from '../../drawing/kinds';

interface ToolIconProps {
  tool: ToolbarKind | 'select';
  className?: string;
  /**
   * Measured in viewBox units, so it scales with the icon: 1.65 on an icon shown 20 px wide gives
   * a line of 1.65 × 20 / 24 = 1.375 px.
   */
  strokeWidth?: number;
}

/**
 * Coordinates belong to the 24 by 24 viewBox below. The Record type demands an entry for each
 * tool, so a new toolbar kind without a picture fails type checking. The nodes are built once when
 * the module loads and shared by the icons, so they must stay free of per-button state.
 */
const DRAWINGS: Readonly<Record<ToolIconProps['tool'], ReactNode>> = {
  spotlight: (
    <>
      <path d="M10 3h4l4 13.5M10 3 6 16.5M8.6 9.5h6.8" />
      <ellipse cx="12" cy="17.5" rx="8" ry="3.5" />
      <ellipse cx="12" cy="17.5" rx="3.6" ry="1.4" />
    </>
  ),
  'highlight-player': (
    <>
      <circle cx="12" cy="4.5" r="2" />
      <path d="M12 6.5v6M8.6 9.3 12 8l3.4 1.3M12 12.5l-2 5M12 12.5l2 5" />
      <path d="M8.2 15.2C5.7 15.8 4 16.8 4 18c0 1.9 3.6 3.3 8 3.3s8-1.4 8-3.3c0-1.2-1.7-2.2-4.2-2.8" />
    </>
  ),
  'move-player': (
    <>
      <circle cx="6.5" cy="5" r="2" />
      <path d="M6.5 7v6.5M3 10.2l3.5-1.4 3.5 1.4M6.5 13.5 4.4 20M6.5 13.5 8.6 20M13 12h8M18 9l3 3-3 3" />
    </>
  ),
  'connect-nodes': (
    <>
      <circle cx="12" cy="5" r="2.6" />
      <circle cx="5" cy="18" r="2.6" />
      <circle cx="19" cy="18" r="2.6" />
      <path d="m10.7 7.3-4.4 8.4M13.3 7.3l4.4 8.4M7.6 18h8.8" />
    </>
  ),
  'formation-area': (
    <>
      <path d="M7.5 4.5h9L21 12l-4.5 7.5h-9L3 12z" />
      <path opacity=".5" d="M8.5 7v10M12 6v12M15.5 7v10" />
    </>
  ),
  area: <path d="M8 4h8l3.5 9h-15zM3 17h18v4H3zM7 17v1.8M11 17v1.8M15 17v1.8" />,
  arrow: <path d="M3.5 12h16M14 6.5 19.5 12 14 17.5" />,
  magnifier: (
    <>
      <circle cx="10.5" cy="10.5" r="7" />
      <path d="m15.6 15.6 5.4 5.4" />
      <path opacity=".6" d="M10.5 7.7v5.6M7.7 10.5h5.6" />
    </>
  ),
  'vision-cone': (
    <>
      <path d="M2.5 15S6 9 12 9s9.5 6 9.5 6-3.5 6-9.5 6-9.5-6-9.5-6z" />
      <circle cx="12" cy="15" r="2.4" />
      <path opacity=".55" d="M8.5 6 7 2.8M15.5 6 17 2.8" />
    </>
  ),
  text: <path d="M5 6.5V4.5h14v2M12 4.5V17M9 17h6M5 21h14" />,
  pen: (
    <path d="M15.5 3.5a2 2 0 0 1 2.8 2.8L9 15.6l-3.7 1 1-3.7zM3 20.5c2-1.8 3.6-1.8 5.4-.4s3.6 1.4 5.4 0 3.5-1.4 5.2 0" />
  ),
  circle: (
    <>
      <ellipse cx="12" cy="14.5" rx="9" ry="5" />
      <ellipse cx="12" cy="14.5" rx="4.8" ry="2.4" />
      <path d="M12 3.5v3.5" />
    </>
  ),
  rect: (
    <>
      <rect x="3.5" y="4.5" width="17" height="15" rx="2" />
      <path opacity=".4" d="M3.5 12h17M9.2 4.5v15M14.8 4.5v15" />
    </>
  ),
  select: (
    <path d="M13.97 15.76a3 3 0 0 1 1.8-1.8l5.71-2.08a1 1 0 0 0-.1-1.8l-17-7a1 1 0 0 0-1.3 1.3l7 17a1 1 0 0 0 1.86-.04z" />
  ),
};

/** The pictogram of a tool. */
export function ToolIcon({ tool, className, strokeWidth = 1.65 }: ToolIconProps) {
  // The stroke takes the text colour of the surrounding button, which is how hover and active
  // states reach the picture. Being aria-hidden, it gives no name to screen readers; the button
  // has to carry one.
  return (
    <svg
      aria-hidden
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      className={className}
    >
      {DRAWINGS[tool]}
    </svg>
  );
}
