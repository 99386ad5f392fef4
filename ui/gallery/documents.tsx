/*
 * Shows one report, chosen by the page's address, from sample data. The address is read once at
 * load, and from it come the sport, the match, its players and events, which the builders below
 * share. Each builder takes its fixed choices first and returns a function of the language, so
 * nothing is rendered until the end of the module, where one entry is looked up and called. An
 * HTML document then replaces the whole page, a PDF is navigated to, and a name found in neither
 * table gives a list of links.
 */
import { localRulesNarrative } from '../ai/narrative/localRulesNarrative';
import { defaultIndividualReportButtons } from '../boards/reportButtons';
import type { Language, TeamSide } from '../core/data/records';
import { dashboardPanelButtons } from '../dashboard/dashboardPanels';
import { buildAnalysisFacts } from '../model/aiFacts/buildAnalysisFacts';
import { buildHandballLiveReport } from '../model/handballLive/liveReport';
import { eventsInPanelScope } from '../model/panelScope';
import { ratePlayer } from '../model/ratings/playerRating';
import { buildAllReportsDemo } from '../model/samples/allReportsDemo';
import { buildCrowdedMatch } from '../model/samples/crowdedMatch';
import { buildLiveHandballMatch } from '../model/samples/liveHandballMatch';
import { translateLabel } from '../model/uiLabels';
import { buildAiAnalysisHtml } from '../reports/ai/aiAnalysisHtml';
import { handballLiveReportHtml } from '../reports/handball/liveReportHtml';
import { buildIndividual2MatchHtml } from '../reports/individual2/matchDocument';
import { buildIndividual2PlayerHtml } from '../reports/individual2/playerDocument';
import { buildIndividual2PlayersHtml } from '../reports/individual2/playersDocument';
import { matchReportHtml } from '../reports/match/matchReport';
import { buildScoutingPanelPdf } from '../reports/panelPdf/panelPdf';
import { panelReportHtml } from '../reports/panelReport';
import { playerReportHtml } from '../reports/player/playerReport';
import { squadReportHtml } from '../reports/player/squadReport';
import { loadReportLogos } from '../reports/reportLogos';
import { scoutingReportHtml } from '../reports/scouting/scoutingReport';
import { storedPlayerPhoto } from '../session/playerRecord';

const asked = new URLSearchParams(window.location.search);
/**
 * Anything but exactly "handball" counts as football, including a missing parameter.
 */
const sport = asked.get('sport') === 'handball' ? 'handball' : 'football';
/**
 * Needed for a crowded match as well: the boards and their buttons are read from the demo in both
 * cases.
 */
const demo = buildAllReportsDemo();
/**
 * The module waits here, so the builders can use the loaded logos without awaiting them.
 */
const logos = await loadReportLogos();

/** What documents about teams and players show. */
const { match, homePlayers, awayPlayers, ...played } = asked.has('crowded') ? buildCrowdedMatch(sport) : demo;
/**
 * Keyed by side, so that a builder given 'home' or 'away' can pick its squad directly.
 */
const players = { home: homePlayers, away: awayPlayers };
const allPlayers = [...homePlayers, ...awayPlayers];
/** A crowded match has no boards. */
const eventsOf = (name: string, id: string) =>
  asked.has('crowded') ? played.events : eventsInPanelScope(played.events, name, id);
/**
 * For a crowded match this list and the next are the same full list of events; for the demo each
 * holds what its board's scope lets through.
 */
const individual = eventsOf('Individual', 'panel-individual-2');
const scouted = eventsOf('Scouting', 'panel-scouting');
const ofTeam = (team: TeamSide) => individual.filter(({ teamId }) => teamId === team);

/**
 * Reads the demo itself, so "crowded" does not change these documents. A name without a board
 * still gives a report, with no buttons and an undefined board id.
 */
const panelReport = (kind: string, name: string) => (lang: Language) => {
  const panel = demo.panels.find((one) => one.name === name);
  const events = eventsInPanelScope(demo.events, name, panel?.id);
  return panelReportHtml(
    { kind, panelLabel: name, match: demo.match, events, buttons: panel?.buttons ?? [], lang },
    logos,
  );
};

/**
 * The side selects three things together: the team's name through the key `homeTeam` or
 * `awayTeam`, its players and its events. The events of both sides go along as well.
 */
const matchReport = (teamKey: TeamSide) => (lang: Language) =>
  matchReportHtml(
    {
      lang,
      match,
      teamKey,
      teamLabel: match[`${teamKey}Team`].name,
      teamPlayers: players[teamKey],
      teamEvents: ofTeam(teamKey),
      indEvents: individual,
      countedEvents: individual,
      buttons: defaultIndividualReportButtons(sport),
    },
    logos,
  );

/**
 * Takes the same selection by side as the match report, but needs no buttons.
 */
const squadReport = (teamKey: TeamSide) => (lang: Language) =>
  squadReportHtml(
    {
      lang,
      match,
      teamKey,
      teamLabel: match[`${teamKey}Team`].name,
      players: players[teamKey],
      teamEvents: ofTeam(teamKey),
      allEvents: individual,
      countedEvents: individual,
    },
    logos,
  );

/**
 * Gives the first player of the side with exactly this position. The assertion only quiets the
 * type checker: callers must name a position that the squad has, since they read the player's id
 * straight away.
 */
const playerAt = (position: string, team: TeamSide = 'home') =>
  players[team].find((player) => player.position === position)!;

/**
 * The default `{}` allows a call with the position alone. The cast on 'home' keeps the type of
 * `team` from widening to string, which could not index the squads.
 */
const playerReport =
  (position: string, { scouting = false, team = 'home' as TeamSide } = {}) =>
  (lang: Language) => {
    const player = playerAt(position, team);
    // Only the player's own events, and the rating made from them, follow `scouting`. The events
    // of the team and of the match stay those of the Individual board.
    const own = (scouting ? scouted : individual).filter(({ playerId }) => playerId === player.id);
    return playerReportHtml(
      {
        player,
        match,
        lang,
        allPlayers,
        events: own,
        rating: ratePlayer(own, player, { sport, isScouting: scouting, minutes: 90 }),
        photoUrl: storedPlayerPhoto(player.id),
        buttons: defaultIndividualReportButtons(sport),
        allEvents: individual,
        countedEvents: individual,
        teamEvents: ofTeam(team),
      },
      logos,
    );
  };

/**
 * Rates the player from the Scouting events alone, and takes the buttons from the demo's Scouting
 * board even when the match is a crowded one.
 */
const scoutingReport = (position: string) => (lang: Language) => {
  const player = playerAt(position);
  const events = scouted.filter(({ playerId }) => playerId === player.id);
  const { buttons } = demo.panels.find(({ name }) => name === 'Scouting')!;
  const rating = ratePlayer(events, player, { sport, isScouting: true, minutes: 90 });
  return scoutingReportHtml({ player, events, rating, match, lang, buttons, allPlayers }, logos);
};

const analysis = (lang: Language) => {
  // `as const` keeps 'Scouting' a literal type instead of a plain string.
  const question = { events: scouted, players: allPlayers, match, lang, source: 'Scouting' } as const;
  // Facts come first, as the narrative is written from them; the document then receives both in
  // one result, with the same mode that the narrative was given.
  const facts = buildAnalysisFacts({ ...question, scope: 'player', playerId: playerAt('CAM').id });
  const briefMode = 'analyst-school';
  const narrative = localRulesNarrative(facts, briefMode);
  const result = { facts, narrative, briefMode, generatedAt: '', networkRequired: false } as const;
  return buildAiAnalysisHtml({ result, exportLang: lang });
};

/**
 * A sample of its own, which neither "crowded" nor "sport" changes.
 */
const live = buildLiveHandballMatch();

/**
 * Shared by the three individual2 documents, which add the language and, for a single player, that
 * player. Events are copied before they get the board's id, so the lists above keep theirs.
 */
const individual2 = {
  match,
  homePlayers,
  awayPlayers,
  allPlayers,
  // Those of a crowded match are of no board.
  events: individual.map((event) => ({ ...event, panelId: 'panel-individual-2' })),
  panelName: 'Individual',
  panelId: 'panel-individual-2',
};

/**
 * "?doc=phases&lang=ar" shows one document, as it is printed; without them there is a list. "&crowded" shows those about
 * teams and players for a match that is hard on them, and "&sport=handball" for one of handball.
 */
const DOCUMENTS: Record<string, (lang: Language) => string | Promise<string>> = {
  phases: panelReport('phases', 'Game Phases'),
  scouting: panelReport('custom', 'Scouting'),
  individual: panelReport('advanced', 'Individual'),
  teams: panelReport('standard', 'Teams Stats'),
  match: matchReport('home'),
  'match-away': matchReport('away'),
  squad: squadReport('home'),
  'squad-away': squadReport('away'),
  player: playerReport('CAM'),
  'player-away': playerReport('LW', { team: 'away' }),
  'player-scouting': playerReport('CAM', { scouting: true }),
  goalkeeper: playerReport('GK'),
  // Only a crowded match has a player without a position; he has no number either.
  ...(asked.has('crowded') && { 'player-unknown': playerReport('') }),
  'scouting-player': scoutingReport('CAM'),
  'scouting-goalkeeper': scoutingReport('GK'),
  analysis,
  'handball-live': (lang) =>
    handballLiveReportHtml({ match: live.match, report: buildHandballLiveReport(live), lang, scope: 'full' }),
  'individual2-match': (lang) => buildIndividual2MatchHtml({ ...individual2, lang }, logos),
  'individual2-players': (lang) => buildIndividual2PlayersHtml({ ...individual2, lang }, logos),
  'individual2-player': (lang) =>
    buildIndividual2PlayerHtml({ ...individual2, lang, player: playerAt('ST') }, logos),
};

/** Those that are PDF files from the start. */
const panelPdf =
  (name: string, includePlayers = false) =>
  async (lang: Language) => {
    // The name must be that of a demo board, because its id and buttons are read without a check.
    const panel = demo.panels.find((one) => one.name === name)!;
    const pdf = await buildScoutingPanelPdf({
      match,
      events: eventsOf(name, panel.id),
      players: allPlayers,
      lang,
      panelLabel: translateLabel(name, lang),
      panelButtons: dashboardPanelButtons(panel),
      includePlayers,
      videoLabel: asked.has('crowded') ? 'Video 2' : undefined,
    });
    // The finished PDF stays in the browser's memory and is reached by a blob address, which the
    // end of the module opens.
    return pdf.output('bloburl').toString();
  };
const PDFS: Record<string, (lang: Language) => Promise<string>> = {
  'pdf-phases': panelPdf('Game Phases'),
  'pdf-scouting': panelPdf('Scouting', true),
};

/**
 * A missing name is treated like an unknown one and leads to the list.
 */
const doc = asked.get('doc') ?? '';
const lang = asked.get('lang') === 'ar' ? 'ar' : 'en';
/**
 * The Record type promises a function for every string, yet an unknown name gives undefined, hence
 * the test below.
 */
const shown = DOCUMENTS[doc];
if (PDFS[doc]) {
  // Replacing leaves no entry for this page in the history, so going back does not build the PDF
  // again.
  window.location.replace(await PDFS[doc](lang));
} else if (shown) {
  // Some builders return a string and others a promise; await takes both.
  const html = await shown(lang);
  // It would print by itself.
  document.open();
  // Without the g flag only the first plain script element is removed; the s flag lets the match
  // run over line breaks.
  document.write(html.replace(/<script>.*?<\/script>/s, ''));
  document.close();
} else {
  // The links carry only the document and the language; "crowded" and "sport" have to be added to
  // the address.
  const links = Object.keys({ ...DOCUMENTS, ...PDFS }).map(
    (name) =>
      `<li>${name}: <a href="gallery/documents.html?doc=${name}">English</a> <a href="gallery/documents.html?doc=${name}&lang=ar">عربي</a></li>`,
  );
  document.body.innerHTML = `<ul>${links.join('')}</ul>`;
}
