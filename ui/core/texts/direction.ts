/** Keeps brackets, signs and spans ("[", "−1", "0:10 → 0:20") in their order among Arabic words. */
export const leftToRight = (text: string) => `\u2066${text}\u2069`;

/** A name among Arabic words: a Latin one would draw the marks and numbers beside it over to its other side. */
export const isolated = (name: string) => `\u2068${name}\u2069`;
