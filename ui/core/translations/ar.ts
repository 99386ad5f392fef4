/*
 * Holds an Arabic dictionary without entries, which `Partial` permits.
 */
import type { TextKey } from './en';

export const ar: Partial<Record<TextKey, string>> = {};
