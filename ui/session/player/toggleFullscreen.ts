/*
 * Switches fullscreen on or off through the browser, or through the desktop shell where the page
 * has no such function or is refused, and shows a notice when neither way works.
 */
import { desktopBridge } from '../../core/page/desktop';
import { showNotice } from '../../core/texts/notice';

/** The panel fills the screen, or the shell's window where the page may not do that. */
export async function toggleFullscreen(panel: HTMLElement | null) {
  const shell = desktopBridge()?.window;
  try {
    if (document.fullscreenElement) {
      await document.exitFullscreen();
      // The shell's window has a fullscreen state of its own, which may outlast that of the page.
      if (await shell?.isFullScreen()) await shell?.setFullScreen(false);
    } else if (panel?.requestFullscreen) await panel.requestFullscreen();
    else if (shell) await shell.toggleFullScreen();
    else showNotice({ kind: 'error', en: 'Fullscreen unavailable', ar: 'ملء الشاشة غير متاح' });
  } catch {
    try {
      // Leads to the same notice as a shell that fails.
      if (!shell) throw new Error('no shell');
      await shell.toggleFullScreen();
    } catch {
      showNotice({ kind: 'error', en: 'Fullscreen not allowed', ar: 'ملء الشاشة غير مسموح' });
    }
  }
}
