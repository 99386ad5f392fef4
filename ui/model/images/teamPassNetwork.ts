/*
 * Draws a team's passing as a picture: the pass graph supplies nodes and links, the pitch frame
 * places the nodes, and the discs go through spreadDiscs before any line is drawn. Links come
 * first, so the discs cover the line ends. All drawing happens in a callback handed to
 * drawPicture, whose string is the result.
 */
import { BRAND } from '../../core/controls/brand';
import type { Language, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { shirtNumberOf } from '../playerLabel';
import { textOn } from '../readableText';
import { teamPassGraph } from '../stats/teamPassGraph';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { spreadDiscs } from './crowding';
import { pointOnPitch } from './pitchPlacement';
import { reportPitchFrame } from './reportPitchFrame';

interface TeamPassNetworkOptions extends PictureOptions {
  width?: number;
  height?: number;
  dark?: boolean;
  sport?: string | null;
  teamId?: TeamSide;
  lang?: Language;
}

/** A team's players where they played, with thicker lines between those who passed more. */
export function renderTeamPassNetwork(
  events: readonly MatchEvent[],
  players: readonly Pick<Player, 'id' | 'number' | 'teamId'>[],
  options: TeamPassNetworkOptions = {},
): string {
  const { width = 900, height = 560, dark = false, sport, teamId, lang = 'en' } = options;
  const { nodes, links } = teamPassGraph(events, players);
  // Every teamId other than 'away', a missing one too, gets the primary colour.
  const color = teamId === 'away' ? BRAND.away : BRAND.primary;
  const draw = (context: CanvasRenderingContext2D) => {
    const pitch = reportPitchFrame(context, width, height, dark, sport);
    if (nodes.length === 0) {
      writeText(context, lang === 'ar' ? 'لا بيانات للشبكة' : 'No network data', width / 2, height / 2, {
        color: dark ? '#94a3b8' : '#475569',
        size: 13,
        // Grey on grass and the halfway line.
        halo: dark ? '#15241b' : '#FFFFFF',
      });
      return;
    }
    // The floor of 1 keeps the radius defined when nobody has a touch. With a maximum of 40
    // touches, a player with 10 gets 16 + 0.25 * 18 = 20.5 pixels.
    const mostTouches = Math.max(1, ...nodes.map(({ touches }) => touches));
    const discs = spreadDiscs(
      nodes.map(({ player, touches, x, y }) => ({
        player,
        ...pointOnPitch(pitch, x, y),
        r: 16 + (touches / mostTouches) * 18,
      })),
      pitch,
    );
    // Lines must end where the discs lie after spreading, so links look up their ends here; the
    // assertions below need both players of a link to be among the nodes.
    const discOf = new Map(discs.map((disc) => [disc.player.id, disc]));
    const mostPasses = Math.max(1, ...links.map(({ count }) => count));
    context.strokeStyle = color;
    for (const { a, b, count } of links) {
      const from = discOf.get(a.player.id)!;
      const to = discOf.get(b.player.id)!;
      // Against a busiest link of 10 passes, one of 5 gets opacity 0.55 and width 10.
      context.globalAlpha = 0.2 + (count / mostPasses) * 0.7;
      context.lineWidth = 4.5 + (count / mostPasses) * 11;
      strokeLine(context, from.x, from.y, to.x, to.y);
    }
    for (const { player, x, y, r } of discs) {
      context.globalAlpha = 0.35;
      fillDisc(context, x, y, r + 2, BRAND.accent);
      // Opacity persists on the context, so it is reset before the disc and its number.
      context.globalAlpha = 1;
      fillDisc(context, x, y, r, color, { color: '#FFFFFF', width: 2 });
      writeText(context, shirtNumberOf(player, '·'), x, y, {
        color: textOn(color),
        size: Math.max(10, 0.95 * r),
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
