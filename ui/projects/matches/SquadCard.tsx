/*
 * Draws an editable squad and leads the keyboard through it. The players belong to the parent:
 * rows report changes by player id, the parent replaces the list, and the new list comes back
 * through `players`. Focus is handled here by looking at the inputs within the list element, so
 * their order on the page is the order in which Enter visits them. `PlayerFields` is remembered,
 * which works only as long as the props given to each row keep their identity.
 */
import { Plus, Shield, X } from 'lucide-react';
import { type KeyboardEvent, memo, type ReactNode, useRef } from 'react';
import { Badge } from '../../core/controls/Badge';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { Name } from '../../core/controls/Name';
import { Select, type SelectOption } from '../../core/controls/Select';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';
import { NameInput } from '../NameInput';
import { ShirtNumberInput } from '../ShirtNumberInput';
import { doubledNumbersNote } from '../teams/doubledNumbers';
import { isLeftOut, isNamed, type SquadPlayer } from './squad';
import { useLatest } from './useLatest';

interface SquadCardProps {
  title: string;
  players: SquadPlayer[];
  /**
   * `id` is the value stored as the player's position, `label` the text shown for it.
   */
  positions: { id: string; label: string }[];
  /** `number` is the player's place in the list, from 1. */
  namePlaceholder: (number: number) => string;
  /** Buttons beside the title. */
  actions: ReactNode;
  /** Sets the height at which the rows begin to scroll. */
  listClassName: string;
  /**
   * `change` holds only the fields that differ; the parent merges them into the player with that
   * id.
   */
  onChange: (id: string, change: Partial<SquadPlayer>) => void;
  onRemove: (id: string) => void;
  onAdd: () => void;
}

/** One team's players as rows of fields. */
export function SquadCard({
  title,
  players,
  positions,
  namePlaceholder,
  actions,
  listClassName,
  onChange,
  onRemove,
  onAdd,
}: SquadCardProps) {
  const pick = usePick();
  const list = useRef<HTMLUListElement>(null);
  // Rows get these instead of the callbacks themselves. `MatchSetup` makes new callbacks at each
  // drawing, and handed on directly they would make every remembered row draw again.
  const changePlayer = useLatest(onChange);
  const removePlayer = useLatest(onRemove);
  // Codes such as "GK" are short; names, as imported squads bring them, are not.
  const widePositions =
    positions.some(({ id, label }) => id !== label) || players.some(({ position }) => position.length > 3);

  // The new row comes from the parent's next drawing and isn't on the page yet when `onAdd`
  // returns. Focusing at once would find the row that was last before.
  function add() {
    onAdd();
    // The row is there after the next drawing; its number is what the user types next.
    requestAnimationFrame(() => list.current?.querySelector<HTMLElement>('li:last-child input')?.focus());
  }

  /** Whole squads are typed without a mouse: Enter leads through a row, and at its end begins the next. */
  function goOn(event: KeyboardEvent) {
    const { key, target, nativeEvent } = event;
    // While text is being composed, as in Japanese input, Enter confirms the composition and must
    // not move on. Buttons and other elements that are not inputs keep their own use of Enter.
    if (key !== 'Enter' || nativeEvent.isComposing || !(target instanceof HTMLInputElement)) return;
    event.preventDefault();
    // Read from the page at each Enter, so added and removed rows need no bookkeeping. With four
    // inputs, Enter in the one at index 1 leads to index 2; from index 3 there is no next one.
    const fields = [...(list.current?.querySelectorAll('input') ?? [])];
    const next = fields[fields.indexOf(target) + 1];
    // A new row begins only if the last input holds something. Otherwise pressing Enter repeatedly
    // would pile up empty rows.
    if (next) next.focus();
    else if (target.value.trim()) add();
  }

  return (
    <section className="min-w-0 rounded-lg border bg-card">
      <header className="flex min-h-12 flex-wrap items-center gap-x-2 gap-y-1 border-b py-1.5 ps-4 pe-2">
        <div className="flex min-w-0 flex-1 basis-40 items-center gap-2">
          <Shield className="size-4 shrink-0 text-primary-text" aria-hidden />
          <h2 className="min-w-0 font-semibold">
            <Name>{title}</Name>
          </h2>
          <Badge>{players.filter(isNamed).length}</Badge>
        </div>
        <div className="flex items-center">{actions}</div>
      </header>
      <p aria-live="polite" className="px-3 text-warning not-empty:pt-3">
        {pick(...doubledNumbersNote(players))}
      </p>
      <ul
        ref={list}
        onKeyDown={goOn}
        className={cx('flex flex-col gap-1.5 overflow-y-auto p-3', listClassName)}
      >
        {players.map((player, index) => (
          <PlayerFields
            key={player.id}
            player={player}
            positions={positions}
            widePositions={widePositions}
            namePlaceholder={namePlaceholder(index + 1)}
            onChange={changePlayer}
            onRemove={removePlayer}
          />
        ))}
        {players.length === 0 && (
          <li className="py-1.5 text-muted-foreground">{pick('No players yet', 'لا يوجد لاعبون')}</li>
        )}
      </ul>
      <div className="border-t px-3 py-1.5">
        <Button variant="ghost" size="sm" icon={<Plus aria-hidden />} onClick={add}>
          {pick('Add player', 'إضافة لاعب')}
        </Button>
      </div>
    </section>
  );
}

interface PlayerFieldsProps extends Pick<SquadCardProps, 'positions' | 'onChange' | 'onRemove'> {
  player: SquadPlayer;
  /**
   * One answer for the whole card, so that the position menus of all rows have the same width. It
   * is true if a position's label differs from its id or a player's position is longer than three
   * characters: "GK" keeps the narrow menu, while a single "Goalkeeper" widens it in every row.
   */
  widePositions: boolean;
  namePlaceholder: string;
}

/** Remembered: with every letter typed into the form only the row that changes is drawn again. */
const PlayerFields = memo((props: PlayerFieldsProps) => {
  const { player, positions, widePositions, namePlaceholder } = props;
  // Adds the player's id, so each field below names only what it changes. `{ number }` leaves name
  // and position as they are.
  const onChange = (change: Partial<SquadPlayer>) => props.onChange(player.id, change);
  const pick = usePick();
  // Swaps the placeholder for a warning that the row won't be saved. The warning colour waits
  // until the focus has left the row.
  const leftOut = isLeftOut(player);
  const position = pick('Pos', 'مركز');
  // Built anew for each drawing, so the push below doesn't alter the `positions` shared by all
  // rows. The first entry, with the empty value, stands for a player without a position.
  const options: SelectOption<string>[] = [
    { value: '', label: position },
    ...positions.map(({ id, label }) => ({ value: id, label })),
  ];
  // A position from elsewhere may not be among the sport's own. With "GK" and "CB" on offer and
  // "Goalkeeper" stored, it becomes a third position to choose, so the menu can show what is
  // stored. An empty position already matches the first entry and adds nothing.
  if (!options.some(({ value }) => value === player.position))
    options.push({ value: player.position, label: player.position });
  return (
    <li className="group flex items-center gap-1.5">
      <ShirtNumberInput value={player.number} onChange={(number) => onChange({ number })} />
      <NameInput
        aria-label={namePlaceholder}
        placeholder={leftOut ? pick('Not saved without a name', 'لا يُحفظ بلا اسم') : namePlaceholder}
        value={player.name}
        onChange={(event) => onChange({ name: event.target.value })}
        // Who still types in the row has done nothing wrong.
        className={cx('flex-1', leftOut && 'not-group-focus-within:placeholder:text-danger-text')}
      />
      <Select
        opensByLetters
        label={position}
        value={player.position}
        onChange={(chosen) => onChange({ position: chosen })}
        options={options}
        className={cx('shrink-0', widePositions ? 'w-36' : 'w-20')}
      />
      <IconButton
        size="sm"
        label={pick('Remove player', 'حذف اللاعب')}
        icon={<X />}
        onClick={() => props.onRemove(player.id)}
        className="hover:text-danger-text"
      />
    </li>
  );
});
