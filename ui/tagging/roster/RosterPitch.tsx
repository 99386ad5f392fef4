/*
 * Draws a squad as shirts on a small pitch, or an offer to add players when there are none.
 * squadLines sorts the players into lines, the measured box sets the size of the shirts, and
 * standApart settles their centres within each line. The bench counts as one more line at the
 * lower edge and shares the height with the others. Selection, receiver and suggestion come in as
 * ids, and a press only reports the id through onSelect.
 */
import { Users } from 'lucide-react';
import { memo, useMemo } from 'react';
import { Button } from '../../core/controls/Button';
import { cx } from '../../core/cx';
import type { Player, TeamSide } from '../../core/data/records';
import { announce } from '../../core/page/windowEvents';
import { usePick } from '../../core/texts/lang';
import { useSize } from '../../core/useSize';
import { DEFAULT_KIT_COLORS } from '../../model/kitColors';
import { normalizeSport } from '../../model/matchSport';
import { ShirtIcon, shirtLabel } from './ShirtIcon';
import { type LinedPlayer, squadLines, standApart } from './squadLines';

/** The lines of the pitch, its length foreshortened. */
const MARKINGS = {
  football: (
    <>
      <path d="M0 50H100M20 0V16H80V0M20 100V84H80V100M36 0V6H64V0M36 100V94H64V100" />
      <ellipse cx="50" cy="50" rx="13" ry="9" />
    </>
  ),
  handball: <path d="M0 50H100M12 0Q14 28 42 30H58Q86 28 88 0M12 100Q14 72 42 70H58Q86 72 88 100" />,
};

const GROUND = { football: 'bg-[#24402f]', handball: 'bg-[#174f8c]' };

/**
 * Pixels, with the height as the upper limit. The proportion is width to height, and the gap is
 * what two neighbours keep between them.
 */
const SHIRT = { height: 56, proportion: 0.84, gap: 1 };
/** Where a line is lower, the hint would be cut. */
const HINT_LINE_PX = 40;

/** The name of the bench stands in two lines before its shirts. */
const BENCH_NAME = { width: 50, height: 27 };

/**
 * Limits for one line, multiplied by the number of lines: five lines take between 120 and 300
 * pixels.
 */
const LINE_PX = { least: 24, most: 60 };

interface RosterPitchProps {
  players: readonly Player[];
  selectedId?: string | null;
  receiverId?: string | null;
  suggestedId?: string | null;
  teamTone?: TeamSide;
  jerseyColor?: string;
  sport: string;
  /** Shown on the pitch where it has room, else as the tip of the suggested shirt. */
  hint?: string;
  onSelect: (playerId: string) => void;
}

/** Tags need no squad, so this is an offer and takes little room. */
function NoSquad() {
  // The button only announces the wish. Opening the squad editor is left to whoever listens for
  // it.
  const pick = usePick();
  return (
    <div className="flex min-h-9 shrink-0 items-center gap-2 rounded-md bg-surface-2 py-1 ps-2.5 pe-1 text-xs">
      <p className="flex-1">
        {pick('No players — add the squad first', 'لا يوجد لاعبون — أضف التشكيلة أولاً')}
      </p>
      <Button size="sm" icon={<Users />} onClick={() => announce('edit-squads')}>
        {pick('Add squad', 'إضافة التشكيلة')}
      </Button>
    </div>
  );
}

/** A squad, for picking a player without reading a list. */
export const RosterPitch = memo(function RosterPitch(props: RosterPitchProps) {
  // SquadInLines divides by the number of lines and by the longest of them, so an empty squad must
  // not get there.
  return props.players.length > 0 ? <SquadInLines {...props} /> : <NoSquad />;
});

/** Shirts in lines, seen from behind the own goal. */
function SquadInLines({
  players,
  selectedId,
  receiverId,
  suggestedId,
  teamTone = 'home',
  jerseyColor,
  sport,
  hint,
  onSelect,
}: RosterPitchProps) {
  const pick = usePick();
  const { ref, width, height } = useSize();
  const { field, bench } = useMemo(() => squadLines(players, sport), [players, sport]);
  // The bench goes first, as row 0, and its strip lies along the lower edge, so the rows count
  // upwards from there.
  const lines = bench.length > 0 ? [bench, ...field] : field;
  const lineHeight = height / lines.length;
  const most = Math.max(...lines.map((line) => line.length));
  // Four pixels of each line stay free. The floor of 0 matters while the box has no height yet,
  // when the difference is negative.
  const shirtHeight = Math.max(0, Math.min(SHIRT.height, lineHeight - 4));
  // The longest line sets the width for all, so the shirts are of one size. At 368 wide with
  // shirts 56 high, five in a line get 47.04, while ten get 35.
  const shirtWidth = Math.max(0, Math.min(shirtHeight * SHIRT.proportion, (width - 8) / most - SHIRT.gap));
  const benchHeight = bench.length > 0 ? lineHeight : 0;
  // The name needs two lines of text and 50 pixels that no shirt uses. At 368 wide with shirts of
  // 47.04, six on the bench take 288.24 of the 318 left and the name shows. Seven would take
  // 336.28, so it stays for screen readers only.
  const isBenchNamed =
    benchHeight >= BENCH_NAME.height && bench.length * (shirtWidth + SHIRT.gap) <= width - BENCH_NAME.width;
  const selected = players.find(({ id }) => id === selectedId);
  // A shirt needs its name when the number cannot identify it: it is missing, or another player
  // wears it too.
  const isNamed = ({ id, number }: Player) =>
    !number || players.some((other) => other.number === number && other.id !== id);

  const shirts = (line: readonly LinedPlayer<Player>[], row: number) => {
    // Comparing by identity works because lines holds the very array that squadLines gave as the
    // bench. Its shirts start after the name, if that is shown.
    const from = line === bench && isBenchNamed ? BENCH_NAME.width : 0;
    // Turns percentages into pixels of the space that is left, then keeps neighbours one shirt and
    // one gap apart. On a named bench 368 wide, 50 percent asks for 159, and the 50 of the name
    // are added back when the shirt is placed.
    const centres = standApart(
      line.map(({ across }) => (across / 100) * (width - from)),
      shirtWidth + SHIRT.gap,
      width - from,
    );
    return line.map(({ player }, index) => {
      // A suggestion ends once its player is selected, and the hint on the shirt goes with it.
      const isSuggested = player.id === suggestedId && player.id !== selectedId;
      return (
        <ShirtIcon
          key={player.id}
          player={player}
          isNamed={isNamed(player)}
          color={jerseyColor || DEFAULT_KIT_COLORS[teamTone]}
          selected={player.id === selectedId}
          isReceiver={player.id === receiverId}
          suggested={isSuggested}
          hint={isSuggested ? hint : undefined}
          onClick={() => onSelect(player.id)}
          place={{
            x: from + centres[index]!,
            y: (row + 0.5) * lineHeight,
            width: shirtWidth,
            height: shirtHeight,
          }}
        />
      );
    });
  };
  const caption = 'absolute flex items-center px-2.5 text-white';
  // The band of the first line above the bench. The selected player stands at its left and the
  // hint at its right.
  const besideKeepers = { bottom: benchHeight, height: lineHeight };
  // The colours and the markings have only two keys, so the free text in sport has to be brought
  // to one of them first.
  const sportName = normalizeSport(sport);
  // The direction is fixed so that left and right on the pitch do not swap on an Arabic page. The
  // hint sets its own direction from its text.
  return (
    <div
      ref={ref}
      dir="ltr"
      // "--squad" is the height that its screen gives it.
      style={{
        height: `clamp(${lines.length * LINE_PX.least}px, var(--squad), ${lines.length * LINE_PX.most}px)`,
      }}
      className={cx('relative shrink-0 overflow-hidden rounded-lg', GROUND[sportName])}
    >
      <svg
        viewBox="0 0 100 100"
        preserveAspectRatio="none"
        // The bench is beside the pitch, not on it.
        style={{ height: height - benchHeight }}
        className="absolute inset-x-0 top-0 w-full"
        aria-hidden
      >
        <g fill="none" stroke="#fff" strokeOpacity="0.22" className="*:[vector-effect:non-scaling-stroke]">
          {MARKINGS[sportName]}
        </g>
      </svg>
      {bench.length > 0 && (
        <div
          className="absolute inset-x-0 bottom-0 flex items-center bg-black/35"
          style={{ height: benchHeight }}
        >
          <h4
            style={{ width: BENCH_NAME.width }}
            className={cx('ps-2.5 text-2xs text-white/75 leading-[13px]', !isBenchNamed && 'sr-only')}
          >
            {pick('Bench / extras', 'احتياط / إضافيون')}
          </h4>
        </div>
      )}
      {selected && (
        <p
          className={cx(
            caption,
            'left-0 max-w-[38%] text-balance font-semibold text-xs short:text-2xs leading-tight',
          )}
          style={besideKeepers}
        >
          <bdi>{shirtLabel(selected)}</bdi>
        </p>
      )}
      {hint && lineHeight >= HINT_LINE_PX && (
        <p
          dir="auto"
          className={cx(
            caption,
            'right-0 max-w-[36%] justify-end text-end text-2xs leading-[12px] opacity-80',
          )}
          style={besideKeepers}
        >
          {hint}
        </p>
      )}
      {lines.map(shirts)}
    </div>
  );
}
