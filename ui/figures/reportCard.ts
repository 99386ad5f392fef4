/** The parts of a dashboard or report card, so that all cards look alike. */
export const REPORT_CARD_CLASSES = {
  shell: 'space-y-4 rounded-xl border bg-surface-0 p-4',
  card: 'relative overflow-hidden rounded-lg border bg-card text-card-foreground',
  cardHeader: 'flex items-center justify-between gap-2 border-b bg-muted/60 px-4 py-2.5',
  cardBody: 'p-4',
  inset: 'rounded-md bg-muted p-3',
  frame: 'overflow-hidden rounded-lg border',
  frameHead:
    'flex items-center justify-between gap-2 border-b px-3 py-1.5 font-extrabold text-[10px] uppercase tracking-wider',
  kpi: 'flex flex-col items-center justify-center rounded-md border bg-card px-3 py-2 text-center',
  pill: 'inline-flex items-center rounded-full px-2 py-0.5 font-bold text-2xs tabular-nums',
  pillPrimary:
    'inline-flex items-center rounded-full bg-primary px-2 py-0.5 font-bold text-2xs text-primary-foreground tabular-nums',
  pillMuted:
    'inline-flex items-center rounded-full bg-muted px-2 py-0.5 font-bold text-2xs text-muted-foreground tabular-nums',
  footer: 'flex items-center justify-between gap-2 border-t px-4 py-2 text-muted-foreground text-xs',
  emptyPitch: 'absolute inset-0 grid place-items-center p-4 text-center text-muted-foreground text-xs',
  rail: 'absolute inset-y-0 start-0 w-1 bg-primary',
};
