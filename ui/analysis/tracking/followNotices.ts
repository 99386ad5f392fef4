/*
 * Turns the result of a run into the notices to show, in their order. An error gives one notice
 * alone. Otherwise points without a player come first, followed by either the earliest loss or the
 * success, so the list is never empty.
 */
import type { Notice } from '../../core/texts/notice';
import { type FollowPlan, followedUntil } from './followPlan';
import { UNREADABLE } from './screenFrame';
import type { PlayerTrackResult, TrackingError } from './trackPlayers';

/**
 * The Record type demands a text for each kind of error, so a new kind does not compile without
 * one.
 */
const ERRORS: Record<TrackingError, Notice> = {
  aborted: { kind: 'info', en: 'Tracking cancelled', ar: 'تم إلغاء التتبع' },
  tainted: UNREADABLE,
  'no-player': {
    kind: 'error',
    en: 'No player found under the drawing — draw on his feet',
    ar: 'لا يوجد لاعب تحت الرسم — ارسم عند قدميه',
  },
  load: { kind: 'error', en: 'Could not load the video for tracking', ar: 'تعذّر تحميل الفيديو للتتبع' },
};

/** What to tell of a run that has ended. */
export function followNotices(
  plan: FollowPlan,
  { error, tracks, lost, missing }: PlayerTrackResult,
): Notice[] {
  if (error) return [ERRORS[error]];
  const notices: Notice[] = [];
  const alone = missing.length;
  if (alone > 0) {
    notices.push({
      kind: 'warning',
      en: `${alone === 1 ? '1 point had no player under it' : `${alone} points had no player under them`} — move onto the player's feet and track again`,
      ar: `نقاط بلا لاعب تحتها: ${alone} — حرّكها إلى قدمي اللاعب ثم أعد التتبع`,
    });
  }
  if (lost.length > 0) {
    // Only the earliest loss is told: 11.04 and 12 give "11.0". On an empty list the minimum would
    // be Infinity, hence the check above.
    const seconds = Math.min(...lost.map(({ t }) => t)).toFixed(1);
    notices.push({
      kind: 'warning',
      en: `Player lost at ${seconds}s — drag the drawing onto him there, then right-click it: "Continue tracking from here"`,
      ar: `فُقد اللاعب عند ${seconds}ث — اسحب الرسم إليه هناك، ثم انقره بالزر الأيمن: «متابعة التتبع من هنا»`,
    });
    // A run in which somebody was lost is not told as a success as well.
    return notices;
  }
  const count = Object.keys(tracks).length;
  // Measured to the end of the longest track: a start at 10 with tracks ending at 13 and 11 gives
  // "3.0".
  const seconds = (followedUntil(plan, tracks) - plan.startT).toFixed(1);
  notices.push({
    kind: 'success',
    en: `${count === 1 ? 'Player' : `${count} players`} tracked for ${seconds}s`,
    ar: count === 1 ? `تم تتبع اللاعب لمدة ${seconds}ث` : `تم التتبع لمدة ${seconds}ث — اللاعبون: ${count}`,
  });
  return notices;
}
