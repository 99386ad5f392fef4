import type { MatchEvent } from '../../core/data/records';
import { HB_HALF_LENGTH_SEC, hbMatchClock, liveStamp } from '../../model/handballLive/matchClock';
import { HALF_OPTIONS, isHalfStartMarker, ownHalf } from '../../model/stats/halfMarkers';
import { halfAt, type MatchFilm, type MatchHalf, videoStart } from '../../model/stats/matchFilm';
import type { EventPatches } from '../../session/match/eventPatch';

/** Nobody starts two boards at the very same moment. */
const SAME_SECONDS = 10;
export const isSameMoment = (one = 0, other = 0) => Math.abs(one - other) <= SAME_SECONDS;

const NOTE_THEIR_HALF = ['substitution', 'stoppage'];

const withValues = ({ subTags = [] }: MatchEvent, values: Readonly<Record<string, string>>) => ({
  subTags: subTags.map((tag) => ({ ...tag, value: values[tag.category] ?? tag.value })),
});

/**
 * Some events note their half, those of the live board their clock as well. This corrects what lies in the half by now and
 * was noted before its start was put right.
 */
export function restamped(
  events: readonly MatchEvent[],
  before: MatchFilm,
  after: MatchFilm,
  half: MatchHalf,
): EventPatches {
  const patches = new Map<string, { subTags: NonNullable<MatchEvent['subTags']> }>();
  /** In each video, the last one whose clock was right. */
  const known = new Map<string, { at: number; seconds: number }>();
  /** What the clock showed at the kick-off of a half that was started too early. */
  let shownAtKickOff: number | undefined;
  // The seconds of each file begin anew.
  const secondOf = ({ timestamp, videoId }: MatchEvent) => timestamp + videoStart(after, videoId);
  for (const event of events.toSorted((a, b) => secondOf(a) - secondOf(b))) {
    const id = event.videoId || after.firstVideoId;
    const [was, is] = [before.videos.get(id), after.videos.get(id)];
    const { timestamp: at } = event;
    if (!was || !is || isHalfStartMarker(event) || halfAt(is, at).half !== half) continue;
    const stamp = liveStamp(event);
    if (!stamp) {
      const isOther = NOTE_THEIR_HALF.includes(event.type) && (ownHalf(event) ?? half) !== half;
      if (isOther) patches.set(event.id, withValues(event, { Half: HALF_OPTIONS[half - 1]! }));
      continue;
    }
    const { kickOff } = halfAt(is, at);
    const old = was.halves.find((one) => one.half === stamp.half);
    // At 0:00 it was waiting for its start.
    const hasStarted = stamp.half === half && stamp.seconds > 0;
    if (half > 2 || (hasStarted && (!old || isSameMoment(old.kickOff, kickOff)))) {
      known.set(id, { at, seconds: stamp.seconds });
      continue;
    }
    const secondsAt = (second: number) => {
      const last = known.get(id);
      return last ? last.seconds + second - last.at : second - kickOff;
    };
    // Its clock was running: the pauses since the start that it knew stay in it.
    const hasRun = old && stamp.seconds > 0 && stamp.seconds < HB_HALF_LENGTH_SEC;
    const isSameStart = hasRun && (stamp.half === half || old.kickOff >= kickOff);
    // It may have stood until the kick-off: the first tag after that tells.
    if (isSameStart && old.kickOff < kickOff && at >= kickOff)
      shownAtKickOff ??= Math.max(0, stamp.seconds - (at - kickOff));
    const seconds = !isSameStart
      ? secondsAt(at)
      : old.kickOff > kickOff
        ? stamp.seconds + secondsAt(old.kickOff)
        : stamp.seconds - (shownAtKickOff ?? kickOff - old.kickOff);
    const clock = hbMatchClock(half, Math.min(HB_HALF_LENGTH_SEC, Math.round(seconds)));
    if (clock !== hbMatchClock(stamp.half, stamp.seconds))
      patches.set(event.id, withValues(event, { HbHalf: String(half), HbClock: String(clock) }));
  }
  return patches;
}
