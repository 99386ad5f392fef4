/**
 * Lists what the colours and shapes of a picture's marks mean, each as a small dot or cross beside
 * its label.
 */
export interface PlotLegendEntry {
  color: string;
  /**
   * Also the key of the list item, so it must be unique within one legend.
   */
  label: string;
  shape: 'dot' | 'cross';
}

/** What the marks of a picture say. */
export const PlotLegend = ({ entries }: { entries: readonly PlotLegendEntry[] }) => (
  <ul className="mt-1.5 flex flex-wrap gap-x-3 gap-y-0.5 text-2xs text-muted-foreground">
    {entries.map(({ color, label, shape }) => (
      <li key={label} className="flex items-center gap-1">
        {shape === 'dot' ? (
          // Yellow could not be seen on white without its edge.
          <span className="size-2 rounded-full ring-1 ring-foreground/25" style={{ background: color }} />
        ) : (
          <Cross color={color} />
        )}
        {label}
      </li>
    ))}
  </ul>
);

/**
 * Hidden from screen readers, as the label beside it carries the meaning.
 */
const Cross = ({ color }: { color: string }) => (
  <svg
    viewBox="0 0 8 8"
    className="size-2"
    stroke={color}
    strokeWidth={1.8}
    strokeLinecap="round"
    aria-hidden
  >
    <path d="M1 1l6 6M7 1L1 7" />
  </svg>
);
