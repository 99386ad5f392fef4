/** Labels come from users: file names keep the letters, digits and Arabic of them. */
export const fileLabel = (label: string) => label.replace(/[^A-Za-z0-9_\-\u0600-\u06ff]+/g, '_');
