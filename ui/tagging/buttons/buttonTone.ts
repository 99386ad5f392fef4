import { contrast, luminance, READABLE } from '../../model/readableText';
import { shadeColor } from './buttonStyle';

const WHITE = '#ffffff';
const DARK = '#0a0a0a';
/** Up to here black mixed into a fill leaves it the colour that it is. */
const DARKENINGS = [0, 0.05, 0.1, 0.15, 0.2];
/** A brighter fill would glare among the others. */
const BRIGHTEST = 0.62;

interface ButtonTone {
  fill: string;
  text: string;
}

/**
 * The fill of a button and text that can be read on it: white where a little black makes that possible, else dark.
 */
export function buttonTone(color: string): ButtonTone {
  for (const share of DARKENINGS) {
    const fill = shadeColor(color, -share);
    if (contrast(fill, WHITE) >= READABLE) return { fill, text: WHITE };
  }
  let fill = color;
  for (let share = 0.04; luminance(fill) > BRIGHTEST; share += 0.04) fill = shadeColor(color, -share);
  return { fill, text: DARK };
}

const UNCHOSEN = ['', '#fff', WHITE, DARK];

/** For places that name a button in its colours. Its user may have chosen a colour for the text. */
export const namedTone = ({ color, textColor }: { color: string; textColor?: string }): ButtonTone =>
  UNCHOSEN.includes((textColor ?? '').toLowerCase()) ? buttonTone(color) : { fill: color, text: textColor! };
