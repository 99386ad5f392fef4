import { useMemo } from 'react';
import { Select, type SelectOption } from '../core/controls/Select';
import { usePick } from '../core/texts/lang';
import { playerLabel } from '../model/subTagStats';
import { useMatchPart } from '../session/MatchContext';

interface PlayerSelectProps {
  /** A player's id, or the empty text. */
  value: string;
  onChange: (playerId: string) => void;
  className?: string;
}

/** One player of either team, or none. */
export function PlayerSelect({ value, onChange, className }: PlayerSelectProps) {
  const pick = usePick();
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const options = useMemo((): SelectOption<string>[] => {
    const group = (players: typeof homePlayers, heading: string) =>
      players.map((player, index) => ({
        value: player.id,
        label: <bdi>{playerLabel(player)}</bdi>,
        heading: index === 0 && heading,
      }));
    return [
      { value: '', label: `— ${pick('Select a player', 'اختر لاعباً')} —` },
      ...group(homePlayers, pick('Home', 'المضيف')),
      ...group(awayPlayers, pick('Away', 'الضيف')),
    ];
  }, [homePlayers, awayPlayers, pick]);
  return (
    <Select
      size="sm"
      value={value}
      onChange={onChange}
      options={options}
      label={pick('Select a player for stats & reports', 'اختر لاعباً لإحصائياته وتقاريره')}
      title={pick('Select a player for stats & reports', 'اختر لاعباً لإحصائياته وتقاريره')}
      className={className}
    />
  );
}
