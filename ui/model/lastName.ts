/** "عبد" stays with the word after it, and "الله" with the one before: neither is a name by itself. */
const LAST_NAME = /(?:(?<!\S)عبد\s+|\S+\s+(?=الله$))?\S+$/;

export const lastNameOf = (name: string): string => name.trim().match(LAST_NAME)?.[0] ?? name;
