/*
 * Puts a text field on the pitch for writing a note in place, with its lower left corner on the
 * stroke's first point. Each keystroke goes through writeText into the editor, and the text comes
 * back in the stroke prop, so the field keeps no copy. Leaving the field calls finishWriting.
 */
import { useEffect, useRef } from 'react';
import { usePick } from '../../core/texts/lang';
import type { BoardStroke } from '../board';
import { writeText } from '../editor/boardEdits';
import { finishWriting } from '../editor/frameList';
import { textPixels } from '../picture/strokeGeometry';
import { textWidth } from '../picture/textWidth';
import { useBoardDesk } from './boardDesk';

interface TextEditorProps {
  stroke: BoardStroke;
  windowSide: number;
  fontFamily: string;
}

/** Stands where the finished note will stand, in its size. */
export function TextEditor({ stroke, windowSide, fontFamily }: TextEditorProps) {
  const pick = usePick();
  const { act } = useBoardDesk();
  const field = useRef<HTMLTextAreaElement>(null);
  // Runs once, on mount: the caret goes behind the existing text so that typing continues it.
  useEffect(() => {
    const { current } = field;
    current?.focus();
    current?.setSelectionRange(current.value.length, current.value.length);
  }, []);
  const { text = '', points, color, fontSize } = stroke;
  const size = textPixels(fontSize, windowSide);
  const placeholder = pick('Type here…', 'اكتب هنا…');
  // An empty note is measured by its placeholder, so the hint fits. "ab\ncde" gives two rows, as
  // wide as the wider line.
  const lines = (text || placeholder).split('\n');
  const widest = Math.max(...lines.map((line) => textWidth(line, `bold ${size}px ${fontFamily}`)));
  return (
    <textarea
      ref={field}
      dir="auto"
      aria-label={pick('On-pitch text', 'نص على الملعب')}
      placeholder={placeholder}
      rows={lines.length}
      value={text}
      onChange={(event) => act((editor) => writeText(editor, event.target.value))}
      onBlur={() => act((editor) => finishWriting(editor, performance.now()))}
      onKeyDown={(event) => {
        // Keeps typed letters from reaching key handlers further up the tree.
        event.stopPropagation();
        // Escape goes through blur, so finishWriting runs on the same path as when the user clicks
        // elsewhere. Enter is left alone and starts a new line.
        if (event.key === 'Escape') event.currentTarget.blur();
      }}
      onPointerDown={(event) => event.stopPropagation()}
      onMouseDown={(event) => event.stopPropagation()}
      onDoubleClick={(event) => event.stopPropagation()}
      className="absolute resize-none overflow-hidden whitespace-pre rounded-md bg-black/72 px-2 py-1 text-center font-bold leading-[1.3] outline-2 outline-ring placeholder:text-white/55"
      style={{
        left: `${points[0]!.x}%`,
        top: `${points[0]!.y}%`,
        translate: '0 -100%',
        // Room for the caret behind the last letter.
        width: widest + 16 + 4,
        fontSize: size,
        color,
      }}
    />
  );
}
