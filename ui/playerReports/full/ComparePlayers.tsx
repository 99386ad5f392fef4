/*
 * Sets the player's numbers against those of another player picked from a list. The caller holds
 * the picked id; this code reads it and reports changes. Once the id leads to a player, his events
 * are taken from the scope, paired with the first player's by type and drawn as duels under both
 * ratings.
 */
import { X } from 'lucide-react';
import { useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import type { MatchEvent, Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { Duel, TeamFaces } from '../../figures/Duel';
import { PlayerSelect } from '../../figures/PlayerSelect';
import { ReportSection } from '../../figures/reportBlocks';
import { isPassType } from '../../model/eventTypes';
import { scoreText } from '../../model/format';
import type { RatedBoard } from '../../model/ratings/playerRating';
import { eventReceiverId } from '../links/linkedActions';
import type { PlayerReportData } from '../playerReportData';
import { comparePlayers } from './comparisons';

interface ComparePlayersProps
  extends Pick<PlayerReportData, 'player' | 'events' | 'scopeEvents' | 'allPlayers'> {
  /**
   * Rates both players, so the two overall scores come from the same source.
   */
  board: RatedBoard;
  /** The empty text for nobody. */
  otherId: string;
  /**
   * Gets the empty text when the choice is cleared.
   */
  onOtherChange: (playerId: string) => void;
}

/** The player beside anybody else of the match. */
export function ComparePlayers({ otherId, onOtherChange, ...compared }: ComparePlayersProps) {
  const pick = usePick();
  // The choice outlives the player shown, so its id may be missing from `allPlayers`. Then the
  // select is empty, the clear button is gone and the hint appears.
  const other = compared.allPlayers.find(({ id }) => id === otherId);
  const title = pick('Compare With Another Player', 'قارن مع لاعب آخر');
  return (
    <ReportSection
      title={title}
      extra={
        <span className="flex items-center gap-1">
          <PlayerSelect
            value={other ? otherId : ''}
            onChange={onOtherChange}
            // Who is compared with himself must see it.
            exceptId={otherId === compared.player.id ? undefined : compared.player.id}
            label={title}
            className="w-44"
          />
          {other && (
            <Button variant="ghost" size="sm" icon={<X />} onClick={() => onOtherChange('')}>
              {pick('Clear', 'مسح')}
            </Button>
          )}
        </span>
      }
    >
      {other ? (
        <Comparison {...compared} other={other} />
      ) : (
        <p className="text-muted-foreground">
          {pick('Choose a player of either team.', 'اختر لاعباً من أحد الفريقين.')}
        </p>
      )}
    </ReportSection>
  );
}

/**
 * The raw id is replaced by the player found, so the comparison never has to deal with nobody.
 */
type ComparisonProps = Omit<ComparePlayersProps, 'otherId' | 'onOtherChange'> & { other: Player };

const receivedBy = (id: string, events: readonly MatchEvent[]) =>
  events.filter((event) => isPassType(event.type) && eventReceiverId(event) === id);

function Comparison({ player, other, events, scopeEvents, board }: ComparisonProps) {
  const pick = usePick();
  const { lang } = useLang();
  // Taken from the scope, because `events` holds the first player's events.
  const theirs = useMemo(
    () => scopeEvents.filter(({ playerId }) => playerId === other.id),
    [scopeEvents, other.id],
  );
  const rows = useMemo(() => comparePlayers(events, theirs, lang), [events, theirs, lang]);
  // Searched in the whole scope, since a received pass may be logged under another player. The
  // order is player, then other, and there are always two lists, so reading 0 and 1 below holds.
  const received = useMemo(
    () => [player.id, other.id].map((id) => receivedBy(id, scopeEvents)),
    [player.id, other.id, scopeEvents],
  );
  // Value and events come from one list, so the number matches the events handed over with it.
  const duel = (key: string, label: string, own: readonly MatchEvent[], opposite: readonly MatchEvent[]) => (
    <Duel
      key={key}
      label={<bdi>{label}</bdi>}
      home={{ value: own.length, events: own }}
      away={{ value: opposite.length, events: opposite }}
    />
  );
  const face = (one: Player) => ({
    name: one.name,
    value: scoreText(board.ratingOf(one).overall),
    word: pick('Rating', 'التقييم'),
  });
  return (
    <>
      <TeamFaces home={face(player)} away={face(other)} label={pick('vs', 'ضد')} />
      {duel('touches', pick('Touches', 'اللمسات'), events, theirs)}
      {duel('received', pick('REC Passes', 'تمريرات مستلمة'), received[0]!, received[1]!)}
      <div className="mt-3 border-t pt-2">
        {rows.map(({ type, label, own, other: opposite }) => duel(type, label, own, opposite))}
      </div>
    </>
  );
}
