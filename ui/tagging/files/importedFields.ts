import { isRecord, type JsonRecord } from '../../core/isRecord';

/* What a foreign file may say in a field; undefined for everything else. */

export const textOf = (value: unknown): string | undefined => (typeof value === 'string' ? value : undefined);

export const numberOf = (value: unknown): number | undefined =>
  typeof value === 'number' ? value : undefined;

export const numberIn = (value: unknown, least: number, most: number): number | undefined => {
  const number = numberOf(value);
  return number === undefined ? undefined : Math.max(least, Math.min(most, number));
};

export const oneOf = <Choice extends string>(
  value: unknown,
  choices: readonly Choice[],
): Choice | undefined => choices.find((choice) => choice === value);

export const textsOf = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter((item) => typeof item === 'string') : [];

export const recordsOf = (value: unknown): JsonRecord[] =>
  Array.isArray(value) ? value.filter(isRecord) : [];

/** The first text that is not blank, trimmed. */
export const firstText = (...values: unknown[]): string | undefined =>
  values.map((value) => textOf(value)?.trim()).find(Boolean);

/** One word, or one function of plain values: the browser takes "var(--x, url(…))" for a colour as well. */
const PLAIN_COLOR = /^(#?\w+|(?!var|env|attr)[a-z]+\([^()\\]*\))$/i;

/** An address in place of a colour would be asked for by whoever opens the board. */
export const colorOf = (value: unknown): string | undefined => {
  const color = textOf(value)?.trim();
  return color && PLAIN_COLOR.test(color) && CSS.supports('color', color) ? color : undefined;
};

export const pictureOf = (value: unknown): string | undefined => {
  const picture = textOf(value);
  return picture?.startsWith('data:image/') ? picture : undefined;
};
