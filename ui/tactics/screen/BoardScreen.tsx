/*
 * Lays the board over the whole page and joins its parts: toolbar, benches, pitch, selection panel
 * and timeline. The hooks supply what the parts share, namely the measured stage size, the
 * colours, the fullscreen state and the export actions, and the desk carries the editor to
 * playback and export. The stage size depends on the sport and the layout, and it goes both to the
 * stage and to the export.
 */
import { useMemo } from 'react';
import { NoticeLine } from '../../core/controls/NoticeLine';
import { useTheme } from '../../core/settings/theme';
import { useLang } from '../../core/texts/lang';
import { AROUND_BOARD } from '../board';
import { readBoardLook } from '../picture/look';
import { Bench } from './Bench';
import { BoardPanel } from './BoardPanel';
import { BoardStage } from './BoardStage';
import { BoardTimeline } from './BoardTimeline';
import { BoardToolbar } from './BoardToolbar';
import { type BoardDesk, useEditor } from './boardDesk';
import { useBoardExport } from './useBoardExport';
import { useBoardFullscreen } from './useBoardFullscreen';
import { useBoardOverPage } from './useBoardOverPage';
import { usePlayback } from './usePlayback';
import { useStageSize } from './useStageSize';

/** The pitch in the middle, as large as it can be; around it bands whose buttons never move. */
export function BoardScreen({ desk, onClose }: { desk: BoardDesk; onClose: () => void }) {
  // The root follows the language's direction, while the middle row is fixed to left-to-right, so
  // the home bench stays on the left in Arabic too.
  const { dir } = useLang();
  // The theme's value is not passed on. It serves as the memo's key, so the look is read again
  // after a switch and otherwise stays the same object between renders.
  const { theme } = useTheme();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the theme changes the page's colours
  const look = useMemo(readBoardLook, [theme]);
  const sport = useEditor((editor) => editor.sport);
  const layout = useEditor((editor) => editor.layout);
  // The main ref goes on the middle row, which is there from the first render. The stage itself
  // waits until the width is above 0, since pointer places are worked out by dividing by its size.
  const { main, isTall, size } = useStageSize(sport, layout);
  const fullscreen = useBoardFullscreen();
  const { saveImage, saveVideo } = useBoardExport(desk, size, look);
  usePlayback(desk);
  // This ref sits on the root, whose tabIndex of -1 lets code focus it without making it a stop
  // for the Tab key.
  const screen = useBoardOverPage(desk, onClose);
  return (
    <div
      ref={screen}
      tabIndex={-1}
      dir={dir}
      style={{ background: AROUND_BOARD }}
      className="fixed inset-0 z-40 grid grid-rows-[auto_minmax(0,1fr)_48px_92px] text-foreground text-sm outline-none max-[1300px]:grid-rows-[auto_minmax(0,1fr)_48px_88px] max-[900px]:grid-rows-[auto_minmax(0,1fr)_88px_88px] min-[1800px]:grid-cols-[minmax(0,1fr)_724px] min-[1800px]:grid-rows-[auto_minmax(0,1fr)_92px]"
    >
      <div className="grid min-w-0 min-[1800px]:col-span-2">
        <BoardToolbar
          onSaveImage={saveImage}
          onSaveVideo={saveVideo}
          isFullscreen={fullscreen.isFullscreen}
          onToggleFullscreen={fullscreen.toggle}
          onClose={onClose}
        />
      </div>
      <div
        ref={main}
        dir="ltr"
        className="flex min-h-0 min-w-0 items-center justify-center gap-5 min-[1800px]:col-span-2"
      >
        <Bench team="home" isTall={isTall} />
        {size.width > 0 && <BoardStage {...size} look={look} />}
        <Bench team="away" isTall={isTall} />
      </div>
      <BoardPanel>
        <NoticeLine className="absolute end-21 bottom-1 z-10 h-10 max-w-[60%] rounded-md border bg-popover px-3.5 text-sm leading-4 shadow-lg empty:invisible [&_button]:my-0 [&_button]:ms-2 [&_button]:h-8 [&_button]:rounded-md [&_button]:border [&_button]:bg-secondary [&_button]:px-3.5 [&_button]:py-0" />
      </BoardPanel>
      <BoardTimeline dir={dir} />
    </div>
  );
}
