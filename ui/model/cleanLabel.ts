const LEADING_ADV = /^adv[-_\s]+/i;
const TRAILING_ADV = /[-_\s]+adv$/i;
const INNER_ADV = /[-_\s]+adv[-_\s]+/gi;
const WHOLE_WORD_ADV = /\badv\b/gi;

/** A hyphen between digits means something: "5-1" is a defence. */
const SEPARATORS = /_|(?<!\d)-+|-+(?!\d)/g;

/** "-" and "_" are blanks; only one stands between words, and none inside of brackets: "( 50/50) [ Loose  - won ]". */
export const spacedWords = (text: string): string =>
  text
    .replace(SEPARATORS, ' ')
    .replace(/\s+/g, ' ')
    .replace(/(?<=[([]) | (?=[)\]])/g, '')
    .trim();

/** Also in "équipe"; but what follows an apostrophe goes on: "keeper's". */
const FIRST_LETTERS = /(?<![\p{L}\p{M}\p{N}]|\p{L}['’])\p{Ll}/gu;

/** Markers can be stacked ("adv_adv_pass"), so one pass is not enough. */
const PASSES = 3;

/**
 * A stored label as people read it: without the marker "adv" of old boards, with blanks for "-" and "_" and each
 * word's first letter upper-case. What cleans to nothing comes back as it was.
 */
export function cleanLabel<Label extends string | null | undefined>(label: Label): Label | string {
  if (!label) return label;
  let text: string = label;
  for (let pass = 0; pass < PASSES; pass += 1) {
    text = text
      .replace(LEADING_ADV, '')
      .replace(TRAILING_ADV, '')
      .replace(INNER_ADV, ' ')
      .replace(WHOLE_WORD_ADV, '')
      .trim();
  }
  text = spacedWords(text);
  return text ? text.replace(FIRST_LETTERS, (letter) => letter.toUpperCase()) : label;
}

/** A board's or button's name for documents: as `cleanLabel`, but it only takes the marker off the ends. */
export function cleanPanelLabel<Label extends string | null | undefined>(label: Label): Label | string {
  if (!label) return label;
  const text = label
    .trim()
    .replace(LEADING_ADV, '')
    .replace(TRAILING_ADV, '')
    .replace(SEPARATORS, ' ')
    .trim();
  return text ? text.replace(FIRST_LETTERS, (letter) => letter.toUpperCase()) : label;
}
