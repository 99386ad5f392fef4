import { BRAND } from '../../core/controls/brand';
import type { Language, Match, MatchEvent, Player, TeamSide } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { eventsByPlayer } from '../../model/stats/byPlayer';
import { playerActionData } from '../../model/stats/playerActions';
import { coverHtml } from '../cover';
import { photoOf } from '../photo';
import { bdi, foot, sheet } from '../pieces';
import { joinSheets, reportDocument } from '../reportDocument';
import type { ReportLogos } from '../reportLogos';
import { playerOnePagerSheet } from './onePager';
import onePagerCss from './onePager.css?raw';
import { reportedPlayers } from './reportedPlayers';
import css from './squadReport.css?raw';

export interface SquadReport {
  teamKey: TeamSide;
  /** The name of that side. */
  teamLabel: string;
  /** Those of that side. */
  players: readonly Player[];
  /** The board's events of that side. */
  teamEvents: readonly MatchEvent[];
  match: Match;
  /** Of the video that the events are of, where the match has others. */
  videoLabel?: string;
  lang: Language;
  /** Brings the match's half markers. */
  allEvents: readonly MatchEvent[];
  /** All that the figures count, of both teams and every board. */
  countedEvents: readonly MatchEvent[];
}

function* squadSheets(
  report: SquadReport,
  reported: readonly Player[],
  photos: readonly string[],
  logos: ReportLogos,
): Generator<string> {
  const { teamKey, teamLabel, players, teamEvents, match, videoLabel, lang, allEvents } = report;
  const isAr = lang === 'ar';
  const cover = coverHtml(
    {
      match,
      lang,
      videoLabel,
      title: isAr ? 'تقرير أفعال اللاعبين' : 'Players Actions Report',
      lines: [
        `${bdi(teamLabel)} · ${isAr ? `اللاعبون: ${reported.length}` : counted(reported.length, 'player')}`,
      ],
    },
    logos,
  );
  yield sheet(cover + foot(BRAND.tagline[lang]), 'squad-one cover');

  const eventsOf = eventsByPlayer(teamEvents);
  const shared = { attackRight: teamKey === 'home', allEvents, sport: match.sport };
  for (const [index, player] of reported.entries()) {
    const playerEvents = eventsOf.get(player.id) ?? [];
    yield playerOnePagerSheet({
      ...shared,
      player,
      playerEvents,
      teamEvents,
      metrics: playerActionData({
        ...report,
        ...shared,
        playerId: player.id,
        events: playerEvents,
        allPlayers: players,
      }),
      allPlayers: players,
      squadPlayers: reported,
      teamLabel,
      isAr,
      photoUrl: photos[index],
    });
  }
}

/** A cover and one page a player. */
export async function squadReportHtml(report: SquadReport, logos: ReportLogos): Promise<string> {
  const { teamLabel, lang } = report;
  const reported = reportedPlayers(report);
  const photos = await Promise.all(reported.map(({ id }) => photoOf(id)));
  return reportDocument({
    lang,
    title: `${teamLabel} — ${lang === 'ar' ? 'تقارير اللاعبين' : 'Players reports'}`,
    css: onePagerCss + css,
    html: await joinSheets(squadSheets(report, reported, photos, logos)),
  });
}
