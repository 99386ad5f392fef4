interface ScoreMeterProps {
  /** Percent. */
  share: number;
}

/** How far a score reaches, in the colour that `inkStyle` gave around it. */
export const ScoreMeter = ({ share }: ScoreMeterProps) => (
  <span className="block h-1 overflow-hidden rounded-full bg-foreground/10" aria-hidden>
    <span className="block h-full rounded-full bg-(--ink)" style={{ width: `${share}%` }} />
  </span>
);
