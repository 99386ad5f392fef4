import type { CSSProperties } from 'react';
import { createFootballFactoryPanels } from '../../model/factory/footballPanels';
import { createHandballFactoryPanels } from '../../model/factory/handballPanels';
import { readableTextColor } from '../../model/format';
import { createTagButton, type TagButtonConfig } from '../../model/tagPanel';
import { buttonShapeStyle, buttonSurfaceStyle } from './buttonStyle';
import { buttonTone } from './buttonTone';

/*
 * All boards share one kind of button. What its user chose stays: what he did not choose is given up for what can
 * be read.
 */

type Letters = Pick<TagButtonConfig, 'fontSize' | 'fontWeight' | 'textColor'>;

const NEW_BUTTON: Letters = createTagButton({ id: '' });
let factoryButtons: ReadonlyMap<string, Letters> | undefined;

/** The letters that a button came with: all others are its user's choice. */
function givenLetters({ id }: TagButtonConfig): Letters {
  factoryButtons ??= new Map(
    [...createFootballFactoryPanels(), ...createHandballFactoryPanels()].flatMap(({ buttons }) =>
      buttons.map((button) => [button.id, button] as const),
    ),
  );
  return factoryButtons.get(id) ?? NEW_BUTTON;
}

function chosenTextColor(button: TagButtonConfig): string | undefined {
  const { textColor, color } = button;
  const isGiven = [givenLetters(button).textColor, readableTextColor(color)].some(
    (given) => given.toLowerCase() === textColor?.toLowerCase(),
  );
  return textColor && !isGiven ? textColor : undefined;
}

/** A flat button is told from a ground of its own colour by a faint edge. */
const FLAT_EDGE = 'rgb(255 255 255 / 10%)';

/** Boards are dense: what a shape brings along is drawn at half its size. */
const atHalfSize = (look: CSSProperties): CSSProperties =>
  Object.fromEntries(
    Object.entries(look).map(([name, value]) => [
      name,
      typeof value === 'number'
        ? value / 2
        : value
            .replace(/\d+(?=px)/g, (pixels: string) => `${Math.ceil(Number(pixels) / 2)}`)
            .replace('solid transparent', `solid ${FLAT_EDGE}`),
    ]),
  );

const RECORDING_GLOW = 'inset 0 0 0 2px #f87171, 0 0 14px rgb(239 68 68 / 45%)';

/** What lies under the caption of a button on a board, and the colour of its letters. */
export function boardLook(
  button: TagButtonConfig,
  active: boolean,
): { surface: CSSProperties; color: string } {
  const { shape, color, transparent } = button;
  const chosen = chosenTextColor(button);
  const { fill, text } = chosen ? { fill: color, text: chosen } : buttonTone(color);
  const { borderRadius, clipPath } = buttonShapeStyle(shape);
  const { color: _, ...surface } = buttonSurfaceStyle(shape, fill, { transparent, active });
  const glow = active && !transparent && { boxShadow: RECORDING_GLOW };
  return {
    surface: { ...atHalfSize({ borderRadius, ...surface }), clipPath, ...glow },
    color: chosen ?? (transparent ? 'inherit' : active ? '#ffffff' : text),
  };
}

/** Letters that differ less from those of the board were only scaled with it. */
const SAME_SIZE = 0.1;
/** Factory buttons and new ones side by side are meant to look alike. */
const USUAL_PX = { min: 10, max: 12 };
const SEMIBOLD = 600;

/** How much larger than given its user made the letters of a button. */
export const letterGrowth = (button: TagButtonConfig): number => {
  const size = button.fontSize || NEW_BUTTON.fontSize;
  return size >= USUAL_PX.min && size <= USUAL_PX.max ? 1 : size / givenLetters(button).fontSize;
};

/** The letters of a caption. `boardGrowth` is what those of its whole board have grown by. */
export function captionStyle(button: TagButtonConfig, boardGrowth = 1): CSSProperties {
  const { fontFamily, fontWeight, fontStyle } = button;
  const growth = letterGrowth(button) / boardGrowth;
  return {
    fontFamily,
    fontStyle,
    fontWeight: !fontWeight || fontWeight === givenLetters(button).fontWeight ? SEMIBOLD : fontWeight,
    ...(Math.abs(growth - 1) > SAME_SIZE && { fontSize: `calc(var(--caption) * ${growth})` }),
  };
}
