/*
 * Shows the shirt numbers of one team as buttons, between a button that adds a player and one that
 * removes the last. Each number looks itself up in the current frame of the editor and shows
 * whether its piece is on the board and selected. Clicks change nothing here: they pass an edit to
 * act, and the result comes back through useEditor.
 */
import { Minus, Plus } from 'lucide-react';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import { BOARD_TEAM_COLORS, type BoardTeam, colorOf, maxBoardPlayersPerTeam } from '../board';
import { addPlayer, placeNumber, removeLastPlayer } from '../editor/boardEdits';
import { currentFrame } from '../editor/editor';
import { useBoardDesk, useEditor } from './boardDesk';

/**
 * Spans the full row, so the buttons for adding and removing fit the grid of one column as well as
 * that of two.
 */
const CHANGE =
  'col-span-full grid h-10 w-full place-items-center rounded-md bg-white/5 text-[#a9b4b0] hover:bg-white/12 hover:text-white disabled:pointer-events-none';

function BenchNumber({ team, number }: { team: BoardTeam; number: number }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  // Of the piece only what shows here: a dragged one is a new record with each move.
  const find = (players: ReturnType<typeof currentFrame>['players']) =>
    players.find((player) => player.team === team && player.number === number);
  // Undefined means that no piece with this number stands in the current frame. The button then
  // takes the team's colour, faded, and its label offers to place the number.
  const color = useEditor((editor) => {
    const piece = find(currentFrame(editor).players);
    return piece && colorOf(piece);
  });
  const name = useEditor((editor) => find(currentFrame(editor).players)?.name?.trim());
  // Without a piece the id looked up is undefined and matches no selected player, so an empty
  // place is never shown as pressed.
  const isSelected = useEditor(
    (editor) =>
      editor.selection?.kind === 'player' && editor.selection.id === find(currentFrame(editor).players)?.id,
  );
  // A name wins, then the colour tells a standing piece from a missing one. A blank name has been
  // trimmed to an empty string and falls through to the label for selecting.
  const label = name
    ? `${number} ${name}`
    : color
      ? pick(`Select ${number}`, `تحديد ${number}`)
      : pick(`Place ${number}`, `وضع ${number}`);
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      aria-pressed={isSelected}
      onClick={() => act((editor) => placeNumber(editor, team, number))}
      className="grid size-11 place-items-center rounded-full"
    >
      <span
        style={{ background: color ?? BOARD_TEAM_COLORS[team] }}
        className={cx(
          'grid size-7.5 place-items-center rounded-full font-bold text-[#10160f] text-sm tabular-nums',
          !color && 'opacity-45',
          isSelected && 'scale-108 outline-2 outline-white outline-offset-2',
        )}
      >
        {number}
      </span>
    </button>
  );
}

/** The numbers of one side. Home is left in both languages, like its goal. */
export function Bench({ team, isTall }: { team: BoardTeam; isTall: boolean }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  // Sets how many numbers are offered: a maximum of 11 gives the buttons 1 to 11, whether or not
  // their pieces are placed.
  const sport = useEditor((editor) => editor.sport);
  // Disables the fieldset, and with it every button inside, so the line-up cannot be changed from
  // here during an export.
  const isExporting = useEditor((editor) => editor.isExporting);
  const add =
    team === 'home'
      ? pick('Add home player', 'إضافة لاعب للمضيف')
      : pick('Add away player', 'إضافة لاعب للضيف');
  const remove = pick('Remove last', 'حذف الأخير');
  return (
    <fieldset
      disabled={isExporting}
      aria-label={team === 'home' ? pick('Home', 'المضيف') : pick('Away', 'الضيف')}
      className={cx(
        'grid shrink-0 content-center gap-x-1 disabled:opacity-40',
        isTall ? 'grid-cols-[44px]' : 'grid-cols-[44px_44px]',
      )}
    >
      <button
        type="button"
        aria-label={add}
        title={add}
        onClick={() => act((editor) => addPlayer(editor, team))}
        className={cx(CHANGE, 'mb-1.5')}
      >
        <Plus className="size-4" />
      </button>
      {Array.from({ length: maxBoardPlayersPerTeam(sport) }, (_, index) => (
        <BenchNumber key={index} team={team} number={index + 1} />
      ))}
      <button
        type="button"
        aria-label={remove}
        title={remove}
        onClick={() => act((editor) => removeLastPlayer(editor, team))}
        className={cx(CHANGE, 'mt-1.5')}
      >
        <Minus className="size-4" />
      </button>
    </fieldset>
  );
}
