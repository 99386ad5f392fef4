import { toast } from 'sonner';
import type { Language } from '../data/records';
import { createStore } from '../store';
import { isolated } from './direction';
import { type InBothLanguages, marked, readStoredLanguage, textFor } from './lang';

/** A short message over the screen. Its reader must understand it, so it comes in both languages. */
export interface Notice extends InBothLanguages {
  /** "loading" stays until another with its id takes its place. */
  kind: 'success' | 'info' | 'warning' | 'error' | 'loading';
  detail?: InBothLanguages;
  /** In place of the detail, what nobody translates: the name of a file, a failure's own words. */
  quote?: string | null;
  /** A button beside the text, such as "Undo". Pressing it takes the notice away. */
  action?: InBothLanguages & { run: () => void };
  durationMs?: number;
  /** A notice takes the place of the one with the same id. */
  id?: string;
}

const LINE_MS = { error: 6000, other: 4000 };
/** A button has to be read, and then reached. */
const ACTION_MS = 8000;
/** By then bad news is read, and good news may be that what it complained of is mended. */
const READING_MS = 3000;

/** The notice in the line that the present screen keeps for notices. */
export const noticeInLine = createStore<Notice | null>(null);
let lines = 0;
let timer: ReturnType<typeof setTimeout> | undefined;
/** Unix time until which the notice in the line is thought unread. */
let unreadUntil = 0;

function showInLine(notice: Notice | null) {
  clearTimeout(timer);
  noticeInLine.update(() => notice);
  unreadUntil = Date.now() + (notice?.durationMs ?? READING_MS);
  if (!notice || notice.kind === 'loading') return;
  const usual = notice.kind === 'error' ? LINE_MS.error : LINE_MS.other;
  timer = setTimeout(() => showInLine(null), notice.durationMs ?? (notice.action ? ACTION_MS : usual));
}

const isGoodNews = ({ kind }: Notice) => kind === 'success' || kind === 'info';

/** What is no longer true, or was said on a screen before this one; only bad news stays. */
export function dismissGoodNews() {
  const inLine = noticeInLine.get();
  if (inLine && isGoodNews(inLine)) showInLine(null);
  for (const shown of toast.getToasts()) {
    if ('type' in shown && (shown.type === 'success' || shown.type === 'info')) toast.dismiss(shown.id);
  }
}

/** From now on notices show in a line of the screen, one at a time. Call the answer when the line goes away. */
export function openNoticeLine() {
  if (lines === 0) dismissGoodNews();
  lines += 1;
  return () => {
    lines -= 1;
    const last = noticeInLine.get();
    if (lines > 0 || !last) return;
    showInLine(null);
    // Whoever leaves the screen must still learn what went wrong there.
    if (last.kind === 'error') showNotice(last);
  };
}

/** Good news can be missed, and must not hide bad news that nobody has read. */
function mayReplace(notice: Notice, shown: Notice | null): boolean {
  if (!shown || Date.now() >= unreadUntil) return true;
  if (notice.id !== undefined && notice.id === shown.id) return true;
  if (shown.kind === 'error') return notice.kind === 'error';
  return shown.kind !== 'warning' || !isGoodNews(notice);
}

/** The only way for notices. */
export function showNotice(notice: Notice) {
  if (lines > 0) {
    if (mayReplace(notice, noticeInLine.get())) showInLine(notice);
    return;
  }
  showInToast(notice);
}

function showInToast(notice: Notice) {
  const texts = noticeTexts(notice, readStoredLanguage());
  const { kind, action, durationMs = action && ACTION_MS, id } = notice;
  let isPressed = false;
  const press = (event: { preventDefault: () => void }) => {
    // Else the toast would close after the action, and with it one that the action shows in its place.
    event.preventDefault();
    // While it fades out it still takes clicks.
    if (isPressed) return;
    isPressed = true;
    toast.dismiss(shownId);
    action?.run();
  };
  const shownId = toast[kind](texts.title, {
    id,
    description: texts.description,
    duration: durationMs,
    // Also without one: a toast keeps what the one before it had.
    action: texts.action && { label: texts.action, onClick: press },
  });
}

/** For the button that the line draws. */
export function pressActionInLine() {
  const action = noticeInLine.get()?.action;
  showInLine(null);
  action?.run();
}

export function noticeTexts({ detail, quote, action, ...notice }: Notice, lang: Language) {
  const shown = ({ en, ar }: InBothLanguages) => marked(textFor(lang, en, ar));
  return {
    title: shown(notice),
    description: (detail && shown(detail)) || (quote && lang === 'ar' ? isolated(quote) : quote) || undefined,
    action: action && shown(action),
  };
}

/** Without an id, all notices. */
export function dismissNotice(id?: string) {
  const shown = noticeInLine.get();
  if (shown && (id === undefined || shown.id === id)) showInLine(null);
  toast.dismiss(id);
}
