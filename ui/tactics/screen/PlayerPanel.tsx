/*
 * Shows the controls for one player and turns each use of them into a change of the open board.
 * Values come in through the player prop and go out through act, which runs an edit function on
 * the current editor state; the new state then comes back as new props. The number field is the
 * exception: it holds the typed text itself until Enter or blur. Changes of name and size carry a
 * tag, 'name' or 'size', and leaving the name field calls endTyping to close that run of typing.
 */
import { Minus, Plus } from 'lucide-react';
import { useState } from 'react';
import { TextInput } from '../../core/controls/TextInput';
import { usePick } from '../../core/texts/lang';
import { type BoardPlayer, colorOf, PIECE_SIZE } from '../board';
import {
  changePlayer,
  deleteSelectedPlayer,
  readNumber,
  swapTeam,
  switchVision,
  teamName,
} from '../editor/boardEdits';
import { endTyping } from '../editor/history';
import { useBoardDesk } from './boardDesk';
import { ActButton, Dial, Swatches, Title } from './controls';
import { AddPlayerButtons, HideButtons, PanelEnd } from './panelParts';

/**
 * While typed is null the field shows the number prop; once the user types, it shows that text,
 * even when it is empty. The two buttons skip the typed text and count from the prop, and they
 * stop at 1 and 99.
 */
function NumberStepper({ number }: { number: number }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  /** What is typed counts when the field is left: an empty one on the way is no number yet. */
  const [typed, setTyped] = useState<string | null>(null);
  // Sent without a tag, unlike name and size, which change many times during one edit.
  const set = (next: number) => act((editor) => changePlayer(editor, { number: next }));
  // Runs on Enter and again on blur. With "12" typed, Enter sends readNumber("12") and sets typed
  // back to null, so the later blur finds null and sends nothing twice. An emptied field is '' and
  // not null, so it still goes through readNumber.
  const apply = () => {
    if (typed !== null) set(readNumber(typed));
    setTyped(null);
  };
  const step = 'grid h-9.5 w-9 place-items-center text-muted-foreground disabled:opacity-40 [&>svg]:size-4';
  return (
    <div
      dir="ltr"
      className="flex shrink-0 items-center rounded-md border border-input-line bg-input-surface max-[1300px]:[&>button]:w-8"
    >
      <button
        type="button"
        aria-label={pick('Decrease number', 'إنقاص الرقم')}
        disabled={number <= 1}
        onClick={() => set(number - 1)}
        className={step}
      >
        <Minus />
      </button>
      <input
        inputMode="numeric"
        aria-label={pick('Number', 'الرقم')}
        value={typed ?? number}
        onChange={(event) => setTyped(event.target.value)}
        onFocus={(event) => event.target.select()}
        onBlur={apply}
        onKeyDown={(event) => event.key === 'Enter' && apply()}
        className="h-9 w-7 bg-transparent text-center font-semibold text-base tabular-nums"
      />
      <button
        type="button"
        aria-label={pick('Increase number', 'زيادة الرقم')}
        disabled={number >= 99}
        onClick={() => set(number + 1)}
        className={step}
      >
        <Plus />
      </button>
    </div>
  );
}

/**
 * The player comes without x and y, so nothing in here may depend on where the piece stands. The
 * key on NumberStepper gives each player a fresh field; without it, text half typed for one player
 * would stay there for the next one selected.
 */
export function PlayerPanel({ player }: { player: Omit<BoardPlayer, 'x' | 'y'> }) {
  const pick = usePick();
  const { act } = useBoardDesk();
  const { en, ar } = teamName(player.team);
  const size = player.size ?? PIECE_SIZE;
  return (
    <>
      <Title>{pick(en, ar)}</Title>
      <NumberStepper key={player.id} number={player.number} />
      <TextInput
        dir="auto"
        aria-label={pick('Name', 'الاسم')}
        placeholder={pick('Player', 'لاعب')}
        maxLength={24}
        value={player.name ?? ''}
        onChange={(event) => act((editor) => changePlayer(editor, { name: event.target.value }, 'name'))}
        onBlur={() => act(endTyping)}
        className="mx-1.5 h-10 w-37 min-w-20 shrink max-[1300px]:mx-1 max-[1300px]:h-9"
      />
      <Swatches
        label={pick('Player color', 'لون اللاعب')}
        chosen={colorOf(player)}
        onChoose={(color) => act((editor) => changePlayer(editor, { color }))}
        className="h-10 w-7 max-[1300px]:w-6"
      />
      <Dial
        label={pick('Size', 'الحجم')}
        shown={`${size}`}
        value={size}
        min={18}
        max={44}
        onChange={(size) => act((editor) => changePlayer(editor, { size }, 'size'))}
        className="min-w-16"
      />
      <ActButton onClick={() => act(swapTeam)} className="w-19.5 whitespace-normal max-[1300px]:w-15">
        {pick('Swap team', 'تبديل الفريق')}
      </ActButton>
      <ActButton isOn={Boolean(player.visionOn)} onClick={() => act(switchVision)}>
        {pick('Vision', 'رؤية')}
      </ActButton>
      <HideButtons />
      <AddPlayerButtons />
      <PanelEnd deletes={pick('Delete player', 'حذف اللاعب')} onDelete={() => act(deleteSelectedPlayer)} />
    </>
  );
}
