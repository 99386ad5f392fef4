import { BRAND } from '../../core/controls/brand';
import type { MatchEvent, Player } from '../../core/data/records';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { type PassGraphEdge, type PassGraphNode, playerPassGraph } from '../stats/passGraph';
import { towardsGoal } from '../stats/thirds';
import { shirtNumberOf } from '../subTagStats';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { drawSurface, pointOnPitch } from './pitchPlacement';

interface PlayerPassNetworkOptions extends PictureOptions {
  portrait?: boolean;
  width?: number;
  height?: number;
  sport?: string | null;
  reportLight?: boolean;
  /** False mirrors the places of a side that attacks to the left. */
  attackRight?: boolean;
}

type Node = Omit<PassGraphNode, 'player'> & { player?: Pick<Player, 'number'> };

/** Of the player whom a network is about, and of those linked with him. */
export const PASS_NETWORK_COLORS = { subject: '#f59e0b', mate: BRAND.primaryDeep };

const THEMES = {
  report: {
    background: PITCH_COLORS.report,
    grass: 'report',
    lines: 'rgba(255,255,255,0.9)',
    edge: (alpha: number) => `rgba(29, 78, 216, ${alpha})`,
    badge: 'rgba(255,255,255,0.97)',
    badgeText: '#6B900F',
  },
  dark: {
    background: '#1a2e22',
    grass: 'soft',
    lines: 'rgba(226,232,240,0.55)',
    edge: (alpha: number) => `rgba(94, 179, 255, ${alpha})`,
    badge: 'rgba(15, 23, 42, 0.85)',
    badgeText: '#e0f2fe',
  },
};

/** Draws what `playerPassGraph` answers. */
export function drawPlayerPassNetwork(
  context: CanvasRenderingContext2D,
  width: number,
  height: number,
  nodes: readonly Node[],
  edges: readonly PassGraphEdge[],
  sport?: string | null,
  portrait = false,
  reportLight = false,
): void {
  const theme = reportLight ? THEMES.report : THEMES.dark;
  const [marginX, marginY] = portrait ? [12, 14] : [28, 18];
  const pitch = { x: marginX, y: marginY, w: width - 2 * marginX, h: height - 2 * marginY };
  context.fillStyle = theme.background;
  context.fillRect(0, 0, width, height);
  drawSurface(context, pitch, portrait, { sport, grass: theme.grass, lineColor: theme.lines });

  const places = new Map(nodes.map(({ id, x, y }) => [id, pointOnPitch(pitch, x, y, portrait)]));
  const most = Math.max(1, ...edges.map(({ weight }) => weight));
  context.lineCap = 'round';
  for (const { a, b, weight } of edges) {
    const from = places.get(a);
    const to = places.get(b);
    if (!from || !to) continue;
    context.strokeStyle = theme.edge(0.25 + (weight / most) * 0.7);
    context.lineWidth = 5 + (weight / most) * 10;
    strokeLine(context, from.x, from.y, to.x, to.y);
    if (weight === 0) continue;
    const middle = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
    fillDisc(context, middle.x, middle.y, 13, theme.badge);
    writeText(context, String(weight), middle.x, middle.y, { color: theme.badgeText, size: 14, bold: true });
  }

  const drawNode = ({ id, player, weight, isSubject }: Node) => {
    const { x, y } = places.get(id)!;
    if (isSubject) fillDisc(context, x, y, 35, 'rgba(251, 191, 36, 0.45)', { color: '#fbbf24', width: 3.8 });
    const radius = isSubject ? 28 : 18 + Math.min(10, weight);
    const outline = { color: '#FFFFFF', width: isSubject ? 3.5 : 2.8 };
    fillDisc(
      context,
      x,
      y,
      radius,
      isSubject ? PASS_NETWORK_COLORS.subject : PASS_NETWORK_COLORS.mate,
      outline,
    );
    const size = isSubject ? 17 : 15;
    writeText(context, shirtNumberOf(player, '?'), x, y, { color: '#FFFFFF', size, bold: true });
  };
  nodes.filter(({ isSubject }) => !isSubject).forEach(drawNode);
  nodes.filter(({ isSubject }) => isSubject).forEach(drawNode);
}

/** A player with those he passed to and who passed to him; empty when no pass links him to anybody. */
export function renderPlayerPassNetwork(
  playerId: string,
  events: readonly MatchEvent[],
  players: readonly Pick<Player, 'id' | 'number' | 'teamId'>[],
  options: PlayerPassNetworkOptions = {},
): string {
  const { portrait = false, reportLight = false, attackRight = true, sport } = options;
  const { width = portrait ? 420 : 1120, height = portrait ? 640 : 680 } = options;
  const { nodes: places, edges } = playerPassGraph(playerId, events, players);
  if (edges.length === 0) return '';
  const nodes = places.map((node) => ({ ...node, x: towardsGoal(node.x, attackRight) }));
  return drawPicture(
    width,
    height,
    (context) => drawPlayerPassNetwork(context, width, height, nodes, edges, sport, portrait, reportLight),
    options,
  );
}
