import { type ReactNode, useMemo } from 'react';
import { useStore } from '../core/store';
import { panelKindOf, type SubTagGroup, type TagButtonConfig, type TagPanel } from '../model/tagPanel';
import { PendingSubTagCard } from './buttons/PendingSubTagCard';
import { cardGroups } from './press/askForMore';
import { hasSubTagsToChoose, isOwnFreeBoard } from './press/clipPress';
import { phaseGroups } from './press/recordingPress';
import type { PressControls } from './press/usePress';

export interface BoardViewProps {
  /** With the counters of the match. */
  board: TagPanel;
  boards: TagPanel[];
  press: PressControls;
}

/** The question that the last recording left. */
export function SubTagCard({ press }: Pick<BoardViewProps, 'press'>) {
  const subTagPick = useStore(press.desk.state, (now) => now.subTagPick);
  return (
    subTagPick && (
      <PendingSubTagCard
        pending={subTagPick}
        onToggle={press.toggleSubTag}
        onConfirm={press.confirmSubTagPick}
        onCancel={press.cancelSubTagPick}
      />
    )
  );
}

const rowsOf = (groups: readonly SubTagGroup[]) =>
  groups.reduce((rows, { values }) => rows + Math.ceil(values.length / 4), 0);

/** What the buttons of a board ask when a clip ends: the question that needs most room, empty where none asks. */
export function useLargestQuestion({ board, boards }: BoardViewProps): SubTagGroup[] {
  // Without counters the board stays the same while the user tags.
  const plainBoard = boards.find(({ id }) => id === board.id) ?? board;
  return useMemo(() => {
    const at = { board: plainBoard, boards };
    const questionOf = (button: TagButtonConfig) => {
      if (isOwnFreeBoard(at)) return hasSubTagsToChoose(button, at) ? cardGroups(button, boards) : [];
      const isPhase = panelKindOf(plainBoard) === 'phases' && button.mode === 'manual';
      return isPhase ? phaseGroups(button, at) : [];
    };
    const questions = plainBoard.buttons.map(questionOf);
    return questions.reduce((most, groups) => (rowsOf(groups) > rowsOf(most) ? groups : most), []);
  }, [plainBoard, boards]);
}

const NO_CLIP = { label: '', color: '', textColor: '', startClip: 0, endClip: 0, subTags: [] };
const nothing = () => {};

interface SubTagPlaceProps extends Pick<BoardViewProps, 'press'> {
  largest: SubTagGroup[];
  /** Stands at the end of the first line. */
  children: ReactNode;
}

/**
 * Keeps the room of the board's largest question below its buttons. Phases follow each other quickly, and buttons
 * that moved whenever one ends would be missed.
 */
export const SubTagPlace = ({ largest, press, children }: SubTagPlaceProps) => (
  <div className="relative max-h-[45%] shrink-0 overflow-hidden">
    <div className="invisible" inert>
      <PendingSubTagCard
        pending={{ ...NO_CLIP, staticSubTagGroups: largest }}
        onToggle={nothing}
        onConfirm={nothing}
        onCancel={nothing}
      />
    </div>
    <div className="absolute inset-0 flex flex-col *:flex-1">
      <SubTagCard press={press} />
    </div>
    <div className="absolute end-0 top-2 max-w-3/5 bg-card short:top-1.5">{children}</div>
  </div>
);
