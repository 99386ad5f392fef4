/*
 * Sets the look of a button and shows it in a preview. The preview and the controls read the same
 * button, with its unsaved changes, so a choice is visible at once while the board stays as it is
 * until saving. Colors can come from the swatches or a free color field, both writing the same
 * property. Where a setting is missing, the controls show a default without storing it.
 */
import { Checkbox } from '../../core/controls/Checkbox';
import { Field } from '../../core/controls/Field';
import { Select } from '../../core/controls/Select';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { translateLabel } from '../../model/uiLabels';
import { BUTTON_SHAPES, buttonShapeStyle, buttonSurfaceStyle, isThreeDShape } from '../buttons/buttonStyle';
import { buttonSize, DEFAULT_FONT_SIZE } from '../free/boardGeometry';
import { ColorInput } from '../subTagEditor/ColorInput';
import { ColorSwatches } from './ColorSwatches';
import { BUTTON_COLORS, type EditorTabProps } from './editorTab';
import { NumberInput } from './NumberInput';

/**
 * The values are CSS font lists and go into the style unchanged. “inherit” must stay among them,
 * since the select falls back to it for a button without a font.
 */
const BUTTON_FONTS = [
  { label: 'Default', value: 'inherit' },
  { label: 'Sans', value: 'system-ui, sans-serif' },
  { label: 'Serif', value: 'Georgia, serif' },
  { label: 'Mono', value: 'ui-monospace, monospace' },
  { label: 'Rounded', value: '"SF Pro Rounded", system-ui, sans-serif' },
];

/**
 * Draws the button with the shape and surface helpers shared from the buttons folder, in its real
 * size; a large one scrolls within the box. Three-dimensional shapes get a dark ground.
 */
function Preview({ button }: Pick<EditorTabProps, 'button'>) {
  const { lang } = useLang();
  const { shape, color, textColor, transparent, fontSize, fontFamily, fontWeight, fontStyle } = button;
  const { width, height } = buttonSize(button);
  // The order of the styles counts, as later ones win: the font settings follow the shape and
  // surface, and the extra top padding, which moves the label of a triangle down, comes last. A
  // font size of 0 is treated like a missing one and gives the default.
  return (
    <div
      dir="ltr"
      className={cx(
        'grid min-h-24 place-items-center overflow-auto rounded-lg p-4',
        isThreeDShape(shape) ? 'bg-zinc-950' : 'bg-muted',
      )}
    >
      <div
        className="grid shrink-0 place-items-center overflow-hidden px-1 text-center leading-tight"
        style={{
          width,
          height,
          ...buttonShapeStyle(shape, width, height),
          ...buttonSurfaceStyle(shape, color, { textColor, transparent }),
          fontSize: fontSize || DEFAULT_FONT_SIZE,
          fontFamily,
          fontWeight,
          fontStyle,
          ...(shape === 'triangle' && { paddingTop: '40%' }),
        }}
      >
        <bdi>{translateLabel(button.label, lang)}</bdi>
      </div>
    </div>
  );
}

/**
 * One row of shape buttons for one group. The picture on each is an icon, so the name in the
 * current language serves as tooltip and as label for screen readers.
 */
function ShapeRow({ group, button, onChange }: EditorTabProps & { group: 'flat' | '3d' }) {
  const { lang } = useLang();
  return BUTTON_SHAPES.filter((shape) => shape.group === group).map(({ value, label, icon }) => (
    <button
      key={value}
      type="button"
      title={label[lang]}
      aria-label={label[lang]}
      aria-pressed={value === button.shape}
      onClick={() => onChange({ shape: value })}
      className="size-8 rounded-md border bg-surface-2 text-base leading-none hover:border-muted-foreground aria-pressed:border-primary aria-pressed:bg-primary/15"
    >
      {icon}
    </button>
  ));
}

export function StyleTab(tab: EditorTabProps) {
  const { button, onChange } = tab;
  const pick = usePick();
  // Taken from buttonSize, as in the preview, so the fields show the size that is drawn.
  const { width, height } = buttonSize(button);
  const heading = 'mb-1.5 font-medium text-muted-foreground text-xs';
  // Numbers within the limits are passed on while typing, others on leaving the field. For a width
  // of 120, “1” and “12” are below 50 and change nothing, then 120 goes through; a 30 that is left
  // standing becomes 50. The weight is a number on the button but a string in the select, so it is
  // converted both ways, with 600 shown if there is none. A missing showLabel counts as on, a
  // missing transparent as off.
  return (
    <div className="space-y-4">
      <Preview button={button} />
      <fieldset>
        <legend className={heading}>{pick('Color', 'لون')}</legend>
        <div className="flex flex-wrap items-center gap-1.5">
          <ColorSwatches
            colors={BUTTON_COLORS}
            value={button.color}
            onChange={(color) => onChange({ color })}
          />
          <ColorInput
            label={pick('Another color', 'لون آخر')}
            value={button.color}
            onChange={(color) => onChange({ color })}
          />
          <span className="ms-auto flex items-center gap-1.5 text-muted-foreground text-xs">
            {pick('Text', 'النص')}
            <ColorInput
              label={pick('Text color', 'لون النص')}
              value={button.textColor}
              onChange={(textColor) => onChange({ textColor })}
            />
          </span>
        </div>
      </fieldset>
      <div className="flex flex-wrap gap-x-6 gap-y-3">
        {(['flat', '3d'] as const).map((group) => (
          <fieldset key={group}>
            <legend className={heading}>
              {group === 'flat' ? pick('Flat', 'مسطّح') : pick('3D', 'ثلاثي الأبعاد')}
            </legend>
            <div className="flex flex-wrap gap-1">
              <ShapeRow {...tab} group={group} />
            </div>
          </fieldset>
        ))}
      </div>
      <div className="grid grid-cols-3 gap-3">
        <Field label={pick('Width', 'العرض')}>
          <NumberInput value={width} min={50} max={400} onChange={(value) => onChange({ width: value })} />
        </Field>
        <Field label={pick('Height', 'الارتفاع')}>
          <NumberInput value={height} min={28} max={300} onChange={(value) => onChange({ height: value })} />
        </Field>
        <Field label={pick('Font size', 'حجم الخط')}>
          <NumberInput
            value={button.fontSize || DEFAULT_FONT_SIZE}
            min={8}
            max={48}
            onChange={(fontSize) => onChange({ fontSize })}
          />
        </Field>
        <Field label={pick('Font', 'الخط')}>
          <Select
            value={button.fontFamily ?? 'inherit'}
            onChange={(fontFamily) => onChange({ fontFamily })}
            options={BUTTON_FONTS}
          />
        </Field>
        <Field label={pick('Weight', 'السُمك')}>
          <Select
            value={String(button.fontWeight ?? 600)}
            onChange={(weight) => onChange({ fontWeight: Number(weight) })}
            options={[
              { value: '400', label: pick('Regular', 'عادي') },
              { value: '600', label: pick('Semibold', 'شبه عريض') },
              { value: '700', label: pick('Bold', 'عريض') },
              { value: '800', label: pick('Extra Bold', 'عريض جداً') },
            ]}
          />
        </Field>
        <Field label={pick('Style', 'النمط')}>
          <Select
            value={button.fontStyle ?? 'normal'}
            onChange={(fontStyle) => onChange({ fontStyle })}
            options={[
              { value: 'normal', label: pick('Normal', 'عادي') },
              { value: 'italic', label: pick('Italic', 'مائل') },
            ]}
          />
        </Field>
      </div>
      <div className="flex gap-5">
        <Checkbox
          checked={button.showLabel !== false}
          onChange={(showLabel) => onChange({ showLabel })}
          label={pick('Show Label', 'إظهار الاسم')}
        />
        <Checkbox
          checked={Boolean(button.transparent)}
          onChange={(transparent) => onChange({ transparent })}
          label={pick('Transparent BG', 'خلفية شفافة')}
        />
      </div>
    </div>
  );
}
