/*
 * Shows how a player's shots ended: a row of chips with counts, and below it a pitch picture with
 * markers. Events come from the prop or, without it, from the filtered events of the match; they
 * are narrowed first to shots, then to shots with a location. The chips count all the shots while
 * the picture gets only the located ones, so the two may differ. If no shot can be placed, a
 * sentence stands where the picture would be.
 */
import { useCallback, useMemo } from 'react';
import { cx } from '../../core/cx';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { MarkedPicture } from '../../figures/pictures/MarkedPicture';
import { inkStyle, ReportSection } from '../../figures/reportBlocks';
import type { PictureOptions } from '../../model/images/canvas';
import {
  renderShotMap,
  SHOT_MAP_SIZE,
  SHOT_OUTCOME_MARKERS,
  shotMapMarkers,
} from '../../model/images/shotMap';
import { isShot, MARKER_SHAPE_GLYPHS, SHOT_OUTCOME_LEGEND, shotOutcomeOf } from '../../model/stats/shots';
import { isLocated } from '../../model/stats/zones';
import { useMatchPart } from '../../session/MatchContext';

interface ShotOutcomeMapProps {
  /** What the match shows, if left out. */
  scopedEvents?: readonly MatchEvent[];
  /**
   * False leaves out the picture even when shots carry a location; the chips stay.
   */
  hasLocation?: boolean;
}

/** These show also when no shot ended so. */
const ALWAYS_SHOWN = ['Goal', 'On Target', 'Off Target'];

/** From where a player shot, and how each shot ended. Nothing without a shot. */
export function ShotOutcomeMap({ scopedEvents, hasLocation = true }: ShotOutcomeMapProps) {
  const pick = usePick();
  const filteredEvents = useMatchPart('filteredEvents');
  const { sport } = useMatchPart('match');
  // An empty list counts as given: the section then disappears instead of falling back to the
  // whole match.
  const events = scopedEvents ?? filteredEvents;
  const shots = useMemo(() => events.filter(isShot), [events]);
  const located = useMemo(() => (hasLocation ? shots.filter(isLocated) : []), [shots, hasLocation]);
  const markers = useMemo(() => shotMapMarkers(located), [located]);
  // The caller adds the scale when it draws. The function stays the same until the located shots
  // or the sport change.
  const draw = useCallback(
    (scale: PictureOptions) => renderShotMap(located, { sport, ...scale }),
    [located, sport],
  );
  // Has to stay below the hooks: React needs the same hooks at each render, also when a filter
  // takes the last shot away.
  if (shots.length === 0) return null;
  const title = pick('Shot Map · Outcome', 'خريطة التسديدات · النتائج');
  return (
    <ReportSection
      title={title}
      extra={pick(`${shots.length} ${shots.length === 1 ? 'shot' : 'shots'}`, `التسديدات: ${shots.length}`)}
    >
      <OutcomeChips shots={shots} />
      {located.length > 0 ? (
        <MarkedPicture size={SHOT_MAP_SIZE} draw={draw} markers={markers} label={title} />
      ) : (
        <p className="text-muted-foreground text-xs">
          {pick(
            'No pitch locations — outcomes above are from Outcome sub-tags.',
            'لا مواقع على الملعب — النتائج أعلاه من التاج الفرعي «النتيجة».',
          )}
        </p>
      )}
    </ReportSection>
  );
}

/** How the shots ended, in the colours and shapes of their markers: the map needs no other legend. */
function OutcomeChips({ shots }: { shots: readonly MatchEvent[] }) {
  const { lang } = useLang();
  return (
    <ul className="mb-2 flex flex-wrap gap-x-3.5 gap-y-1 text-xs">
      {SHOT_OUTCOME_LEGEND.map(({ id, shape, ...names }) => {
        // The number on the chip and the clips behind it are this one list, so they cannot
        // disagree.
        const ended = shots.filter((shot) => shotOutcomeOf(shot) === id);
        // With two shots that were both goals, Goal shows 2, On Target and Off Target stay at 0
        // and dimmed, and the other outcomes have no chip.
        if (ended.length === 0 && !ALWAYS_SHOWN.includes(id)) return null;
        return (
          <li key={id} className={cx(ended.length === 0 && 'opacity-45')}>
            <ClipFigure events={ended} name={names[lang]}>
              <span className="text-ink" style={inkStyle(SHOT_OUTCOME_MARKERS[id].color)} aria-hidden>
                {MARKER_SHAPE_GLYPHS[shape]}
              </span>{' '}
              {names[lang]} <b className="font-semibold tabular-nums">{ended.length}</b>
            </ClipFigure>
          </li>
        );
      })}
    </ul>
  );
}
