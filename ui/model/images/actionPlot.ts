/*
 * Draws located events as dots and crosses on a small pitch of fixed size. The mode decides what a
 * mark tells: how a shot ended, which kind of challenge it was, or simply whether the action
 * failed. Each event is turned towards the goal on the right before it is placed, and the number
 * of marks decides how large and how faint they are.
 */
import type { MatchEvent } from '../../core/data/records';
import { DASHBOARD_CHALLENGE_KINDS, dashboardChallengeKind } from '../stats/dashboardChallenges';
import { outcomeClassOf } from '../stats/outcomes';
import { shotOutcomeOf } from '../stats/shots';
import { pointTowardsGoal } from '../stats/thirds';
import { drawPicture, fillDisc, type PictureOptions, strokeLine } from './canvas';
import { markLook } from './crowding';
import { drawPitchOrCourt, pointOnPitch } from './pitchPlacement';

export type ActionPlotMode = 'shot' | 'challenge' | 'all';

interface PlotMark {
  shape: 'dot' | 'cross';
  color: string;
  radius?: number;
}

interface ActionPlotOptions extends PictureOptions {
  mode: ActionPlotMode;
  attackRight?: boolean;
  sport?: string | null;
}

export const ACTION_PLOT_SIZE = [520, 300] as const;
export const PLOT_COLORS = { good: '#8BC412', bad: '#DC2626', goal: '#facc15', unknown: '#cbd5e1' };

const RADIUS = 5;

/**
 * Chooses shape and colour without drawing.
 */
export function plotMarkOf(event: MatchEvent, mode: ActionPlotMode): PlotMark {
  const good = { shape: 'dot', color: PLOT_COLORS.good } as const;
  const bad = { shape: 'cross', color: PLOT_COLORS.bad } as const;
  if (mode === 'challenge') {
    const kind = dashboardChallengeKind(event);
    // The kinds are used as marks themselves, so each needs a shape and a color, and every kind
    // that dashboardChallengeKind returns must be in the list.
    return DASHBOARD_CHALLENGE_KINDS.find(({ id }) => id === kind)!;
  }
  // Only a fail gets a cross: a neutral outcome counts as good here.
  if (mode === 'all') return outcomeClassOf(event) === 'fail' ? bad : good;
  const outcome = shotOutcomeOf(event);
  if (outcome === 'Goal') return { shape: 'dot', color: PLOT_COLORS.goal, radius: 6 };
  // Nobody said that it missed.
  if (outcome === 'Unknown') return { shape: 'dot', color: PLOT_COLORS.unknown };
  return outcome === 'Saved' || outcome === 'On Target' ? good : bad;
}

/** Located events on a small pitch, on which their team attacks to the right. */
export function renderActionPlot(
  located: readonly MatchEvent[],
  { mode, attackRight = true, sport, ...options }: ActionPlotOptions,
): string {
  const [width, height] = ACTION_PLOT_SIZE;
  const pitch = { x: 18, y: 12, w: width - 36, h: height - 24 };
  const draw = (context: CanvasRenderingContext2D) => {
    context.fillStyle = '#A0B48C';
    context.fillRect(0, 0, width, height);
    drawPitchOrCourt(context, pitch.x, pitch.y, pitch.w, pitch.h, {
      sport,
      grass: 'soft',
      lineColor: 'rgba(226,232,240,0.55)',
      showGoals: true,
    });
    // At zoom 1 the usual radius is already the least that markLook allows, so a crowd only fades:
    // 400 marks keep their size at an alpha of about 0.65. A larger zoom lets them shrink as well.
    const { scale, alpha } = markLook(located.length, RADIUS, pitch, options.zoom);
    const arm = RADIUS * scale;
    // Not set back, as the marks are the last thing drawn on a canvas made for this picture.
    context.globalAlpha = alpha;
    for (const event of located) {
      // Callers must pass events that have both coordinates; they aren't checked here.
      const { x, y } = pointOnPitch(pitch, ...pointTowardsGoal(event.x!, event.y!, attackRight));
      const { shape, color, radius = RADIUS } = plotMarkOf(event, mode);
      if (shape === 'dot') {
        fillDisc(context, x, y, radius * scale, color, { color: 'rgba(255,255,255,0.85)', width: 1 });
        continue;
      }
      // Set again for each cross, because the outline of a dot changes the stroke colour and
      // width.
      context.strokeStyle = color;
      context.lineWidth = 2.2 * scale;
      context.lineCap = 'round';
      strokeLine(context, x - arm, y - arm, x + arm, y + arm);
      strokeLine(context, x + arm, y - arm, x - arm, y + arm);
    }
  };
  return drawPicture(width, height, draw, options);
}
