/*
 * Fills the row under the pitch with controls for whatever is selected: the ball, a player, a
 * drawing or, with nothing selected, buttons to add and hide things. BoardPanel decides whether
 * that choice is drawn at all, and Selected makes it from the editor's state. The buttons hold no
 * state of their own: they hand a function to act, and the changed editor then decides what the
 * row shows next.
 */
import type { ReactNode } from 'react';
import { usePick } from '../../core/texts/lang';
import { addOrSelectBall, changeBall, removeBall } from '../editor/boardEdits';
import { currentFrame, isBallSelected, selectedPlayer, selectedStroke } from '../editor/editor';
import { useBoardDesk, useEditor, useWithoutPlace } from './boardDesk';
import { ActButton, Dial, Title } from './controls';
import { PlayerPanel } from './PlayerPanel';
import { AddPlayerButtons, HideButtons, PanelEnd } from './panelParts';
import { StrokePanel } from './StrokePanel';

function BallPanel() {
  const pick = usePick();
  const { act } = useBoardDesk();
  // A frame may have no ball, and the selector must still give a number then. The fallback 0 lies
  // below the dial's range of 12 to 48, so it stands for no real size.
  const size = useEditor((editor) => currentFrame(editor).ball?.size ?? 0);
  return (
    <>
      <Title>{pick('Ball', 'الكرة')}</Title>
      <Dial
        label={pick('Size', 'الحجم')}
        shown={`${Math.round(size)}`}
        value={size}
        min={12}
        max={48}
        onChange={(value) => act((editor) => changeBall(editor, { size: value }, 'ball'))}
      />
      <ActButton onClick={() => act((editor) => changeBall(editor, { x: 50, y: 50 }))}>
        {pick('Center', 'المنتصف')}
      </ActButton>
      <ActButton onClick={() => act(removeBall)}>{pick('Remove ball', 'إزالة الكرة')}</ActButton>
      <PanelEnd />
    </>
  );
}

function DefaultBar() {
  const pick = usePick();
  const { act } = useBoardDesk();
  const hasBall = useEditor((editor) => currentFrame(editor).ball !== null);
  return (
    <>
      <Title>{pick('Players', 'اللاعبون')}</Title>
      <AddPlayerButtons />
      <ActButton onClick={() => act(addOrSelectBall)}>
        {hasBall ? pick('Ball', 'الكرة') : pick('+ Ball', '+ الكرة')}
      </ActButton>
      {hasBall && <ActButton onClick={() => act(removeBall)}>{pick('Remove ball', 'إزالة الكرة')}</ActButton>}
      <HideButtons />
      <p
        data-hint
        className="ms-auto truncate px-3 text-muted-foreground text-xs min-[1800px]:ms-0 min-[1800px]:basis-full min-[1800px]:px-0.5"
      >
        {pick(
          'Select tool: move/scale/rotate any drawing · Clear drawings also clears vision',
          'أداة التحديد: حرّك أو كبّر أو دوّر أي رسم · مسح الرسوم يمسح الرؤية أيضاً',
        )}
      </p>
    </>
  );
}

/** What is selected, in a row that never changes its height. While the board plays it is empty. */
export function BoardPanel({ children }: { children: ReactNode }) {
  // Playback and export both empty the row, but children stay, so a notice passed in from outside
  // remains visible during them.
  const isBusy = useEditor(({ isPlaying, isExporting }) => isPlaying || isExporting);
  return (
    <div className="relative flex has-[[role=status]:not(:empty)]:[&>[data-hint]]:invisible min-w-0 items-center gap-1 whitespace-nowrap border-t bg-card px-2 max-[1300px]:gap-0 max-[900px]:flex-wrap max-[900px]:content-center max-[1300px]:ps-2 max-[1300px]:pe-1 min-[1800px]:col-start-2 min-[1800px]:row-start-3 min-[1800px]:flex-wrap min-[1800px]:content-center min-[1800px]:gap-y-0.5 min-[1800px]:border-s">
      {!isBusy && <Selected />}
      {children}
    </div>
  );
}

/**
 * The literal tuple keeps these as exact key names instead of plain strings, so a misspelt key can
 * be caught by the type checker.
 */
const PLAYER_PLACE = ['x', 'y', 'visionAngle', 'visionRange', 'visionSpread'] as const;
const STROKE_PLACE = ['points'] as const;

/**
 * The three hooks run before the first return because React needs the same hooks in the same order
 * on each render. After that the ball is asked for first, then the player, then the stroke, and
 * the default bar is what remains.
 */
function Selected() {
  const player = useWithoutPlace(selectedPlayer, PLAYER_PLACE);
  const stroke = useWithoutPlace(selectedStroke, STROKE_PLACE);
  const hasBall = useEditor(isBallSelected);
  if (hasBall) return <BallPanel />;
  if (player) return <PlayerPanel player={player} />;
  if (stroke) return <StrokePanel stroke={stroke} />;
  return <DefaultBar />;
}
