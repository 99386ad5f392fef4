/*
 * Draws whom one player passed to and who passed to him, as a canvas picture with a legend. The
 * match parts and the chosen events go through usePassGraph, which turns them into nodes and
 * edges, and Network paints these in an effect after rendering. The card and the bare variant
 * share that path, so both show the same graph for the same props. The card adds a title and
 * totals, and stays away when the player is not in the match. Without edges, a hint on how to tag
 * passes replaces the picture.
 */
import { Waypoints } from 'lucide-react';
import { useEffect, useMemo, useRef } from 'react';
import { BRAND } from '../core/controls/brand';
import { Card } from '../core/controls/Card';
import type { MatchEvent } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { drawPlayerPassNetwork } from '../model/images/playerPassNetwork';
import { HANDBALL_PANEL_NAMES } from '../model/knownBoards';
import { playerPassGraph } from '../model/stats/passGraph';
import { useMatchPart } from '../session/MatchContext';

/**
 * Width and height are the units in which the network is drawn, not the pixels of the canvas: with
 * the ratio of 2 the bitmap is 1120 by 680. Their quotient, about 1.65, also limits the width on
 * the page, so that the picture keeps its shape when its height is bounded.
 */
const WIDTH = 560;
const HEIGHT = 340;
/** The card is often wider than the drawing. */
const PIXEL_RATIO = 2;

/**
 * An event counts by default when its panelName equals one of these entries exactly. The list is
 * applied to the events of the match, not to those a caller hands over.
 */
const TAGS_PLAYERS: readonly string[] = ['', 'Individual', HANDBALL_PANEL_NAMES.individual];

interface PlayerPassNetworkProps {
  playerId: string;
  /** Those that are looked at; what the match shows of the Individual board if left out. */
  events?: readonly MatchEvent[];
}

/**
 * Both exported components get their graph here. Events given by the caller are taken as they are,
 * while the match's own filtered events are first narrowed to TAGS_PLAYERS. The graph keeps its
 * identity until an input changes, so a caller that builds a new events array on each render makes
 * it be computed and drawn again.
 */
function usePassGraph({ playerId, events }: PlayerPassNetworkProps) {
  const players = useMatchPart('allPlayers');
  const filteredEvents = useMatchPart('filteredEvents');
  return useMemo(() => {
    const shown = events ?? filteredEvents.filter(({ panelName }) => TAGS_PLAYERS.includes(panelName ?? ''));
    return playerPassGraph(playerId, shown, players);
  }, [playerId, events, filteredEvents, players]);
}

/** Whom a player passed to and who passed to him, on a card. */
export function PlayerPassNetworkCard(props: PlayerPassNetworkProps) {
  const pick = usePick();
  const players = useMatchPart('allPlayers');
  const graph = usePassGraph(props);
  // This check has to stay below the hooks, because React needs the same hooks in the same order
  // on each render, also when the card shows nothing.
  if (!players.some(({ id }) => id === props.playerId)) return null;
  // The nodes include the player himself, so 5 nodes mean 4 teammates. An empty graph would give
  // -1, which the lower bound turns into 0.
  const teammates = Math.max(0, graph.nodes.length - 1);
  return (
    <Card
      title={
        <span className="flex items-center gap-2">
          <Waypoints className="size-4 shrink-0 text-primary" aria-hidden />
          {pick('Player Pass Network on Pitch', 'شبكة تمريرات اللاعب على الملعب')}
        </span>
      }
      actions={
        <span className="pe-2 text-muted-foreground text-xs">
          {pick(
            `${graph.passCount} linked passes · ${teammates} teammates`,
            `${graph.passCount} تمريرة مربوطة · ${teammates} زملاء`,
          )}
        </span>
      }
    >
      <Network graph={graph} />
    </Card>
  );
}

/** The same without a card around it. */
export const PlayerPassNetwork = (props: PlayerPassNetworkProps) => <Network graph={usePassGraph(props)} />;

function Network({ graph: { nodes, edges } }: { graph: ReturnType<typeof playerPassGraph> }) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const canvas = useRef<HTMLCanvasElement>(null);

  // Painting waits for the effect because the canvas exists only after React has put it on the
  // page. While the hint is shown the ref is null and nothing is drawn; once edges arrive they are
  // a changed dependency, so the effect runs again and finds the canvas.
  useEffect(() => {
    const context = canvas.current?.getContext('2d');
    if (!context) return;
    // The transform is set rather than multiplied, so repeated runs don't add up: a second call of
    // scale would draw at 4 instead of 2. With it the drawing code can keep to 560 by 340.
    context.setTransform(PIXEL_RATIO, 0, 0, PIXEL_RATIO, 0, 0);
    drawPlayerPassNetwork(context, WIDTH, HEIGHT, nodes, edges, sport);
  }, [nodes, edges, sport]);

  // Edges decide, not nodes, since a player without linked passes may still be a node. The return
  // comes after the effect to keep the order of hooks.
  if (edges.length === 0) {
    return (
      <p className="py-8 text-center text-muted-foreground text-sm">
        {pick(
          'No passes with a receiver yet. Tag passes from the Individual panel and pick a receiver.',
          'لا توجد تمريرات مسجّلة مع مستلم. سجّل تمريرات من لوحة التاج الفردي مع اختيار المستلم.',
        )}
      </p>
    );
  }
  return (
    <>
      <canvas
        ref={canvas}
        width={WIDTH * PIXEL_RATIO}
        height={HEIGHT * PIXEL_RATIO}
        role="img"
        aria-label={pick('Player Pass Network on Pitch', 'شبكة تمريرات اللاعب على الملعب')}
        className="mx-auto block w-full rounded-md"
        // Never higher than the window, so that all of it can be seen at once. Slides are enlarged.
        style={{ maxWidth: `calc(var(--highest-picture, (100dvh - 12rem)) * ${WIDTH / HEIGHT})` }}
      />
      <ul className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-muted-foreground text-xs">
        <li className="flex items-center gap-1.5">
          <span className="size-2.5 rounded-full bg-amber-500" />
          {pick('Report player', 'لاعب التقرير')}
        </li>
        <li className="flex items-center gap-1.5">
          <span className="size-2.5 rounded-full" style={{ background: BRAND.primaryDeep }} />
          {pick('Teammate (shirt #)', 'زميل (رقم القميص)')}
        </li>
        <li>{pick('Line thickness = pass count', 'سُمك الخط = عدد التمريرات')}</li>
      </ul>
    </>
  );
}
