/*
 * Shows the controls for the color, size and effects of a light beam. Each control reads its field
 * from the element, with a default where it is absent, and hands a partial change to `set`; the
 * new value comes back with the next element. Only the hex field has state of its own, so that a
 * half-typed color can stand in it. The height is stored as a negative number and shown by its
 * amount.
 */
import { useEffect, useState } from 'react';
import { TextInput } from '../../../core/controls/TextInput';
import { usePick } from '../../../core/texts/lang';
import { hexToRgb, type Rgb } from '../../../drawing/colors';
import type { DrawingElement } from '../../../drawing/drawingElement';
import { Dial, percent } from '../../controls/Dial';
import { Section } from '../../controls/Section';
import { Toggles } from '../../controls/Toggles';

/**
 * Handed to hexToRgb as the fallback; as hex it is #3b82f6.
 */
const USUAL: Rgb = { r: 59, g: 130, b: 246 };
/**
 * Takes six digits after the # and nothing shorter, so #fff is not applied while someone is still
 * typing.
 */
const HEX_COLOR = /^#[0-9a-f]{6}$/i;

/**
 * Each part needs two digits: 5 becomes "05", as a single digit would make the color too short.
 * Parts are expected to be whole numbers from 0 to 255.
 */
const rgbToHex = ({ r, g, b }: Rgb) =>
  `#${[r, g, b].map((part) => part.toString(16).padStart(2, '0')).join('')}`;

interface BeamStyleProps {
  element: DrawingElement;
  set: (change: Partial<DrawingElement>) => void;
}

/** Light beams of older matches. */
export function BeamStyle({ element, set }: BeamStyleProps) {
  const pick = usePick();
  const rgb = hexToRgb(element.color, USUAL);
  // Written anew from its parts, because a color input accepts only the form #rrggbb.
  const color = rgbToHex(rgb);
  const [typed, setTyped] = useState(color);
  // Follows a color that was changed elsewhere, such as by a dial. Incomplete text leaves the
  // color as it is, so the effect does not run and the typing stays.
  useEffect(() => setTyped(color), [color]);
  const setBoth = (next: string) => set({ color: next, borderColor: next });
  // An absent field counts as on for the first two and as off for the last. Switching a default
  // off therefore has to write false.
  const isOn = {
    soft: element.softEdges !== false,
    pulse: element.pulse !== false,
    dim: element.spotlightDim === true,
  };
  return (
    <Section>
      <h3 className="font-semibold text-xs">{pick('Beam Effect', 'تأثير الشعاع')}</h3>
      <div dir="ltr" className="flex items-center gap-2 text-xs">
        <input
          type="color"
          aria-label={pick('Color', 'اللون')}
          value={color}
          onChange={({ target }) => setBoth(target.value)}
          className="h-7 w-9 cursor-pointer rounded-md border border-input-line bg-input-surface p-0.5"
        />
        <TextInput
          aria-label="HEX"
          value={typed}
          onChange={({ target }) => {
            // The text is kept at every keystroke, the color is set only once it is complete.
            setTyped(target.value);
            if (HEX_COLOR.test(target.value)) setBoth(target.value);
          }}
        />
        RGB
      </div>
      <div>
        {(['r', 'g', 'b'] as const).map((part) => (
          <Dial
            key={part}
            label={part.toUpperCase()}
            value={rgb[part]}
            onChange={(value) => set({ color: rgbToHex({ ...rgb, [part]: value }) })}
            min={0}
            max={255}
            step={1}
            shown={String(rgb[part])}
          />
        ))}
        <Dial
          label={pick('Height', 'الارتفاع')}
          value={Math.abs(element.height ?? 240)}
          onChange={(height) => set({ height: -height })}
          min={80}
          max={720}
          step={10}
          shown={String(Math.abs(element.height ?? 240))}
        />
        <Dial
          label={pick('Base', 'القاعدة')}
          value={element.radius ?? 46}
          onChange={(radius) => set({ radius })}
          min={18}
          max={180}
          step={2}
          shown={String(element.radius ?? 46)}
        />
        <Dial
          label={pick('Opacity', 'الشفافية')}
          value={element.opacity ?? 0.72}
          onChange={(opacity) => set({ opacity })}
          min={0.1}
          max={1}
          step={0.05}
          shown={percent(element.opacity ?? 0.72)}
        />
        <Dial
          label={pick('Power', 'القوة')}
          value={element.intensity ?? 0.9}
          onChange={(intensity) => set({ intensity })}
          min={0.2}
          max={1.6}
          step={0.05}
          shown={percent(element.intensity ?? 0.9)}
        />
      </div>
      <Toggles
        label={pick('Beam Effect', 'تأثير الشعاع')}
        options={[
          { label: pick('SOFT', 'ناعم'), isOn: isOn.soft, onPress: () => set({ softEdges: !isOn.soft }) },
          { label: pick('PULSE', 'نبض'), isOn: isOn.pulse, onPress: () => set({ pulse: !isOn.pulse }) },
          { label: pick('DIM', 'تعتيم'), isOn: isOn.dim, onPress: () => set({ spotlightDim: !isOn.dim }) },
        ]}
      />
    </Section>
  );
}
