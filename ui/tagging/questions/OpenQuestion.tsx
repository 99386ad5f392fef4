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

function PlayerQuestion({
  press,
  ask,
}: {
  press: PressControls;
  ask: NonNullable<PressState['playerPick']>;
}) {
  const pick = usePick();
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const players = squads[ask.teamId];
  const hasReceiver = players.length > 1;
  return (
    <PlayerPickerModal
      players={players}
      title={
        hasReceiver
          ? pick('Who made the pass?', 'اللاعب الذي قام بالتمرير')
          : pick('Who did it?', 'اللاعب الذي قام بالحدث')
      }
      subtitle={pick(translateLabel(ask.type, 'en'), translateLabel(ask.type, 'ar'))}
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
  const requireEnd = button !== undefined && locationModeOf(button) === 'double';
  const type = (lang: 'en' | 'ar') => translateLabel(ask.type, lang);
  return (
    <PitchLocationPicker
      sport={sport}
      requireEnd={requireEnd}
      title={
        requireEnd
          ? pick(`Event place: ${type('en')} (two points)`, `موقع الحدث: ${type('ar')} (نقطتان)`)
          : pick(`Event place: ${type('en')} (one point)`, `موقع الحدث: ${type('ar')} (نقطة واحدة)`)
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
  const { playerPick, pitchPick, detailedFlow } = useStore(press.desk.state, (now) => now);
  const props = { press, boards };
  if (playerPick) return <PlayerQuestion key={playerPick.eventId} press={press} ask={playerPick} />;
  if (pitchPick) return <PlaceQuestion key={pitchPick.eventId} {...props} ask={pitchPick} />;
  return detailedFlow && <PlayerFlow {...props} request={detailedFlow} />;
}
