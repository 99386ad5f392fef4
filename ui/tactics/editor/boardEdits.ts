/*
 * Carries out the edits of the tactics board as functions from one Editor value to the next:
 * players, ball, drawings, text, tools and layout. An edit that touches the board runs inside
 * onReadyBoard, reads the current frame, builds a changed copy through withBoard and hands it to
 * recorded, which makes it a step that undo can take back. An edit that finds no target returns
 * its editor unrecorded. The exported helpers withPlayer, withStroke and withVisionSwitched do not
 * record, so whoever calls them directly must see to the history step.
 */
import { clamp } from '../../core/clamp';
import type { Sport } from '../../core/data/records';
import { latinDigits } from '../../core/latinDigits';
import { uniqueMs } from '../../core/uniqueMs';
import {
  ADDED_PIECE_SIZE,
  BOARD_TEAM_COLORS,
  type BoardBall,
  type BoardContent,
  type BoardLayout,
  type BoardPlayer,
  type BoardStroke,
  type BoardTeam,
  defaultBoardBall,
  maxBoardPlayersPerTeam,
  VISION_RANGE,
  VISION_SPREAD,
} from '../board';
import { defaultFormationId, findFormation, placeFormation } from '../formations';
import {
  type ArrowKind,
  atFrame,
  type BoardTool,
  currentFrame,
  currentIndex,
  type Editor,
  firstFrame,
  type HistoryStep,
  hasWork,
  selectedPlayer,
  selectedStroke,
} from './editor';
import { captureAutoKeyframe, onReadyBoard } from './frameList';
import { recorded } from './history';

/** Changes the current frame, which is the board. It is no step of the history yet. */
export const withBoard = (editor: Editor, change: Partial<BoardContent>): Editor => ({
  ...editor,
  frames: editor.frames.with(currentIndex(editor), { ...currentFrame(editor), ...change }),
});

export const teamName = (team: BoardTeam) =>
  team === 'home' ? { en: 'Home', ar: 'المضيف' } : { en: 'Away', ar: 'الضيف' };

export const ballName = (sport: Sport) =>
  sport === 'handball' ? { en: 'Handball', ar: 'كرة اليد' } : { en: 'Ball', ar: 'الكرة' };

/**
 * The piece is appended, which is what lets removeLastPlayer find the latest one of a team.
 * Selecting it and going back to the select tool means that a following changePlayer works on it.
 * Nothing is recorded here: the caller does that.
 */
const withPiece = (editor: Editor, player: BoardPlayer): Editor => ({
  ...withBoard(editor, { players: [...currentFrame(editor).players, player] }),
  selection: { kind: 'player', id: player.id },
  tool: 'select',
});

export const addPlayer = (editor: Editor, team: BoardTeam) =>
  onReadyBoard(editor, (still) => {
    // Counted and numbered per team, so both teams can have a 10.
    const own = currentFrame(still).players.filter((player) => player.team === team);
    const most = maxBoardPlayersPerTeam(still.sport);
    // A full team changes nothing but the notice, and without recorded no step arises. A football
    // board opens with 11 a side, so a press there ends here.
    if (own.length >= most) {
      const [en, ar] =
        still.sport === 'handball'
          ? [`Maximum ${most} players per team (handball)`, `الحد الأقصى ${most} لاعبين لكل فريق (كرة اليد)`]
          : [`Maximum ${most} players per team`, `الحد الأقصى ${most} لاعباً لكل فريق`];
      return { ...still, notice: { kind: 'info', en, ar } };
    }
    const taken = new Set(own.map(({ number }) => number));
    let number = 1;
    // Takes the lowest free number: with 1 to 9 and 11 taken it stops at 10. The bound keeps the
    // number within the 1 to 99 that readNumber allows, and ends the loop.
    while (taken.has(number) && number < 99) number += 1;
    const name = teamName(team);
    const added = withPiece(still, {
      id: `${team}-manual-${uniqueMs()}`,
      team,
      number,
      x: team === 'home' ? 38 : 62,
      y: 50,
      color: BOARD_TEAM_COLORS[team],
      size: ADDED_PIECE_SIZE,
    });
    return recorded({
      ...added,
      notice: { kind: 'success', en: `${name.en} ${number}`, ar: `${name.ar} ${number}` },
    });
  });

/** From a bench: the piece with this number is selected, or comes onto the board. */
export const placeNumber = (editor: Editor, team: BoardTeam, number: number) =>
  onReadyBoard(editor, (still) => {
    const there = currentFrame(still).players.find(
      (player) => player.team === team && player.number === number,
    );
    // The board stays as it is, so selecting is no step of the history.
    if (there) return { ...still, selection: { kind: 'player', id: there.id }, tool: 'select' };
    // The pieces line up by number, 8 apart from y 8: number 1 stands at 8 and number 10 at 80.
    // Number 12 would come to 96 and is held at 92, as are the higher ones.
    return recorded(
      withPiece(still, {
        id: `${team}-${number}-${uniqueMs()}`,
        team,
        number,
        x: team === 'home' ? 28 : 72,
        y: Math.min(92, 8 + 8 * (number - 1)),
        color: BOARD_TEAM_COLORS[team],
      }),
    );
  });

export const removeLastPlayer = (editor: Editor, team: BoardTeam) =>
  onReadyBoard(editor, (still) => {
    const { players } = currentFrame(still);
    // Last in the order of the list, not the highest number. Without a piece of this team the
    // index is -1, which toSpliced would count from the end and so take a piece of the other team;
    // hence the check below.
    const index = players.findLastIndex((player) => player.team === team);
    return index < 0 ? still : recorded(withBoard(still, { players: players.toSpliced(index, 1) }));
  });

export const deleteSelectedPlayer = (editor: Editor) =>
  onReadyBoard(editor, (still) => {
    const id = selectedPlayer(still)?.id;
    if (!id) return still;
    // A connector holds the ids of its two players, so it has to go with either of them, or it
    // would point to a piece that is no longer in the frame. The other frames are not touched.
    const { players, connectors } = currentFrame(still);
    const board = withBoard(still, {
      players: players.filter((player) => player.id !== id),
      connectors: connectors.filter(({ from, to }) => from !== id && to !== id),
    });
    return recorded({ ...board, selection: null });
  });

/**
 * Changes the piece in the current frame alone and records nothing. An unknown id leaves the
 * players as they are.
 */
export const withPlayer = (editor: Editor, id: string, change: (player: BoardPlayer) => BoardPlayer) =>
  withBoard(editor, {
    players: currentFrame(editor).players.map((player) => (player.id === id ? change(player) : player)),
  });

/** What says who a piece is. */
const IDENTITY = ['team', 'number', 'name'] as const;

/** A piece is the same player in every frame: who that is changes in all of them. */
function inOtherFrames(editor: Editor, id: string, change: Partial<BoardPlayer>): Editor {
  // The test is for the key, not its value, so a name set to undefined still counts as a change of
  // identity. A change of x and y alone ends here.
  if (!IDENTITY.some((field) => field in change)) return editor;
  const shown = currentIndex(editor);
  // The boards as they were before the change, for undo to put back. The index is attached before
  // the filter, because it must still name the place in frames: with frame 1 of three shown, the
  // entries keep 0 and 2.
  const others = editor.frames
    .map((board, index) => ({ index, board }))
    .filter(({ index }) => index !== shown);
  const frames = editor.frames.map((frame, index) =>
    index === shown
      ? frame
      : { ...frame, players: frame.players.map((one) => (one.id === id ? { ...one, ...change } : one)) },
  );
  // This has to be in last before recorded runs, which is why changePlayer calls recorded around
  // this function.
  return { ...editor, frames, last: { ...editor.last, others } };
}

/** What is typed or dragged gives the name of its field as `typing`: it is one step of the history. */
export const changePlayer = (editor: Editor, change: Partial<BoardPlayer>, typing?: string) =>
  onReadyBoard(editor, (still) => {
    const player = selectedPlayer(still);
    if (!player) return still;
    const changed = withPlayer(still, player.id, (now) => ({ ...now, ...change }));
    // The id is part of the key, so the letters of one name join into one step while names typed
    // for two players one after the other stay apart. Without typing the key is undefined and
    // nothing is joined.
    return recorded(inOtherFrames(changed, player.id, change), typing && `${typing} ${player.id}`);
  });

export const readNumber = (typed: string): number => {
  const latin = latinDigits(typed).trim();
  // Text that is no number gives NaN and ends as 1, as does an empty field. Otherwise the value is
  // rounded and held in range: "7.6" gives 8, "0" gives 1 and "120" gives 99.
  const number = Math.round(Number(latin));
  return latin && Number.isFinite(number) ? clamp(number, 1, 99) : 1;
};

/**
 * The colour goes along with the team, and since team is part of the identity both reach the piece
 * in the other frames too. With nobody selected a team is still worked out, but changePlayer then
 * leaves the board alone.
 */
export const swapTeam = (editor: Editor) => {
  const team = selectedPlayer(editor)?.team === 'home' ? 'away' : 'home';
  return changePlayer(editor, { team, color: BOARD_TEAM_COLORS[team] });
};

/**
 * Values that are set survive switching off and on again, so a view comes back as it was aimed.
 * The ?? matters for the angle: 0 is a real direction, and || would turn an away player aimed at 0
 * back to 180.
 */
export const withVisionSwitched = (player: BoardPlayer): BoardPlayer => ({
  ...player,
  visionOn: !player.visionOn,
  visionAngle: player.visionAngle ?? (player.team === 'home' ? 0 : 180),
  visionSpread: player.visionSpread ?? VISION_SPREAD,
  visionRange: player.visionRange ?? VISION_RANGE,
});

export const switchVision = (editor: Editor) => {
  const player = selectedPlayer(editor);
  return player ? changePlayer(editor, withVisionSwitched(player)) : editor;
};

export const applyFormation = (editor: Editor, id: string, team: BoardTeam) =>
  onReadyBoard(editor, (still) => {
    // Further down the id is taken from the formation found, not from the argument, so that
    // formations names what was really placed.
    const formation = findFormation(still.sport, id);
    const players = placeFormation(currentFrame(still).players, formation, still.layout, team);
    const name = teamName(team);
    return recorded({
      ...withBoard(still, { players }),
      formations: { ...still.formations, [team]: formation.id },
      notice: { kind: 'success', en: `${name.en}: ${formation.label}`, ar: `${name.ar}: ${formation.label}` },
    });
  });

export const clearDrawings = (editor: Editor, now: number) =>
  onReadyBoard(editor, (still) => {
    // Captured before the change, so that with Auto Keyframe on the clearing lands in the new
    // frame and the one before keeps its drawings. From here on captured must be read, not still,
    // because the current frame may be another one.
    const captured = captureAutoKeyframe(still, 'instant', now);
    const players = currentFrame(captured).players.map((player) =>
      player.visionOn ? { ...player, visionOn: false } : player,
    );
    // A selected drawing is gone now, so its selection goes too; a selected player or ball is
    // still there and stays selected.
    return recorded({
      ...withBoard(captured, { players, strokes: [], connectors: [] }),
      selection: captured.selection?.kind === 'stroke' ? null : captured.selection,
      notice: {
        kind: 'success',
        en: 'All drawings and vision cleared',
        ar: 'تم مسح كل الرسوم ومجالات الرؤية',
      },
    });
  });

export const addOrSelectBall = (editor: Editor) =>
  onReadyBoard(editor, (still) => {
    const { ball } = currentFrame(still);
    const selected: Editor = { ...still, selection: { kind: 'ball' }, tool: 'select' };
    // There is at most one ball. Selecting the one that is there is no step of the history.
    if (ball) return selected;
    const added = withBoard(selected, { ball: defaultBoardBall(still.sport) });
    const notice =
      still.sport === 'handball'
        ? { en: 'Handball added', ar: 'تمت إضافة كرة اليد' }
        : { en: 'Ball added', ar: 'تمت إضافة الكرة' };
    return recorded({ ...added, notice: { kind: 'success', ...notice } });
  });

export const changeBall = (editor: Editor, change: Partial<BoardBall>, typing?: string) =>
  onReadyBoard(editor, (still) => {
    const { ball } = currentFrame(still);
    // One ball needs no id in the typing key, unlike players and strokes.
    return ball ? recorded(withBoard(still, { ball: { ...ball, ...change } }), typing) : still;
  });

export const removeBall = (editor: Editor) =>
  onReadyBoard(editor, (still) =>
    recorded({
      ...withBoard(still, { ball: null }),
      selection: still.selection?.kind === 'ball' ? null : still.selection,
    }),
  );

/**
 * Records nothing, which writeText relies on: it comes through here for each change of the text.
 */
export const withStroke = (editor: Editor, id: string, change: Partial<BoardStroke>) =>
  withBoard(editor, {
    strokes: currentFrame(editor).strokes.map((stroke) =>
      stroke.id === id ? { ...stroke, ...change } : stroke,
    ),
  });

export const changeStroke = (editor: Editor, change: Partial<BoardStroke>, typing?: string) =>
  onReadyBoard(editor, (still) => {
    const id = selectedStroke(still)?.id;
    return id ? recorded(withStroke(still, id, change), typing && `${typing} ${id}`) : still;
  });

/** Of an arrow that is there already. */
export function changeArrowKind(editor: Editor, kind: ArrowKind): Editor {
  const lineStyle = selectedStroke(editor)?.lineStyle ?? 'solid';
  // These two kinds have no arc and differ in the line style alone. The arc is named with
  // undefined because a key left out would let the old arc survive the spread.
  if (kind === 'ground' || kind === 'dotted')
    return changeStroke(editor, { arc: undefined, lineStyle: kind === 'dotted' ? 'dotted' : 'solid' });
  // An arc and a dotted line exclude each other here: a dotted arrow made high becomes solid,
  // while another line style is kept.
  return changeStroke(editor, { arc: kind, lineStyle: lineStyle === 'dotted' ? 'solid' : lineStyle });
}

/**
 * Reads back what changeArrowKind wrote. The arc is asked first, so the line style decides only
 * for an arrow without one.
 */
export const arrowKindOf = ({ arc, lineStyle }: Pick<BoardStroke, 'arc' | 'lineStyle'>): ArrowKind =>
  arc ?? (lineStyle === 'dotted' ? 'dotted' : 'ground');

export const deleteSelectedStroke = (editor: Editor, now: number) =>
  onReadyBoard(editor, (still) => {
    // The id is read before the capture and used after it, which works because the drawing has the
    // same id in the captured frame.
    const id = selectedStroke(still)?.id;
    if (!id) return still;
    const captured = captureAutoKeyframe(still, 'instant', now);
    const strokes = currentFrame(captured).strokes.filter((stroke) => stroke.id !== id);
    return recorded({ ...withBoard(captured, { strokes }), selection: null });
  });

/** While a text is written its letters are no steps: closing the editor makes one. */
export const writeText = (editor: Editor, text: string): Editor =>
  editor.writing ? withStroke(editor, editor.writing, { text }) : editor;

/**
 * Clearing linkFrom drops a half-made link, so that a later tap does not finish it by surprise.
 * The selection stays.
 */
export const chooseTool = (editor: Editor, tool: BoardTool): Editor => ({
  ...editor,
  tool,
  openMenu: null,
  linkFrom: null,
});

export const switchAutoKey = (editor: Editor): Editor => {
  const autoKey = !editor.autoKey;
  return {
    ...editor,
    autoKey,
    notice: autoKey
      ? {
          kind: 'info',
          en: 'Auto Keyframe: every player, ball or drawing move is recorded as a new frame',
          ar: 'الإطار التلقائي: كل حركة للاعب أو الكرة أو الرسم تُسجَّل إطاراً جديداً',
        }
      : { kind: 'info', en: 'Auto Keyframe off', ar: 'الإطار التلقائي متوقف' },
  };
};

/** Another layout begins anew, with one frame. Steps back lead to the boards of before. */
export const changeLayout = (editor: Editor, layout: BoardLayout) =>
  onReadyBoard(editor, (still) => {
    // Without this, choosing the layout that is already shown would clear the frames.
    if (layout === still.layout) return still;
    const { sport, frames } = still;
    // One frame is left, so a step that still named frame 2 would lead nowhere. Building the step
    // anew also drops its others, which belonged to frames that are gone.
    const toFirst = ({ board }: HistoryStep): HistoryStep => ({ board, index: 0 });
    const formation = defaultFormationId(sport);
    // Asked of the old state. hasWork looks at frames and strokes only, so a board on which just a
    // player was moved is caught by its undo steps.
    const wasTouched = hasWork(still) || still.undo.length > 0;
    // last still holds the old board when recorded gets this, so that one step back shows it
    // again.
    return recorded({
      ...still,
      layout,
      formations: { home: formation, away: formation },
      frames: [firstFrame(sport, layout)],
      position: 0,
      playheadMs: 0,
      selection: null,
      linkFrom: null,
      undo: still.undo.map(toFirst),
      redo: still.redo.map(toFirst),
      last: toFirst(still.last),
      notice: wasTouched
        ? {
            kind: 'info',
            en:
              frames.length > 1
                ? `Pitch view changed: ${frames.length} frames cleared`
                : 'Pitch view changed',
            ar:
              frames.length > 1 ? `تغيّر عرض الملعب، الإطارات الممسوحة: ${frames.length}` : 'تغيّر عرض الملعب',
            offersUndo: true,
          }
        : null,
    });
  });

/** Puts back what one press has taken away. Colours, tools and switches stay as they are now. */
export function bringBack(now: Editor, before: Editor): Editor {
  const { layout, formations, frames, position, undo, redo, last } = before;
  // Taken by name from before, while the rest comes from now. Without a lastTyping the next letter
  // typed begins a step of its own.
  const back = { ...now, layout, formations, frames, position, undo, redo, last, lastTyping: null };
  // Gestures, links and selections of now may name pieces that the restored board lacks, so they
  // are dropped. atFrame also stops playback and works out the playhead from the restored frames;
  // a position of 1.4 settles on frame 1.
  return atFrame(
    { ...back, gesture: null, writing: null, linkFrom: null, capture: null, selection: null },
    currentIndex(back),
  );
}
