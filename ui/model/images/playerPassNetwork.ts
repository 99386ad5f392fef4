/*
 * Turns one player's pass links into a picture of discs on a pitch, joined by lines that grow
 * broader and less transparent with the number of passes. The render function asks for the graph,
 * turns the places towards the attacked goal and gives the drawing to `drawPicture` as a callback.
 * The layout works on plain numbers without a canvas, in pixels of the same rectangle the pitch is
 * drawn into. Its scale goes back to the drawing, so that lines and outlines shrink together with
 * the discs. Lines are painted first, then discs, then counts, since what comes later covers what
 * came before.
 */
import { BRAND } from '../../core/controls/brand';
import type { MatchEvent, Player } from '../../core/data/records';
import type { Rect } from '../pitch/fieldSurface';
import { PITCH_COLORS } from '../pitch/fullPitchGeometry';
import { shirtNumberOf } from '../playerLabel';
import { textOn } from '../readableText';
import { type PassGraphEdge, type PassGraphNode, playerPassGraph } from '../stats/passGraph';
import { pointTowardsGoal } from '../stats/thirds';
import { drawPicture, fillDisc, type PictureOptions, strokeLine, writeText } from './canvas';
import { spreadDiscs } from './crowding';
import { drawSurface, pointOnPitch } from './pitchPlacement';

interface PlayerPassNetworkOptions extends PictureOptions {
  portrait?: boolean;
  width?: number;
  height?: number;
  sport?: string | null;
  reportLight?: boolean;
  /** False turns round the places of a side that attacks to the left. */
  attackRight?: boolean;
}

/**
 * The drawing needs only the shirt number, and the player may be missing: the disc then gets "?"
 * as its fallback.
 */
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
    badgeText: '#111111',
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

/** Around the disc of the subject. */
const HALO = 7;
/**
 * Before scaling. The centre of a count lies half this radius outside the rim, so its far edge is
 * one and a half radii out.
 */
const COUNT_RADIUS = 11;
/** How far a count reaches out of the disc on whose rim it lies. */
const COUNT_REACH = 1.5 * COUNT_RADIUS;
/** The share of the pitch that discs with their counts may take: with more, none would stand near its place. */
const MOST_COVERED = 0.28;

/** Where the discs stand, none over another, and on whose rim each count lies: towards the subject. */
export function networkLayout(
  nodes: readonly Node[],
  edges: readonly PassGraphEdge[],
  pitch: Rect,
  portrait = false,
) {
  // A mate's disc grows with his passes up to ten: weight 4 gives radius 22, weight 15 stops at
  // 28. The subject's radius of 35 already includes the halo, so the layout keeps room for it.
  const usual = nodes.map((node) => ({
    ...node,
    ...pointOnPitch(pitch, node.x, node.y, portrait),
    r: node.isSubject ? 28 + HALO : 18 + Math.min(10, node.weight),
    isHeld: node.isSubject,
  }));
  // Counts each disc as a circle widened by half the reach of a count: the subject takes 43.25² ×
  // π, about 5876 square pixels.
  const needed = usual.reduce((sum, { r }) => sum + Math.PI * (r + COUNT_REACH / 2) ** 2, 0);
  // Area goes with the square of the radius, hence the root: discs that need four times the
  // permitted area are halved. They are never enlarged, and the lower bound of 1 keeps an empty
  // list from dividing by zero.
  const scale = Math.min(1, Math.sqrt((MOST_COVERED * pitch.w * pitch.h) / Math.max(1, needed)));
  const discs = spreadDiscs(
    usual.map((disc) => ({ ...disc, r: disc.r * scale })),
    pitch,
    COUNT_REACH * scale,
  );
  const discOf = new Map(discs.map((disc) => [disc.id, disc]));
  // Relies on `a` being the subject and `b` the mate, for the count goes to the rim of `b`. An
  // edge with an unknown end or without passes gets no count.
  const counts = edges.flatMap(({ a, b, weight }) => {
    const [subject, mate] = [discOf.get(a), discOf.get(b)];
    if (!subject || !mate || weight === 0) return [];
    const r = COUNT_RADIUS * scale;
    // The part of the way from mate to subject: with radii 22 and 11 and centres 110 apart it is
    // 27.5 / 110, a quarter.
    const share = (mate.r + r / 2) / Math.hypot(subject.x - mate.x, subject.y - mate.y);
    return {
      weight,
      r,
      x: mate.x + (subject.x - mate.x) * share,
      y: mate.y + (subject.y - mate.y) * share,
    };
  });
  return { discs, counts, scale };
}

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
  // Layout and pitch drawing must share this rectangle, or the discs would stand beside their
  // places on the grass.
  const pitch = { x: marginX, y: marginY, w: width - 2 * marginX, h: height - 2 * marginY };
  context.fillStyle = theme.background;
  context.fillRect(0, 0, width, height);
  drawSurface(context, pitch, portrait, { sport, grass: theme.grass, lineColor: theme.lines });

  const { discs, counts, scale } = networkLayout(nodes, edges, pitch, portrait);
  const places = new Map(discs.map((disc) => [disc.id, disc]));
  // At least 1, so that neither an empty list nor weights of zero spoil the divisions below.
  const most = Math.max(1, ...edges.map(({ weight }) => weight));
  context.lineCap = 'round';
  for (const { a, b, weight } of edges) {
    const from = places.get(a);
    const to = places.get(b);
    if (!from || !to) continue;
    // Half of the highest weight gives an alpha of 0.6 and, unscaled, a width of 10; the highest
    // itself gives 0.95 and 15.
    context.strokeStyle = theme.edge(0.25 + (weight / most) * 0.7);
    context.lineWidth = (5 + (weight / most) * 10) * scale;
    strokeLine(context, from.x, from.y, to.x, to.y);
  }

  for (const { x, y, r, player, isSubject } of discs) {
    const fill = isSubject ? PASS_NETWORK_COLORS.subject : PASS_NETWORK_COLORS.mate;
    if (isSubject) {
      fillDisc(context, x, y, r, 'rgba(251, 191, 36, 0.45)', { color: '#fbbf24', width: 3.8 * scale });
    }
    const outline = { color: '#FFFFFF', width: (isSubject ? 3.5 : 2.8) * scale };
    // The halo was painted with the full radius, so the subject's own disc is smaller by the halo
    // and leaves it visible as a ring.
    fillDisc(context, x, y, isSubject ? r - HALO * scale : r, fill, outline);
    const size = (isSubject ? 17 : 15) * scale;
    writeText(context, shirtNumberOf(player, '?'), x, y, { color: textOn(fill), size, bold: true });
  }
  for (const { x, y, r, weight } of counts) {
    fillDisc(context, x, y, r, theme.badge);
    writeText(context, String(weight), x, y, { color: theme.badgeText, size: 1.2 * r, bold: true });
  }
}

/** A player with those he passed to and who passed to him; empty when no pass links him to anybody. */
export function renderPlayerPassNetwork(
  playerId: string,
  events: readonly MatchEvent[],
  players: readonly Pick<Player, 'id' | 'number' | 'teamId'>[],
  options: PlayerPassNetworkOptions = {},
): string {
  const { portrait = false, reportLight = false, attackRight = true, sport } = options;
  // Read in a second step because the default size depends on `portrait`.
  const { width = portrait ? 420 : 1120, height = portrait ? 640 : 680 } = options;
  const { nodes: places, edges } = playerPassGraph(playerId, events, players);
  if (edges.length === 0) return '';
  const nodes = places.map((node) => {
    // Turned before the layout, which knows nothing of the direction of attack.
    const [x, y] = pointTowardsGoal(node.x, node.y, attackRight);
    return { ...node, x, y };
  });
  return drawPicture(
    width,
    height,
    (context) => drawPlayerPassNetwork(context, width, height, nodes, edges, sport, portrait, reportLight),
    options,
  );
}
