import type { DesktopBridge } from '../../../bridge/channels';

/** What the shell tells the page at run time, set before any script of the page runs. */
export interface RuntimeSettings {
  backendUrl?: string;
  backendKey?: string;
  webOrigin?: string;
  /** The verification service's site key; without one there is no human check. */
  humanCheckKey?: string;
  supportEmail?: string;
  /** The account from which no administrator can take rights. */
  ownerEmail?: string;
  /** Where a backend on this computer puts the mails that it cannot send. */
  mailFolder?: string;
  /** In international form, digits only. */
  supportWhatsapp?: string;
  /** Where a message is handed to WhatsApp, which asks whom to send it to. */
  whatsappShare?: string;
  /** Where the FFmpeg files are fetched from when the application's own are missing. */
  ffmpegUrl?: string;
}

declare global {
  interface Window {
    zvDesktop?: DesktopBridge;
    zvSettings?: RuntimeSettings;
  }
}

/** The shell's bridge; absent in an ordinary web page. */
export function desktopBridge(): DesktopBridge | undefined {
  return typeof window === 'undefined' ? undefined : window.zvDesktop;
}

export const isDesktop = (): boolean => desktopBridge()?.isDesktop === true;
