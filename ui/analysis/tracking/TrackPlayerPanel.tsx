/*
 * Offers the controls for following the players under one drawing, and picks them by its state:
 * without anchors there is only a hint, with anchors there are durations, and buttons to continue
 * or to remove the tracks where those apply. Progress and the chosen duration live in the store of
 * `following`, while the second at which the video stands comes from the match clock. Every start
 * goes through the local follow(), which closes the panel first and then hands over to the
 * tracking.
 */
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import type { DrawingElement } from '../../drawing/drawingElement';
import { hasFollowAnchors, hasFollowTrack } from '../../drawing/follow/applyFollowTracks';
import { useMatchClockStore } from '../../session/MatchContext';
import { Section } from '../controls/Section';
import { Toggles } from '../controls/Toggles';
import { canContinue, type FollowMode } from './followPlan';
import type { FollowTracking } from './followTracking';
import { TRACK_DURATIONS, type TrackDuration } from './trackingWindow';

interface TrackPlayerPanelProps {
  element: DrawingElement;
  following: FollowTracking;
  /** Called before anything is followed: that happens on the picture. */
  onClose: () => void;
}

/** Lets a drawing run with its players. */
export function TrackPlayerPanel({ element, following, onClose }: TrackPlayerPanelProps) {
  const pick = usePick();
  const { progress, duration } = useStore(following.state, (now) => now);
  // Read from the clock so that the continue button comes and goes as the video moves: with tracks
  // that start at 10, it shows only after 10.1.
  const time = useStore(useMatchClockStore(), (now) => now.currentTime);
  const isTracked = hasFollowTrack(element);
  // Counts the stored anchors, tracked or not. Fewer may be followed in a run, as planFollowing
  // leaves out seeds more than 0.3 seconds from its start.
  const count = Object.keys(element.follow ?? {}).length;
  // Compared with null because a run begins at progress 0, which a plain truth test would take for
  // idle.
  const isBusy = progress !== null;

  function follow(seconds: TrackDuration, mode: FollowMode) {
    onClose();
    // Not awaited: the run goes on after the panel has closed, and its outcome is told by notices.
    void following.follow(element.id, seconds, mode);
  }

  return (
    <Section>
      <header className="flex items-center justify-between">
        <h3 className="font-semibold text-xs">{pick('Track player', 'تتبع اللاعب')}</h3>
        {isTracked && <Badge tone="primary">{pick('Tracked', 'متتبَّع')}</Badge>}
      </header>
      {!hasFollowAnchors(element) ? (
        <p className="text-muted-foreground text-xs">
          {pick(
            'Draw on a player first so the drawing recognises him',
            'ارسم على لاعب أولاً ليتعرّف عليه الرسم',
          )}
        </p>
      ) : (
        <>
          <p className="text-muted-foreground text-xs">
            {pick(
              `${count} ${count === 1 ? 'player' : 'players'} · ${isTracked ? 'Re-track for' : 'Duration'}:`,
              `اللاعبون: ${count} · ${isTracked ? 'إعادة التتبع لمدة' : 'المدة'}:`,
            )}
          </p>
          <fieldset disabled={isBusy} className="grid gap-1.5">
            <Toggles
              label={pick('Duration', 'المدة')}
              options={TRACK_DURATIONS.filter((seconds) => seconds > 0).map((seconds) => ({
                label: pick(`${seconds}s`, `${seconds}ث`),
                isOn: seconds === duration,
                // A press starts at once, from the seeds. The duration 0 is filtered out of this
                // row because it means "until the end" and has its own button below.
                onPress: () => follow(seconds, 'fresh'),
              }))}
            />
            <Button size="sm" aria-pressed={duration === 0} onClick={() => follow(0, 'fresh')}>
              {pick('Until the end (or until lost)', 'حتى النهاية (أو حتى فقدانه)')}
            </Button>
            {canContinue(element, time) && (
              <Button size="sm" onClick={() => follow(duration, 'continue')}>
                {duration === 0
                  ? pick('Continue tracking from here to the end', 'متابعة التتبع من هنا حتى النهاية')
                  : pick(`Continue tracking from here (${duration}s)`, `متابعة التتبع من هنا (${duration}ث)`)}
              </Button>
            )}
          </fieldset>
          {isTracked && (
            <Button
              size="sm"
              variant="ghost"
              className="text-danger-text hover:text-danger-text"
              onClick={() => {
                onClose();
                // Drops the tracks but keeps the seeds, so the drawing can be followed again
                // later.
                following.forget(element.id);
              }}
            >
              {pick('Remove tracking', 'إزالة التتبع')}
            </Button>
          )}
        </>
      )}
    </Section>
  );
}
