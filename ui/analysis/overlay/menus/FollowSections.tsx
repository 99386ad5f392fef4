/*
 * Joins the panels for following players to the open style menu, and adds the panel for links when
 * the drawing is a link with points. The panels report back through callbacks, which close the
 * menu first and then act on the canvas. The link panel works on the element itself, while the
 * tracking panel gets it together with its tied players.
 */
import { useStore } from '../../../core/store';
import { showNotice } from '../../../core/texts/notice';
import type { DrawingElement } from '../../../drawing/drawingElement';
import { applyFollowTracksToElement } from '../../../drawing/follow/applyFollowTracks';
import { withTiedPlayers } from '../../../drawing/tactical/tiedPlayers';
import { useMatchClockStore } from '../../../session/MatchContext';
import { PitchCalibrationPanel } from '../../calibration/PitchCalibrationPanel';
import type { PitchStore } from '../../calibration/pitchStore';
import type { FollowTracking } from '../../tracking/followTracking';
import { PlayerLinkPanel } from '../../tracking/PlayerLinkPanel';
import { linkPlayerAt, withoutLinkPlayer } from '../../tracking/playerLink';
import { TrackPlayerPanel } from '../../tracking/TrackPlayerPanel';
import { changeElements, type StyleMenu, withUndoStep } from '../canvasState';
import { restyle } from '../commands';
import type { DrawingCanvas } from '../drawingCanvas';
import { NOTICES } from '../notices';
import { closeMenu } from './styling';

export interface FollowSectionsProps {
  canvas: DrawingCanvas;
  following: FollowTracking;
  pitch: PitchStore;
}

/** What the style menu offers for the players under a drawing. */
export function FollowSections({
  canvas,
  following,
  pitch,
  menu,
  element,
}: FollowSectionsProps & { menu: StyleMenu; element: DrawingElement }) {
  // Subscribes to the clock, so that the pressed player below is worked out anew as the time
  // moves.
  const time = useStore(useMatchClockStore(), (now) => now.currentTime);
  const whole = withTiedPlayers(
    element,
    useStore(canvas.state, (now) => now.elements),
  );
  const close = () => canvas.change((now) => closeMenu(now, 'keep'));
  const isLink = element.tool === 'connect-nodes' && Boolean(element.points?.length);
  // The link is placed at the current time before it is compared with the pressed point, as its
  // players may have moved. The result is null where no player was pressed, and the panel then
  // gets no onRemove.
  const pressed = isLink ? linkPlayerAt(applyFollowTracksToElement(element, time), menu.at) : null;

  function addPlayer() {
    close();
    // The player is chosen by a later press; linkId remembers which link he belongs to.
    canvas.change((now) => ({ ...now, picking: { for: 'player', linkId: element.id } }));
    showNotice(NOTICES.addPlayer);
  }
  function removePlayer(index: number) {
    close();
    // The undo step is set before the change, so that it holds the link with the player still in
    // it.
    canvas.change((now) =>
      changeElements(withUndoStep(now), [element.id], (link) => withoutLinkPlayer(link, index)),
    );
  }
  return (
    <>
      <TrackPlayerPanel element={whole} following={following} onClose={close} />
      {isLink && (
        <PlayerLinkPanel
          link={element}
          onShowMeters={(showMeters) => canvas.change((now) => restyle(now, () => ({ showMeters })))}
          onAdd={addPlayer}
          onRemove={pressed === null ? undefined : () => removePlayer(pressed)}
          calibration={
            <PitchCalibrationPanel
              pitch={pitch}
              onCalibrate={(rectangle) => {
                // The menu is closed before the calibration starts.
                close();
                canvas.calibrate(rectangle);
              }}
            />
          }
        />
      )}
    </>
  );
}
