/** Keeps brackets, signs and spans ("[", "−1", "0:10 → 0:20") in their order among Arabic words. */
export const leftToRight = (text: string) => `\u2066${text}\u2069`;
