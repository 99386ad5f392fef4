import { useEffect, useMemo, useRef } from 'react';
import { useStore } from '../core/store';
import { usePick } from '../core/texts/lang';
import type { SubTagGroup, TagPanel } from '../model/tagPanel';
import { PendingSubTagCard } from './buttons/PendingSubTagCard';
import { phaseGroups } from './press/recordingPress';
import type { PressControls } from './press/usePress';

export interface BoardViewProps {
  /** With the counters of the match. */
  board: TagPanel;
  boards: TagPanel[];
  press: PressControls;
}

/** The question that the last recording left. Each new one comes into sight. */
export function SubTagCard({ press }: Pick<BoardViewProps, 'press'>) {
  const subTagPick = useStore(press.desk.state, (now) => now.subTagPick);
  const place = useRef<HTMLDivElement>(null);
  const { btnId, timestamp } = subTagPick ?? {};
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever another question comes
  useEffect(() => {
    // With the next frame, which lays out the page anyway: at once, the button pressed last would wait for it.
    const frame = requestAnimationFrame(() =>
      place.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' }),
    );
    return () => cancelAnimationFrame(frame);
  }, [btnId, timestamp]);
  if (!subTagPick) return null;
  return (
    <div ref={place}>
      <PendingSubTagCard
        pending={subTagPick}
        onToggle={press.toggleSubTag}
        onConfirm={press.confirmSubTagPick}
        onCancel={press.cancelSubTagPick}
      />
    </div>
  );
}

const rowsOf = (groups: readonly SubTagGroup[]) =>
  groups.reduce((rows, { values }) => rows + Math.ceil(values.length / 4), 0);

const nothing = () => {};

/**
 * Keeps the room of the board's largest question above its buttons. Phases follow each other quickly, and buttons
 * that moved whenever one ends would be missed.
 */
export function SubTagPlace({ board, boards, press }: BoardViewProps) {
  const pick = usePick();
  const isAsking = useStore(press.desk.state, (now) => now.subTagPick !== null);
  // Without counters the board stays the same while the user tags.
  const plainBoard = boards.find(({ id }) => id === board.id) ?? board;
  const largest = useMemo(() => {
    const questions = plainBoard.buttons
      .filter(({ mode }) => mode === 'manual')
      .map((button) => phaseGroups(button, { board: plainBoard, boards }));
    return questions.reduce((most, groups) => (rowsOf(groups) > rowsOf(most) ? groups : most), []);
  }, [plainBoard, boards]);
  if (largest.length === 0) return <SubTagCard press={press} />;
  return (
    <div className="sticky top-0 z-20 grid grid-cols-1 rounded-lg bg-card *:[grid-area:1/1]">
      <div className="invisible" inert>
        <PendingSubTagCard
          pending={{
            label: board.name,
            color: '',
            textColor: '',
            startClip: 0,
            endClip: 0,
            subTags: [],
            staticSubTagGroups: largest,
          }}
          onToggle={nothing}
          onConfirm={nothing}
          onCancel={nothing}
        />
      </div>
      {isAsking ? (
        <SubTagCard press={press} />
      ) : (
        <p className="grid place-items-center rounded-lg border border-dashed px-4 text-center text-muted-foreground text-xs">
          {pick(
            'A phase that ends asks for its sub-tags here',
            'عند انتهاء المرحلة تظهر تاجاتها الفرعية هنا',
          )}
        </p>
      )}
    </div>
  );
}
