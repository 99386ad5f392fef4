/** Keeps brackets, signs and spans ("[", "−1", "0:10 → 0:20") in their order among Arabic words. */
export const leftToRight = (text: string) => `\u2066${text}\u2069`;

/** A name among Arabic words: a Latin one would draw the marks and numbers beside it over to its other side. */
export const isolated = (name: string) => `\u2068${name}\u2069`;

const FIRST_LETTER = /\p{L}/u;
const ARABIC_LETTER = /\p{Script=Arabic}/u;

/** Whether a text runs from right to left: its first letter tells. */
export const runsRightToLeft = (text: string) => ARABIC_LETTER.test(FIRST_LETTER.exec(text)?.[0] ?? '');

/** Arrows don't turn round with the text around them: in one that runs from right to left they would point back. */
export const withTurnedArrows = (text: string) => (runsRightToLeft(text) ? text.replaceAll('→', '←') : text);
