/*
 * Chooses which question stands over the window from the press state in the store, and joins it to
 * the squads, the sport and the boards. Answers and cancellations go straight to the handlers in
 * press. Nothing is kept here, so a question goes away when the state no longer holds its request.
 */
import { useMemo } from 'react';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import type { TagPanel } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { useMatchPart } from '../../session/MatchContext';
import { findButton, locationModeOf } from '../press/buttonEvent';
import type { PressState } from '../press/pressState';
import { overWindowSubTagSources } from '../press/subTagOffers';
import type { PressControls } from '../press/usePress';
import { DetailedIndividualFlow } from './DetailedIndividualFlow';
import { PitchLocationPicker } from './PitchLocationPicker';
import { PlayerPickerModal } from './PlayerPickerModal';

interface OpenQuestionProps {
  press: PressControls;
  boards: readonly TagPanel[];
}

/** What the user pressed: the type of a button of one's own may be no word. */
const captionOf = (boards: readonly TagPanel[], { btnId, type }: { btnId: string; type: string }) => {
  // An empty label falls back to the type as well, which is why this is not a check for undefined
  // alone.
  const caption = findButton(boards, btnId)?.label || type;
  return { en: translateLabel(caption, 'en'), ar: translateLabel(caption, 'ar') };
};

function PlayerQuestion({
  press,
  boards,
  ask,
}: OpenQuestionProps & { ask: NonNullable<PressState['playerPick']> }) {
  const pick = usePick();
  const caption = captionOf(boards, ask);
  // Both squads are read although one is used: hooks have to run in the same order on each render,
  // whichever side is asked about.
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const players = squads[ask.teamId];
  // A receiver needs a second player. With a squad of one the dialog asks a single question and
  // confirms on the first press.
  const hasReceiver = players.length > 1;
  return (
    <PlayerPickerModal
      players={players}
      title={
        hasReceiver
          ? pick('Who made the pass?', 'اللاعب الذي قام بالتمرير')
          : pick('Who did it?', 'اللاعب الذي قام بالحدث')
      }
      subtitle={pick(caption.en, caption.ar)}
      requireSecond={hasReceiver}
      secondTitle={pick('Who received the pass?', 'اللاعب المستلم للتمريرة')}
      onConfirm={press.confirmPlayerPick}
      onCancel={press.cancelPick}
    />
  );
}

function PlaceQuestion({
  press,
  boards,
  ask,
}: OpenQuestionProps & { ask: NonNullable<PressState['pitchPick']> }) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const button = findButton(boards, ask.btnId);
  // A button that is no longer on the boards counts as one point, so the question can still be
  // answered.
  const requireEnd = button !== undefined && locationModeOf(button) === 'double';
  const caption = captionOf(boards, ask);
  return (
    <PitchLocationPicker
      sport={sport}
      requireEnd={requireEnd}
      title={
        requireEnd
          ? pick(`Event place: ${caption.en} (two points)`, `موقع الحدث: ${caption.ar} (نقطتان)`)
          : pick(`Event place: ${caption.en} (one point)`, `موقع الحدث: ${caption.ar} (نقطة واحدة)`)
      }
      onConfirm={press.confirmPitchLocation}
      onCancel={press.cancelPick}
    />
  );
}

function PlayerFlow({
  press,
  boards,
  request,
}: OpenQuestionProps & { request: NonNullable<PressState['detailedFlow']> }) {
  const { sport } = useMatchPart('match');
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const { btnId } = request;
  // The request is replaced with each answer while btnId stays the same, so the offers are keyed
  // on btnId and not on the request.
  const offers = useMemo(() => overWindowSubTagSources(boards, btnId), [boards, btnId]);
  return (
    <DetailedIndividualFlow
      request={request}
      squads={squads}
      sport={sport}
      {...offers}
      onAnswer={press.answerDetailedFlow}
      onConfirm={press.confirmDetailedIndividualTag}
      onCancel={press.cancelPlayerFlow}
    />
  );
}

/** What a press asks over the window: who did it, then where it was, or both at once. */
export default function OpenQuestion({ press, boards }: OpenQuestionProps) {
  // The whole press state is selected, so any new state object renders this again.
  const { playerPick, pitchPick, detailedFlow } = useStore(press.desk.state, (now) => now);
  const props = { press, boards };
  // A player pick goes before a pitch pick if both are set. The key gives each event a fresh
  // dialog: without it, a first player chosen for one event would still be chosen for the next.
  if (playerPick) return <PlayerQuestion key={playerPick.eventId} {...props} ask={playerPick} />;
  // Keyed for the same reason: the points tapped for one event must not show up in the question
  // about another.
  if (pitchPick) return <PlaceQuestion key={pitchPick.eventId} {...props} ask={pitchPick} />;
  return detailedFlow && <PlayerFlow {...props} request={detailedFlow} />;
}
