import { useMemo } from 'react';
import { useStore } from '../core/store';
import type { BoardEditing } from './boardEditing';
import { FreeBoardEditor } from './free/FreeBoardEditor';
import { GridBoardEditor } from './grid/GridBoardEditor';
import type { BoardViewProps } from './SubTagCard';

interface BoardEditorProps extends Pick<BoardViewProps, 'board' | 'press'> {
  search: string;
  editing: BoardEditing;
}

/** A grid or free board in edit mode. Loaded when it is first asked for. */
export default function BoardEditor({ board, press, search, editing }: BoardEditorProps) {
  const { recordings, activeDescriptors } = useStore(press.desk.state, (now) => now);
  const recording = useMemo(() => new Set(recordings.map(({ buttonId }) => buttonId)), [recordings]);
  const edited = { board, editing, recording, activeDescriptors };
  return board.layout === 'free' ? (
    <FreeBoardEditor key={board.id} {...edited} />
  ) : (
    <GridBoardEditor key={board.id} {...edited} search={search} />
  );
}
