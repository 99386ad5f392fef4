/*
 * Draws one sample picture for each pair of sport and pitch layout, and can open the interactive
 * board for a sport. A sport in the state of the page mounts the board, and null takes it away.
 * That state starts from the address, and the buttons change it afterwards.
 */
import { useMemo, useState } from 'react';
import { Button } from '../core/controls/Button';
import type { Sport } from '../core/data/records';
import { useTheme } from '../core/settings/theme';
import { BOARD_LAYOUTS, type BoardLayout, boardRatio } from '../tactics/board';
import CoachBoard from '../tactics/CoachBoard';
import { BoardBackground } from '../tactics/picture/BoardBackground';
import { BoardPicture } from '../tactics/picture/BoardPicture';
import { readBoardLook } from '../tactics/picture/look';
import { boardOfEveryKind } from './boardSamples';
import { LookSwitches, showPage } from './showPage';

/**
 * The longer side of a picture, whichever way the pitch lies.
 */
const WIDTH = 620;

function Sample({ sport, layout }: { sport: Sport; layout: BoardLayout }) {
  // Read so that a change of theme renders the sample again and makes the memo below read the look
  // anew.
  const { theme } = useTheme();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the theme changes the page's colours
  const look = useMemo(readBoardLook, [theme]);
  const ratio = boardRatio(sport, layout);
  // The ratio is width by height. An upright pitch of 0.5 becomes 310 by 620, and a lying one of 2
  // becomes 620 by 310.
  const width = ratio < 1 ? WIDTH * ratio : WIDTH;
  const size = { width, height: width / ratio };
  return (
    <figure>
      <div style={size} className="relative">
        <BoardBackground sport={sport} layout={layout} {...size} accent={look.accent} />
        <BoardPicture
          view={boardOfEveryKind(sport, layout)}
          sport={sport}
          {...size}
          windowSide={640}
          look={look}
        />
      </div>
      <figcaption className="text-muted-foreground text-sm">
        {sport}, {layout}
      </figcaption>
    </figure>
  );
}

/** Every kind of drawing on every pitch; with "?open" or "?open=handball" the board itself. */
function Tactics() {
  // Null without the parameter, but an empty string for a bare "?open". The test for null below
  // keeps the two apart, so the bare form opens football.
  const asked = new URLSearchParams(window.location.search).get('open');
  const [opened, open] = useState<Sport | null>(
    asked === null ? null : asked === 'handball' ? 'handball' : 'football',
  );
  return (
    <main className="space-y-3 p-4">
      <LookSwitches />
      <Button onClick={() => open('football')}>Football board</Button>
      <Button onClick={() => open('handball')}>Handball board</Button>
      <div className="flex flex-wrap gap-3">
        {(['football', 'handball'] as const).flatMap((sport) =>
          BOARD_LAYOUTS.map((layout) => <Sample key={sport + layout} sport={sport} layout={layout} />),
        )}
      </div>
      {opened && <CoachBoard sport={opened} onClose={() => open(null)} onReopen={() => open(opened)} />}
    </main>
  );
}

showPage(<Tactics />);
