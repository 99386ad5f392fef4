/*
 * Shows a small dialog beside a point in the window, where a player is picked from the roster of
 * either team or given by shirt number alone. The chosen side decides the roster, the colour and
 * the team id that go into onPick. Both ways end in that callback, and the dialog does not close
 * itself after a pick: the parent decides that. It asks to be closed by its button, by Escape, or
 * by a press outside both itself and the drawing surface.
 */
import { Plus, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { KitBar } from '../../core/controls/KitBar';
import { Name } from '../../core/controls/Name';
import { Segmented } from '../../core/controls/Segmented';
import { TextInput } from '../../core/controls/TextInput';
import type { TeamSide } from '../../core/data/records';
import { useOverlayContainer } from '../../core/page/useOverlayContainer';
import { useLang, usePick } from '../../core/texts/lang';
import { textOn } from '../../model/readableText';
import { shortTeamNames } from '../../model/teamNames';
import { useMatchPart } from '../../session/MatchContext';
import type { PickedPlayer } from './pickedPlayer';

/**
 * Width and height in pixels are both the size of the box (the height as its maximum) and the room
 * kept free for it at the window edges, so style and position must use the same values.
 */
const WIDTH = 248;
const HEIGHT = 300;
const MARGIN = 8;
/**
 * Stand in for a team whose colour is missing or an empty string.
 */
const USUAL_COLORS = { home: '#3b82f6', away: '#ef4444' };

interface TacticalPlayerPickerProps {
  /** Where the player stands, in pixels of the window. */
  at: { x: number; y: number };
  /**
   * Receives playerId and name only for a player of the roster; a typed number comes without them.
   */
  onPick: (player: PickedPlayer) => void;
  onClose: () => void;
}

/** Who stands there: a player of the match, or only a number. */
export function TacticalPlayerPicker({ at, onPick, onClose }: TacticalPlayerPickerProps) {
  const { lang, t } = useLang();
  const pick = usePick();
  const match = useMatchPart('match');
  const players = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const teams = { home: match.homeTeam, away: match.awayTeam };
  const names = shortTeamNames(match, lang);
  const [side, setSide] = useState<TeamSide>('home');
  const [number, setNumber] = useState('');
  const container = useOverlayContainer();
  const dialog = useRef<HTMLDivElement>(null);
  const numberField = useRef<HTMLInputElement>(null);
  const colorOf = (team: TeamSide) => teams[team].color || USUAL_COLORS[team];
  const color = colorOf(side);
  // toSorted returns a new array, so the roster held by the match keeps its order. Players without
  // a number count as 0 and come first.
  const roster = players[side].toSorted((a, b) => (a.number ?? 0) - (b.number ?? 0));
  const isEmpty = roster.length === 0;

  // With an empty roster the number field gets the focus, otherwise the dialog itself, so that
  // Escape works at once. It runs again when a change of side leads from a filled roster to an
  // empty one or back.
  useEffect(() => {
    // The press on the picture that opens this moves the focus only after it was handled.
    const frame = requestAnimationFrame(() => (isEmpty ? numberField.current : dialog.current)?.focus());
    // Without this a dialog closed within the same frame would still have its focus call waiting.
    return () => cancelAnimationFrame(frame);
  }, [isEmpty]);

  // Lets the window listener be added once and still call the newest onClose, even if the parent
  // passes a new function at each render.
  const close = useRef(onClose);
  close.current = onClose;
  useEffect(() => {
    // A press on the drawings asks for another player, at another place.
    const onPress = ({ target }: Event) => {
      const isMeant =
        target instanceof Node &&
        (dialog.current?.contains(target) ||
          (target instanceof Element && target.closest('[data-drawing-surface]')));
      if (!isMeant) close.current();
    };
    // Listens in the capture phase, so the press is noticed even where an element below stops it
    // from bubbling. Removal must pass the same flag, or the listener would stay.
    window.addEventListener('pointerdown', onPress, true);
    return () => window.removeEventListener('pointerdown', onPress, true);
  }, []);

  function addNumber() {
    // An empty field parses to NaN, and then the number is left out of the pick altogether. A
    // typed 0 is finite and is kept, which a plain truth test would drop.
    const typed = Number.parseInt(number, 10);
    onPick({ ...(Number.isFinite(typed) && { number: typed }), teamId: side, color });
  }

  // Keeps the dialog inside the window, with the margin at both ends. In a window 1200 px wide, a
  // player at x 1000 asks for 1012, but 1200 - 248 - 8 = 944 is smaller and wins. At y 10 the wish
  // is -10, and the outer max lifts it to 8. As this is CSS, it follows a resize without a new
  // render.
  const within = (value: number, room: string) => `max(${MARGIN}px, min(${value}px, ${room} - ${MARGIN}px))`;
  return createPortal(
    <div
      ref={dialog}
      role="dialog"
      aria-label={pick('Pick player', 'اختر اللاعب')}
      tabIndex={-1}
      onKeyDown={(event) => {
        if (event.key !== 'Escape') return;
        // Keeps the key from handlers further out, which could otherwise act on the same Escape.
        event.stopPropagation();
        onClose();
      }}
      style={{
        left: within(at.x + 12, `100vw - ${WIDTH}px`),
        top: within(at.y - 20, `100vh - ${HEIGHT}px`),
        width: WIDTH,
        maxHeight: HEIGHT,
      }}
      className="fixed z-[60] flex animate-pop flex-col gap-2 rounded-lg border bg-popover p-2 text-popover-foreground shadow-xl outline-none"
    >
      <header className="flex items-center ps-1">
        <h2 className="flex-1 font-semibold text-sm">{pick('Pick player', 'اختر اللاعب')}</h2>
        <IconButton label={t('close')} size="sm" icon={<X />} onClick={onClose} />
      </header>
      <Segmented
        size="sm"
        label={pick('Team', 'الفريق')}
        value={side}
        onChange={setSide}
        options={(['home', 'away'] as const).map((team) => ({
          value: team,
          icon: <KitBar color={colorOf(team)} className="h-3.5" />,
          label: (
            <bdi className="max-w-21 truncate" title={teams[team].name}>
              {names[team]}
            </bdi>
          ),
        }))}
      />
      {isEmpty ? (
        <p className="px-1 py-2 text-muted-foreground text-xs">
          {pick(
            'No roster for this team — type the shirt number',
            'لا توجد تشكيلة لهذا الفريق — اكتب رقم القميص',
          )}
        </p>
      ) : (
        <ul className="min-h-0 flex-1 overflow-y-auto">
          {roster.map(({ id, name, number: shirt, position }) => (
            <li key={id}>
              <button
                type="button"
                onClick={() => onPick({ playerId: id, number: shirt, name, teamId: side, color })}
                className="flex w-full items-center gap-2 rounded-md px-1 py-1 text-sm hover:bg-foreground/7"
              >
                <span
                  style={{ background: color, color: textOn(color) }}
                  className="grid h-5 min-w-6 place-items-center rounded-sm font-semibold text-xs tabular-nums ring-1 ring-foreground/20"
                >
                  {shirt}
                </span>
                <Name className="min-w-0 flex-1">{name}</Name>
                <span className="text-2xs text-muted-foreground">{position}</span>
              </button>
            </li>
          ))}
        </ul>
      )}
      <form
        className="flex gap-2"
        onSubmit={(event) => {
          // Otherwise the browser would submit the form itself and load the page anew.
          event.preventDefault();
          addNumber();
        }}
      >
        <TextInput
          ref={numberField}
          type="number"
          min={0}
          max={99}
          value={number}
          onChange={(event) => setNumber(event.target.value)}
          placeholder={pick('No.', 'رقم')}
          aria-label={pick('Shirt number', 'رقم القميص')}
        />
        <Button type="submit" icon={<Plus />}>
          {pick('Add', 'إضافة')}
        </Button>
      </form>
    </div>,
    container,
  );
}
