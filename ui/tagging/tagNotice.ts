import { dismissNotice, type Notice, showNotice } from '../core/texts/notice';

const NOTICE_MS = 2500;

const TAG_NOTICE = 'tag-notice';

/** The button that was pressed shows before anything is said about it. */
const afterNextFrame = (run: () => void) => void requestAnimationFrame(() => setTimeout(run));

/** Those of other screens too. */
export const dismissNotices = () => afterNextFrame(() => dismissNotice());

export const dismissTagNotice = () => afterNextFrame(() => dismissNotice(TAG_NOTICE));

/** Presses come fast: each notice takes the place of the one before. */
export const showTagNotice = (notice: Notice) =>
  afterNextFrame(() => showNotice({ durationMs: NOTICE_MS, ...notice, id: TAG_NOTICE }));
