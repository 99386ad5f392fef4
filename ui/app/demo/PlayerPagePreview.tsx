/*
 * Renders a player's report page to HTML and shows it in a frame scaled to the width of the panel.
 * One effect measures the panel, the other writes the page again when its data or the language
 * changes. The frame appears once there is HTML.
 */
import { useEffect, useRef, useState } from 'react';
import type { Match, MatchEvent, Player } from '../../core/data/records';
import { useLang } from '../../core/texts/lang';
import { playerActionData } from '../../model/stats/playerActions';
import { writePlayerPage } from '../../reports/exportReport';

/** The paper in CSS pixels. */
const PAPER = { width: 1123, height: 794 };

interface PlayerPagePreviewProps {
  match: Match;
  player: Player;
  /** Of the player's side. */
  teamEvents: readonly MatchEvent[];
  allMatchEvents: readonly MatchEvent[];
  allPlayers: readonly Player[];
}

/** The page that the squad report prints of a home player, as wide as there is room, in the language of the screen. */
export function PlayerPagePreview({
  match,
  player,
  teamEvents,
  allMatchEvents,
  allPlayers,
}: PlayerPagePreviewProps) {
  const { lang } = useLang();
  const [html, setHtml] = useState('');
  // Stays 0, which draws nothing visible, until the observer has reported a width.
  const [scale, setScale] = useState(0);
  const panel = useRef<HTMLDivElement>(null);

  useEffect(() => {
    // A panel 561.5 pixels wide gives a scale of 0.5.
    const observer = new ResizeObserver(([entry]) => setScale(entry!.contentRect.width / PAPER.width));
    observer.observe(panel.current!);
    return () => observer.disconnect();
  }, []);

  useEffect(() => {
    // Writing is asynchronous. The flag belongs to one run of the effect, so a page that finishes
    // late can't replace that of a newer player or language.
    let isShown = true;
    const playerEvents = teamEvents.filter(({ playerId }) => playerId === player.id);
    // The metrics and the page must be given the same scope and direction, hence one object for
    // both.
    const shared = { allScope: allMatchEvents, allPlayers, attackRight: true, sport: match.sport };
    writePlayerPage({
      ...shared,
      player,
      playerEvents,
      teamEvents,
      metrics: playerActionData({ ...shared, playerId: player.id, events: playerEvents }),
      squadPlayers: allPlayers.filter(({ teamId }) => teamId === player.teamId),
      teamLabel: match.homeTeam.name,
      isAr: lang === 'ar',
    }).then((page) => {
      if (isShown) setHtml(page);
    });
    return () => {
      isShown = false;
    };
  }, [match, player, teamEvents, allMatchEvents, allPlayers, lang]);

  // The aspect ratio repeats the numbers of `PAPER`; change them together. The empty `sandbox`
  // keeps scripts in the page from running.
  return (
    <div ref={panel} className="relative aspect-1123/794 overflow-hidden rounded-lg border bg-white">
      {html && (
        <iframe
          title={`Report of #${player.number} ${player.name}`}
          sandbox=""
          srcDoc={html}
          className="absolute top-0 left-0 origin-top-left"
          style={{ ...PAPER, transform: `scale(${scale})` }}
        />
      )}
    </div>
  );
}
