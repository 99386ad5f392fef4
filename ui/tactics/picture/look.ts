/** What a picture takes from the page. As a file it is a document of its own, and knows no style sheet. */
export interface BoardLook {
  accent: string;
  fontFamily: string;
}

/** Read it again when the theme changes. */
export const readBoardLook = (): BoardLook => ({
  accent: `hsl(${getComputedStyle(document.documentElement).getPropertyValue('--accent').trim() || '152 28% 55%'})`,
  fontFamily: getComputedStyle(document.body).fontFamily || 'sans-serif',
});
