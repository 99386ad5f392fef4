/** A name that users gave, as part of a file name: the letters of English and Arabic, digits, "_" and "-" of it. */
export const fileLabel = (label: string) => label.replace(/[^A-Za-z0-9_\-\u0600-\u06ff]+/g, '_');
