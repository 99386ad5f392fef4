import { BRAND } from '../../core/controls/brand';
import type { MatchEvent, Player, TeamSide } from '../../core/data/records';
import { readableTextColor } from '../format';
import { teamPassGraph } from '../stats/teamPassGraph';
import { shirtNumberOf } from '../subTagStats';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { pointOnPitch } from './pitchPlacement';
import { reportPitchFrame } from './reportPitchFrame';

interface TeamPassNetworkOptions extends PictureOptions {
  width?: number;
  height?: number;
  dark?: boolean;
  sport?: string | null;
  teamId?: TeamSide;
}

/** A team's players where they played, with thicker lines between those who passed more. */
export function renderTeamPassNetwork(
  events: readonly MatchEvent[],
  players: readonly Pick<Player, 'id' | 'number' | 'teamId'>[],
  options: TeamPassNetworkOptions = {},
): string {
  const { width = 900, height = 560, dark = false, sport, teamId } = options;
  const { nodes, links } = teamPassGraph(events, players);
  const color = teamId === 'away' ? BRAND.away : BRAND.primary;
  const draw = (context: CanvasRenderingContext2D) => {
    const pitch = reportPitchFrame(context, width, height, dark, sport);
    if (nodes.length === 0) {
      writeText(context, 'No network data', width / 2, height / 2, {
        color: dark ? '#94a3b8' : '#475569',
        size: 13,
        // Grey on grass and the halfway line.
        halo: dark ? '#15241b' : '#FFFFFF',
      });
      return;
    }
    const mostPasses = Math.max(1, ...links.map(({ count }) => count));
    context.strokeStyle = color;
    for (const { a, b, count } of links) {
      const from = pointOnPitch(pitch, a.x, a.y);
      const to = pointOnPitch(pitch, b.x, b.y);
      context.globalAlpha = 0.2 + (count / mostPasses) * 0.7;
      context.lineWidth = 4.5 + (count / mostPasses) * 11;
      strokeLine(context, from.x, from.y, to.x, to.y);
    }
    const mostTouches = Math.max(1, ...nodes.map(({ touches }) => touches));
    for (const { player, touches, ...place } of nodes) {
      const { x, y } = pointOnPitch(pitch, place.x, place.y);
      const radius = 16 + (touches / mostTouches) * 18;
      context.globalAlpha = 0.35;
      fillDisc(context, x, y, radius + 2, BRAND.accent);
      context.globalAlpha = 1;
      fillDisc(context, x, y, radius, color, { color: '#FFFFFF', width: 2 });
      writeText(context, shirtNumberOf(player, '·'), x, y, {
        color: readableTextColor(color),
        size: Math.max(10, 0.95 * radius),
        bold: true,
      });
    }
    writeText(context, BRAND.name, width - 12, height - 8, {
      color: dark ? 'rgba(148,163,184,0.8)' : 'rgba(15,23,42,0.55)',
      size: 10,
      bold: true,
      align: 'right',
      baseline: 'alphabetic',
    });
  };
  return drawPicture(width, height, draw, options);
}
