import { useMemo } from 'react';
import { Select, type SelectOption } from '../core/controls/Select';
import { useLang, usePick } from '../core/texts/lang';
import { playerLabelIn } from '../model/playerLabel';
import { useMatchPart } from '../session/MatchContext';
import { useNamedMatch } from './useNamedMatch';

interface PlayerSelectProps {
  /** A player's id, or the empty text. */
  value: string;
  onChange: (playerId: string) => void;
  /** Who is not offered. */
  exceptId?: string;
  label?: string;
  /** `onChange` leads to the player, also when he is chosen again. */
  leadsToPlayer?: boolean;
  className?: string;
}

/** One player of either team, or none. */
export function PlayerSelect({
  value,
  onChange,
  exceptId,
  label,
  leadsToPlayer,
  className,
}: PlayerSelectProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { homeTeam, awayTeam } = useNamedMatch();
  const name = label ?? pick('Select a player for stats & reports', 'اختر لاعباً لإحصائياته وتقاريره');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const options = useMemo((): SelectOption<string>[] => {
    const group = (players: typeof homePlayers, heading: string) =>
      players
        .filter(({ id }) => id !== exceptId)
        .map((player, index) => ({
          value: player.id,
          // As a block it is cut at the end of the name, also where the page runs the other way.
          label: <bdi className="block truncate">{playerLabelIn(player, lang)}</bdi>,
          heading: index === 0 && <bdi>{heading}</bdi>,
        }));
    return [
      { value: '', label: `— ${pick('Select a player', 'اختر لاعباً')} —` },
      ...group(homePlayers, homeTeam.name || pick('Home', 'المضيف')),
      ...group(awayPlayers, awayTeam.name || pick('Away', 'الضيف')),
    ];
  }, [homePlayers, awayPlayers, homeTeam.name, awayTeam.name, exceptId, lang, pick]);
  return (
    <Select
      size="sm"
      value={value}
      onChange={onChange}
      options={options}
      label={name}
      title={name}
      tellsSameChoice={leadsToPlayer}
      className={className}
    />
  );
}
