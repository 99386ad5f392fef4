import type { Language, Match, MatchEvent, Player } from '../../core/data/records';
import { asPlainText, BYTE_ORDER_MARK, csvCell } from '../../core/files/csv';
import type { HandballLiveReport, HbPlayerStats } from '../../model/handballLive/figures';
import { hbResultLabel, hbZoneLabel, liveEventsInOrder, sideOf } from '../../model/handballLive/liveEvents';
import { formatHbClockShort } from '../../model/handballLive/matchClock';
import { hbManpower, hbSuspensionsOf } from '../../model/handballLive/suspensions';
import { pickIn } from './reportWords';

export interface HandballLiveTable {
  match: Match;
  report: HandballLiveReport;
  /** Of the whole match. */
  events: readonly MatchEvent[];
  players: readonly Player[];
  lang: Language;
  /** Of the report; the events are always those of the whole match. */
  scope: 'full' | 'h1';
}

type Line = readonly (string | number)[];

/** Text stands as text, also where it begins with "=". */
const written = (line: Line) =>
  line.map((value) => csvCell(typeof value === 'number' ? String(value) : asPlainText(value))).join(',');

/** The players and the events of a match that was tagged live, for a spreadsheet. */
export function handballLiveCsv({ match, report, events, players, lang }: HandballLiveTable): string {
  const ar = lang === 'ar';
  const pick = pickIn(ar);
  const names = { home: match.homeTeam.name, away: match.awayTeam.name };
  const rows = new Map([...report.homePlayers, ...report.awayPlayers].map((row) => [row.playerId, row]));
  const suspensions = hbSuspensionsOf(events, players);
  const ofTeam = (name: string, team: readonly HbPlayerStats[]): Line[] => [
    [name],
    [
      '#',
      pick('Player', 'اللاعب'),
      pick('Goals', 'الأهداف'),
      pick('Shots', 'التسديدات'),
      '%',
      pick('7m', '7م'),
      pick('TO', 'فقدان'),
      pick('Steal', 'سرقة الكرة'),
      pick('2min', 'دقيقتان'),
    ],
    ...team.map((row) => [
      row.number,
      nameOf(row),
      row.goals,
      row.shots,
      row.pct,
      // "3/5" would open as a date.
      pick(`${row.sevenMMade} of ${row.sevenMAtt}`, `${row.sevenMMade} من ${row.sevenMAtt}`),
      row.turnovers,
      row.steals,
      row.twoMin,
    ]),
  ];
  const lines: Line[] = [
    [`${names.home} vs ${names.away} · ${match.date}`],
    [],
    ...ofTeam(names.home, report.homePlayers),
    [],
    ...ofTeam(names.away, report.awayPlayers),
    [],
    [pick('Events', 'الأحداث')],
    [
      pick('Half', 'الشوط'),
      pick('Time', 'الوقت'),
      pick('Team', 'الفريق'),
      '#',
      pick('Player', 'اللاعب'),
      pick('Event', 'الحدث'),
      pick('Zone', 'المنطقة'),
      pick('Attack', 'الهجوم'),
      pick('Defense', 'الدفاع'),
      pick('Players', 'اللاعبون'),
    ],
    ...liveEventsInOrder(events).map(({ event, meta }) => {
      const row = rows.get(event.playerId);
      const manpower = hbManpower(suspensions, meta.clockSec);
      return [
        meta.half,
        formatHbClockShort(meta.clockSec),
        names[sideOf(event)],
        row?.number ?? '',
        row ? nameOf(row) : '',
        hbResultLabel(meta.result, ar),
        meta.zone && hbZoneLabel(meta.zone, ar),
        // A system such as "3-3" would open as a date too.
        systemText(meta.attackSystem),
        systemText(meta.defenseSystem),
        manpower === 'even' ? pick('even', 'متساوٍ') : manpower,
      ];
    }),
  ];
  return BYTE_ORDER_MARK + lines.map(written).join('\n');
}

/** The number has a column of its own. */
const nameOf = ({ name }: HbPlayerStats) => (name.startsWith('#') ? '' : name);

/** With a dash that no date has. */
const systemText = (system: string) => system.replaceAll('-', '\u2011');
