/*
 * Puts the tag boards, the fields and the event colours of both sports on one page for comparison.
 * The boards are built once, when the module loads, and drawn from their stored positions and
 * colours. Each field appears twice, as the SportPitch component and as painted on a canvas, so
 * differences between the two show up one above the other.
 */
import { type CSSProperties, useEffect, useRef } from 'react';
import { useLang } from '../core/texts/lang';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { EVENT_TYPES } from '../model/eventTypes';
import { migrateTagPanels } from '../model/migration';
import { drawHandballCourt } from '../model/pitch/courtGeometry';
import { drawFootballPitch } from '../model/pitch/fullPitchGeometry';
import { SportPitch } from '../model/pitch/SportPitch';
import type { TagButtonConfig, TagPanel } from '../model/tagPanel';
import { translateEventLabel, translateLabel } from '../model/uiLabels';
import { LookSwitches, showPage } from './showPage';

const SPORTS = ['football', 'handball'] as const;

/**
 * Every sport brings its default boards and those that the migration makes from an empty list. The
 * note tells the two sets apart, and is part of the React key and of data-board, so a board id may
 * occur in both.
 */
const BOARDS = SPORTS.flatMap((sport) => [
  ...createDefaultPanelsForSport(sport).map((board) => ({ board, note: 'factory' })),
  ...migrateTagPanels([], sport).map((board) => ({ board, note: 'migrated' })),
]);

function BoardButton({ button }: { button: TagButtonConfig }) {
  const { lang } = useLang();
  // Positions and sizes are used as unscaled pixels, which is why the board takes its canvas size
  // from the panel. A triangle is cut out of the box, so its label moves to the bottom, where the
  // shape is widest; the inline alignItems wins over the class items-center.
  const look: CSSProperties = {
    left: button.x,
    top: button.y,
    width: button.width,
    height: button.height,
    background: button.color,
    color: button.textColor,
    fontSize: button.fontSize,
    fontWeight: button.fontWeight,
    ...(button.shape === 'triangle' && { clipPath: 'polygon(50% 0, 100% 100%, 0 100%)', alignItems: 'end' }),
  };
  return (
    <div
      data-button={button.id}
      className="absolute flex items-center justify-center rounded-md p-0.5 text-center leading-tight"
      style={look}
    >
      {translateLabel(button.label, lang)}
    </div>
  );
}

function Board({ board, note }: { board: TagPanel; note: string }) {
  const { lang } = useLang();
  return (
    <figure data-board={`${board.id} ${note}`}>
      <figcaption className="mb-1 text-sm">
        {translateLabel(board.name, lang)} <span className="text-muted-foreground">({note})</span>
      </figcaption>
      <div
        dir="ltr"
        className="relative rounded-lg border border-border bg-card"
        style={{ width: board.canvasWidth, height: board.canvasHeight }}
      >
        {board.buttons.map((button) => (
          <BoardButton key={button.id} button={button} />
        ))}
      </div>
    </figure>
  );
}

/** The same field as painted into reports and overlays. */
function PaintedField({ sport }: { sport: (typeof SPORTS)[number] }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // The canvas exists only after mounting, so it is painted in an effect. The field leaves 30 at
  // each side (600 - 540 = 60) and 10 above and below: 350 + 20 = 370 for football, 270 + 20 = 290
  // for handball. A new height wipes the canvas, so a change of sport has to paint again.
  useEffect(() => {
    const context = canvas.current?.getContext('2d');
    const draw = sport === 'football' ? drawFootballPitch : drawHandballCourt;
    if (context) draw(context, 30, 10, 540, sport === 'football' ? 350 : 270);
  }, [sport]);
  return <canvas ref={canvas} width={600} height={sport === 'football' ? 370 : 290} />;
}

function EventColors() {
  const { lang } = useLang();
  // Here color and textColor are class names, unlike those of the board buttons, which are CSS
  // values.
  return (
    <ul className="columns-6 text-xs">
      {EVENT_TYPES.map(({ type, label, color, textColor }) => (
        <li key={type} className="flex items-center gap-1.5">
          <span className={`size-2.5 rounded-full ${color}`} />
          <span className={textColor}>{translateEventLabel(type, lang, label)}</span>
        </li>
      ))}
    </ul>
  );
}

function BoardsPage() {
  return (
    <main className="space-y-6 p-4">
      <LookSwitches />
      <section className="flex flex-wrap gap-4">
        {BOARDS.map(({ board, note }) => (
          <Board key={`${board.id} ${note}`} board={board} note={note} />
        ))}
      </section>
      <section className="flex flex-wrap gap-4">
        {SPORTS.map((sport) => (
          <div key={sport} className="w-[600px] space-y-2">
            <SportPitch sport={sport} className="w-full" />
            <PaintedField sport={sport} />
          </div>
        ))}
      </section>
      <EventColors />
    </main>
  );
}

showPage(<BoardsPage />);
