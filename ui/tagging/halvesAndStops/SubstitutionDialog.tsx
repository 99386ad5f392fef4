import { useState } from 'react';
import { Field } from '../../core/controls/Field';
import { Select } from '../../core/controls/Select';
import type { Player, TeamSide } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { playerLabelIn } from '../../model/playerLabel';
import { translatePositionWord } from '../../model/uiLabels';
import { useMatchPart } from '../../session/MatchContext';
import { ChoiceField, NumberField, PeriodDialog, typedNumber, useOnOpen } from './PeriodDialog';
import { SUBSTITUTION_IMPACTS, SUBSTITUTION_REASONS, type SubstitutionSubmit } from './periodEvents';

interface SubstitutionDialogProps {
  open: boolean;
  onClose: () => void;
  homePlayers: readonly Player[];
  awayPlayers: readonly Player[];
  selectedTeamId: TeamSide;
  /** Of the match, at the playhead. */
  currentMinute: number;
  minuteError?: string;
  onSubmit: (substitution: SubstitutionSubmit) => boolean;
}

interface PlayerFieldProps {
  label: string;
  placeholder: string;
  players: readonly Player[];
  value: string;
  onChange: (playerId: string) => void;
}

function PlayerField({ label, placeholder, players, value, onChange }: PlayerFieldProps) {
  const { lang } = useLang();
  return (
    <Field label={label}>
      <Select
        value={value}
        onChange={onChange}
        placeholder={placeholder}
        options={players.map((player) => ({
          value: player.id,
          label: <bdi>{playerLabelIn(player, lang)}</bdi>,
        }))}
      />
    </Field>
  );
}

export function SubstitutionDialog({
  open,
  onClose,
  homePlayers,
  awayPlayers,
  selectedTeamId,
  currentMinute,
  minuteError,
  onSubmit,
}: SubstitutionDialogProps) {
  const pick = usePick();
  const { t, lang } = useLang();
  const { homeTeam, awayTeam } = useMatchPart('match');
  const teamName = ({ name }: { name: string }, side: string) => (
    <bdi>{translatePositionWord(name, lang) || side}</bdi>
  );
  const [teamId, setTeamId] = useState(selectedTeamId);
  const [minute, setMinute] = useState('');
  const [playerOffId, setPlayerOff] = useState('');
  const [playerOnId, setPlayerOn] = useState('');
  const [reason, setReason] = useState<SubstitutionSubmit['reason']>('Tactical');
  const [impact, setImpact] = useState<SubstitutionSubmit['impact']>('Neutral');

  const clearPlayers = () => {
    setPlayerOff('');
    setPlayerOn('');
  };
  useOnOpen(open, () => {
    setTeamId(selectedTeamId);
    setMinute(String(currentMinute));
    clearPlayers();
  });

  const squad = teamId === 'home' ? homePlayers : awayPlayers;
  const submit = () =>
    onSubmit({ teamId, playerOffId, playerOnId, minute: typedNumber(minute), reason, impact });
  return (
    <PeriodDialog
      open={open}
      onClose={onClose}
      title={pick('Substitution', 'تبديل')}
      canSave={Boolean(playerOffId && playerOnId)}
      onSave={submit}
    >
      <Field label={pick('Team', 'الفريق')}>
        <Select
          value={teamId}
          onChange={(side) => {
            setTeamId(side);
            clearPlayers();
          }}
          options={[
            { value: 'home', label: teamName(homeTeam, t('home')) },
            { value: 'away', label: teamName(awayTeam, t('away')) },
          ]}
        />
      </Field>
      <NumberField
        label={pick('Minute', 'الدقيقة')}
        value={minute}
        onChange={setMinute}
        error={minuteError}
      />
      <PlayerField
        label={pick('Player Off', 'اللاعب الخارج')}
        placeholder={pick('Who goes off?', 'اختر اللاعب الخارج')}
        players={squad}
        value={playerOffId}
        onChange={(id) => {
          setPlayerOff(id);
          if (id === playerOnId) setPlayerOn('');
        }}
      />
      <PlayerField
        label={pick('Player On', 'اللاعب الداخل')}
        placeholder={pick('Who comes on?', 'اختر اللاعب الداخل')}
        players={squad.filter(({ id }) => id !== playerOffId)}
        value={playerOnId}
        onChange={setPlayerOn}
      />
      <ChoiceField
        label={pick('Reason', 'السبب')}
        value={reason}
        onChange={setReason}
        options={SUBSTITUTION_REASONS}
      />
      <ChoiceField
        label={pick('Impact', 'التأثير')}
        value={impact}
        onChange={setImpact}
        options={SUBSTITUTION_IMPACTS}
      />
    </PeriodDialog>
  );
}
