import { type ClassValue, clsx } from 'clsx';
import { extendTailwindMerge } from 'tailwind-merge';

const mergeClasses = extendTailwindMerge({ extend: { theme: { text: ['2xs'] } } });

/** Joins class names; of two that set the same thing, the later one wins. */
export const cx = (...classes: ClassValue[]) => mergeClasses(clsx(classes));
