import type { ReactNode } from 'react';

interface RowActionProps {
  label: string;
  icon: ReactNode;
  onClick: () => void;
  disabled?: boolean;
}

/** A small button at the end of an event's row. */
export function RowAction({ label, icon, ...button }: RowActionProps) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      {...button}
      className="grid size-6 place-items-center rounded-sm text-muted-foreground hover:bg-foreground/8 hover:text-foreground disabled:opacity-45 [&_svg]:size-3.5"
    >
      {icon}
    </button>
  );
}
