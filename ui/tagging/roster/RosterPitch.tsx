import { type MouseEvent, memo, useId, useMemo, useRef } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { Player, TeamSide } from '../../core/data/records';
import { announce } from '../../core/page/windowEvents';
import { usePick } from '../../core/texts/lang';
import { DEFAULT_KIT_COLORS } from '../../model/kitColors';
import { normalizeSport } from '../../model/matchSport';
import { SportPitch } from '../../model/SportPitch';
import { assignRosterSlots, drawnPlaces, nearestPlayer, slotToPercent } from './assignRosterSlots';
import { ShirtIcon } from './ShirtIcon';

/** The pitch upright: turned inside a square as high as the box, whose width is that of the pitch. */
const RosterPitchBackdrop = memo(function RosterPitchBackdrop({ sport }: { sport: string }) {
  return (
    <div className="pointer-events-none absolute inset-0 overflow-hidden rounded-lg" aria-hidden>
      <div className="-translate-x-1/2 absolute top-0 left-1/2 aspect-square h-full">
        <SportPitch
          sport={sport}
          idPrefix={useId()}
          // The drawing has room for its goals around it; here the goal lines are the edges.
          className={cx(
            '-rotate-90 size-full opacity-95',
            normalizeSport(sport) === 'handball' ? 'scale-[1.0925]' : 'scale-[1.042]',
          )}
        />
      </div>
      <div className="absolute inset-0 bg-linear-to-b from-black/30 via-transparent to-black/40" />
      <div className="absolute inset-y-0 left-0 w-[12%] bg-linear-to-r from-black/25 to-transparent" />
      <div className="absolute inset-y-0 right-0 w-[12%] bg-linear-to-l from-black/25 to-transparent" />
    </div>
  );
});

interface RosterPitchProps {
  players: readonly Player[];
  selectedId?: string | null;
  receiverId?: string | null;
  suggestedId?: string | null;
  teamTone?: TeamSide;
  jerseyColor?: string;
  sport: string;
  compact?: boolean;
  onSelect: (playerId: string) => void;
}

/** A squad as shirts where its players play, for picking one without reading a list. */
export const RosterPitch = memo(function RosterPitch({
  players,
  selectedId,
  receiverId,
  suggestedId,
  teamTone = 'home',
  jerseyColor,
  sport,
  compact = false,
  onSelect,
}: RosterPitchProps) {
  const pick = usePick();
  const { onField, bench } = useMemo(() => {
    const places = assignRosterSlots(players, sport);
    return { ...places, onField: drawnPlaces(places.onField) };
  }, [players, sport]);

  const field = useRef<HTMLDivElement>(null);
  const selectOnField = (event: MouseEvent, player: Player) => {
    const isKey = event.type === 'click' && event.detail === 0;
    if (isKey || !field.current) return onSelect(player.id);
    const { left, top, width, height } = field.current.getBoundingClientRect();
    const place = { x: event.clientX - left, y: event.clientY - top, width, height };
    onSelect((nearestPlayer(onField, place) ?? player).id);
  };

  const shirt = (
    player: Player,
    size: 'sm' | 'md',
    onPress: (event: MouseEvent) => void = () => onSelect(player.id),
  ) => (
    <ShirtIcon
      key={player.id}
      player={player}
      color={jerseyColor || DEFAULT_KIT_COLORS[teamTone]}
      selected={player.id === selectedId}
      isReceiver={player.id === receiverId}
      suggested={player.id === suggestedId && player.id !== selectedId}
      onClick={onPress}
      size={size}
    />
  );

  const proportions = normalizeSport(sport) === 'handball' ? 'aspect-[20/40]' : 'aspect-[68/105]';
  return (
    <div
      className={cx(
        'flex h-full min-h-0 items-center gap-2',
        // Compact, it is as wide as its height allows, and the bench sits beside it: below there is no room.
        compact ? 'max-h-70 flex-row-reverse' : 'flex-col',
      )}
    >
      <div
        ref={field}
        className={cx(
          'relative [container-type:size]',
          proportions,
          compact ? 'h-full shrink-0' : 'min-h-70 max-w-70 flex-1',
        )}
      >
        <RosterPitchBackdrop sport={sport} />
        {onField.map(({ player, slot }) => (
          <div
            key={player.id}
            className="-translate-x-1/2 -translate-y-1/2 absolute"
            style={slotToPercent(slot)}
          >
            {shirt(player, compact ? 'sm' : 'md', (event) => selectOnField(event, player))}
          </div>
        ))}
        {players.length === 0 && (
          <div className="absolute inset-0 flex flex-col items-center justify-center gap-2 p-2 text-center font-medium text-white text-xs">
            <p>{pick('No players — add the squad first', 'لا يوجد لاعبون — أضف التشكيلة أولاً')}</p>
            <Button size="sm" variant="primary" onClick={() => announce('edit-squads')}>
              {pick('Add squad', 'إضافة التشكيلة')}
            </Button>
          </div>
        )}
      </div>
      {bench.length > 0 && (
        <section className={cx(compact && 'flex h-full flex-col')}>
          <h4
            className={cx('text-center text-muted-foreground text-xs', compact ? 'w-0 min-w-full' : 'mb-1')}
          >
            {pick('Bench / extras', 'احتياط / إضافيون')}
          </h4>
          <div
            className={
              compact
                ? cx(
                    'grid gap-0.5 overflow-y-auto p-1',
                    bench.length > 2 && 'grid-cols-2',
                    // Three rows have room; the bar of more must not push one to the side.
                    bench.length > 6 && '[scrollbar-gutter:stable]',
                  )
                : 'flex flex-wrap justify-center gap-1.5'
            }
          >
            {bench.map((player) => shirt(player, 'sm'))}
          </div>
        </section>
      )}
    </div>
  );
});
