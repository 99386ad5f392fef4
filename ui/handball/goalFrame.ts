import type { CSSProperties } from 'react';

/** The frame of the goal, as it stands in the hall. */
export const GOAL_FRAME: CSSProperties = {
  border: '7px solid transparent',
  borderBottom: 0,
  borderRadius: '4px 4px 0 0',
  background:
    'linear-gradient(hsl(var(--card)) 0 0) padding-box, repeating-linear-gradient(135deg, #e5484d 0 14px, #f3f4f5 14px 28px) border-box',
};
