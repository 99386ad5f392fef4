/**
 * The parts of a dashboard or report card, so that all cards look alike: a ground of their own in the dark theme, a
 * hairline around it in the light one.
 */
export const REPORT_CARD_CLASSES = {
  shell: 'flex flex-col gap-3',
  card: 'relative min-w-0 rounded-lg bg-card text-card-foreground ring-border not-dark:ring-1',
  cardHeader: 'flex min-h-6 items-center gap-2 px-4 pt-3 pb-2',
  cardBody: 'px-4 pb-4',
  inset: 'rounded-md bg-foreground/[0.045] p-3',
  frame: 'min-w-0',
  frameHead: 'flex h-6 items-center justify-between gap-2 font-semibold text-xs',
  kpi: 'grid min-w-0 justify-items-start',
  pill: 'inline-flex items-center rounded-full px-2 py-0.5 font-semibold text-2xs tabular-nums',
  pillPrimary:
    'inline-flex items-center rounded-full bg-primary px-2 py-0.5 font-semibold text-2xs text-primary-foreground tabular-nums',
  pillMuted:
    'inline-flex items-center rounded-full bg-muted px-2 py-0.5 font-semibold text-2xs text-muted-foreground tabular-nums',
  footer: 'flex flex-wrap items-center justify-between gap-x-4 gap-y-1 px-1 text-muted-foreground text-xs',
  emptyPitch:
    'grid min-h-40 content-center justify-items-center rounded-md bg-foreground/[0.045] p-4 text-center text-muted-foreground text-xs',
  rail: 'absolute inset-y-0 start-0 w-1 bg-primary',
};
