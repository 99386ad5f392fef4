/** Browsers refuse the clipboard to pages that are not in front: whoever needs the text still sees it. */
export const copyText = (text: string): Promise<void> =>
  Promise.resolve()
    .then(() => navigator.clipboard.writeText(text))
    .catch(() => undefined);
