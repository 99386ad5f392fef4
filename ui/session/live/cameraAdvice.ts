/*
 * Turns the name of the error with which a camera failed to open into advice in both languages. A
 * refusal has three answers, as the switch that has to be changed lies in the browser, in the
 * system's settings or, on a Mac, with the program that started the application. The texts are
 * fixed, except the one for 'unsupported', which is built at each call because it names the host.
 */
import { webOrigin } from '../../core/data/backendClient';
import { isDesktop } from '../../core/page/desktop';
import type { InBothLanguages } from '../../core/texts/lang';

const BLOCKED_IN_BROWSER = {
  en: 'Camera blocked. Click the lock icon near the URL → Camera → Allow, then try again.',
  ar: 'المتصفح رفض الكاميرا. من أيقونة القفل بجانب الرابط → Camera → Allow، ثم أعد المحاولة.',
};
/** The application itself has allowed the camera, and has no address line. */
const BLOCKED_BY_SYSTEM = {
  en: "Camera blocked. Allow it for this application in the system's privacy settings.",
  ar: 'الكاميرا محظورة. اسمح بها لهذا التطبيق من إعدادات الخصوصية في النظام.',
};
/** macOS asks for, and lists, the program from which the application was started. */
const BLOCKED_BY_MAC = {
  en: 'Camera blocked. In System Settings → Privacy & Security → Camera, allow the program that started this application, such as Terminal. Then start both again.',
  ar: 'الكاميرا محظورة. من إعدادات النظام ← الخصوصية والأمن ← الكاميرا، اسمح للبرنامج الذي شُغّل منه هذا التطبيق، مثل Terminal، ثم شغّلهما من جديد.',
};
const NOT_FOUND = {
  en: 'No camera found. Enable the laptop camera in Windows privacy settings.',
  ar: 'لم يجد المتصفح أي كاميرا. تأكد أن كاميرا اللابتوب مفعّلة في إعدادات ويندوز.',
};
const IN_USE = {
  en: 'Camera is in use by another app (Zoom/Teams/DroidCam). Close it and retry.',
  ar: 'الكاميرا مشغولة بتطبيق آخر (Zoom/Teams/DroidCam). أغلقه ثم أعد المحاولة.',
};
const TOO_LATE = {
  en: 'Camera open timed out. Close apps using it, then allow access again.',
  ar: 'انتهت مهلة فتح الكاميرا. أغلق البرامج التي تستخدمها ثم اضغط السماح مرة أخرى.',
};
const ASK = {
  en: 'Click “Allow camera” when the browser asks for permission.',
  ar: 'اضغط «السماح بالكاميرا» عندما يطلب المتصفح الإذن.',
};

/**
 * Scheme and path are dropped, a port stays. An origin that cannot be parsed is shown as it
 * stands, since `new URL` would throw.
 */
const host = () => (URL.canParse(webOrigin) ? new URL(webOrigin).host : webOrigin);

/** What the user can do when no camera opens. */
export function cameraAdvice(errorCode: string | undefined): InBothLanguages {
  switch (errorCode) {
    case 'NotAllowedError':
    case 'PermissionDeniedError':
      // This has to be asked first: a browser on a Mac also has "Macintosh" in its user agent, and
      // its user needs the lock icon.
      if (!isDesktop()) return BLOCKED_IN_BROWSER;
      return navigator.userAgent.includes('Macintosh') ? BLOCKED_BY_MAC : BLOCKED_BY_SYSTEM;
    case 'NotFoundError':
    case 'DevicesNotFoundError':
      return NOT_FOUND;
    case 'NotReadableError':
    case 'TrackStartError':
      return IN_USE;
    case 'TimeoutError':
      return TOO_LATE;
    case 'unsupported':
      return {
        en: `Open the site over HTTPS (${host()}), not a local file.`,
        ar: `افتح الموقع عبر HTTPS (${host()}) وليس ملفًا محليًا.`,
      };
    // An undefined code ends here too, as does any name that is not listed, such as
    // OverconstrainedError.
    default:
      return ASK;
  }
}
