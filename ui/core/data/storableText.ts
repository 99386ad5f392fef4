/** NUL, and halves of a surrogate pair, as in a name that was cut within an emoji. */
const REFUSED = /[\0\p{Surrogate}]/gu;

/** Pasted and imported texts may hold characters for which the backend would refuse the whole row, for ever. */
export const storableText = (text: string): string => text.replace(REFUSED, '');

/** The same for every text in a record that is stored as JSON, where these characters stand written out. */
export function storableJson(value: object): string {
  const json = JSON.stringify(value);
  if (!/\\u(0000|d[89a-f])/.test(json)) return json;
  return JSON.stringify(value, (_, part) => (typeof part === 'string' ? storableText(part) : part));
}
