/*
 * Edits the words and the look of a text inside the style menu. The field writes through
 * writeInMenu and the dial through restyle, both followed by withFittedTexts, while the toggles
 * hand single fields to the set function of the parent. What is shown comes from the element and
 * from the draft in the canvas state, so the component keeps no copy.
 */
import { TextArea } from '../../../core/controls/TextArea';
import { useStore } from '../../../core/store';
import { usePick } from '../../../core/texts/lang';
import { showNotice } from '../../../core/texts/notice';
import type { DrawingElement, TextAlign } from '../../../drawing/drawingElement';
import { Dial } from '../../controls/Dial';
import { Section } from '../../controls/Section';
import { Toggles } from '../../controls/Toggles';
import { restyle } from '../commands';
import type { DrawingCanvas } from '../drawingCanvas';
import { NOTICES } from '../notices';
import { withFittedTexts } from './fitTextBox';
import { closeMenu, writeInMenu } from './styling';

interface TextStyleProps {
  canvas: DrawingCanvas;
  element: DrawingElement;
  set: (change: Partial<DrawingElement>) => void;
}

const SIDES: readonly { side: TextAlign; en: string; ar: string }[] = [
  { side: 'left', en: 'L', ar: 'يسار' },
  { side: 'center', en: 'C', ar: 'وسط' },
  { side: 'right', en: 'R', ar: 'يمين' },
];

export function TextStyle({ canvas, element, set }: TextStyleProps) {
  const pick = usePick();
  // Null when the draft belongs to another element or there is none; the field then shows
  // element.text. An empty draft is not null and stays empty, although writeInMenu has put the
  // placeholder word into the element.
  const typed = useStore(canvas.state, ({ writing }) => (writing?.id === element.id ? writing.text : null));
  const hasBox = element.textBox !== false;
  // Missing counts as on for box and glow, but as off for filled: a text with none of the three
  // shows BOX and GLOW pressed and FILL not.
  const glows = element.glow !== false;
  return (
    <Section>
      <TextArea
        autoFocus
        onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
        rows={2}
        dir="auto"
        aria-label={pick('Text', 'النص')}
        placeholder={pick('Write text...', 'اكتب النص...')}
        value={typed ?? element.text ?? ''}
        onChange={({ target }) =>
          canvas.change((now) => withFittedTexts(writeInMenu(now, element.id, target.value)))
        }
        onKeyDown={(event) => {
          // Enter alone still begins a new line; Ctrl or Cmd has to be held to finish.
          if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey)) return;
          // All changes since the menu opened become one undo step, or none if the elements are
          // still those of menu.before.
          canvas.change((now) => closeMenu(now, 'save'));
          showNotice(NOTICES.saved);
        }}
        className="min-h-12"
      />
      <Dial
        label={pick('Font', 'الخط')}
        value={element.fontSize ?? 34}
        onChange={(fontSize) => canvas.change((now) => withFittedTexts(restyle(now, () => ({ fontSize }))))}
        min={12}
        max={96}
        step={1}
        shown={String(element.fontSize ?? 34)}
      />
      <div dir="ltr">
        <Toggles
          label={pick('Alignment', 'المحاذاة')}
          options={SIDES.map(({ side, en, ar }) => ({
            label: pick(en, ar),
            isOn: (element.textAlign ?? 'left') === side,
            onPress: () => set({ textAlign: side }),
          }))}
        />
      </div>
      <Toggles
        label={pick('Text', 'النص')}
        options={[
          { label: pick('BOX', 'صندوق'), isOn: hasBox, onPress: () => set({ textBox: !hasBox }) },
          { label: pick('GLOW', 'توهج'), isOn: glows, onPress: () => set({ glow: !glows }) },
          {
            label: pick('FILL', 'تعبئة'),
            isOn: Boolean(element.filled),
            onPress: () => set({ filled: !element.filled }),
          },
        ]}
      />
    </Section>
  );
}
