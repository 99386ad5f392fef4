import type { ReactNode } from 'react';

interface BoardRoomProps {
  /** A question that has no place of its own lies over the lower buttons. */
  question?: ReactNode;
  children: ReactNode;
}

/**
 * Where the buttons of a board stand. They take the whole height, and scroll only when they would get too small.
 * None of them moves for a question.
 */
export const BoardRoom = ({ question, children }: BoardRoomProps) => (
  <div className="-mx-2 -mt-1.5 -mb-1.5 relative flex min-h-0 flex-1 flex-col">
    <div className="min-h-0 flex-1 overflow-y-auto px-2 pt-1.5 pb-2">
      <div className="flex min-h-full flex-col gap-2 short:gap-1.5">{children}</div>
      {question && <div className="h-1/2" />}
    </div>
    {question && <div className="absolute inset-x-2 bottom-1.5 flex max-h-1/2 flex-col">{question}</div>}
  </div>
);
