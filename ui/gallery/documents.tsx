import { buildAllReportsDemo } from '../app/demo/allReportsDemo';
import { defaultIndividualReportButtons } from '../boards/reportButtons';
import type { Language, TeamSide } from '../core/data/records';
import { eventsInPanelScope } from '../model/panelScope';
import { matchReportHtml } from '../reports/match/matchReport';
import { panelReportHtml } from '../reports/panelReport';
import { loadReportLogos } from '../reports/reportLogos';
import { largeSquadDemo } from './largeSquad';

const asked = new URLSearchParams(window.location.search);

const demo = asked.get('squad') === '23' ? largeSquadDemo() : buildAllReportsDemo();
const { match, events, panels } = demo;
const logos = await loadReportLogos();

const panelReport = (kind: string, name: string) => (lang: Language) => {
  const panel = panels.find((one) => one.name === name);
  const own = eventsInPanelScope(events, name, panel?.id);
  return panelReportHtml(
    { kind, panelLabel: name, match, events: own, buttons: panel?.buttons ?? [], lang },
    logos,
  );
};

const matchReport = (teamKey: TeamSide) => (lang: Language) => {
  const own = eventsInPanelScope(events, 'Individual', 'panel-individual-2');
  return matchReportHtml(
    {
      ...{ lang, match, teamKey },
      teamLabel: match[`${teamKey}Team`].name,
      teamPlayers: demo[`${teamKey}Players`],
      teamEvents: own.filter(({ teamId }) => teamId === teamKey),
      indEvents: own,
      buttons: defaultIndividualReportButtons(),
    },
    logos,
  );
};

/**
 * "?doc=phases&lang=ar" shows one document, as it is printed; without them there is a list. "&squad=23" gives the team a
 * large squad with long names in both directions.
 */
const DOCUMENTS: Record<string, (lang: Language) => string | Promise<string>> = {
  phases: panelReport('phases', 'Game Phases'),
  scouting: panelReport('custom', 'Scouting'),
  individual: panelReport('advanced', 'Individual'),
  teams: panelReport('standard', 'Teams Stats'),
  match: matchReport('home'),
  'match-away': matchReport('away'),
};

const shown = DOCUMENTS[asked.get('doc') ?? ''];
if (shown) {
  const html = await shown(asked.get('lang') === 'ar' ? 'ar' : 'en');
  // It would print by itself.
  document.open();
  document.write(html.replace(/<script>.*?<\/script>/s, ''));
  document.close();
} else {
  const links = Object.keys(DOCUMENTS).map(
    (doc) =>
      `<li>${doc}: <a href="gallery/documents.html?doc=${doc}">English</a> <a href="gallery/documents.html?doc=${doc}&lang=ar">عربي</a></li>`,
  );
  document.body.innerHTML = `<ul>${links.join('')}</ul>`;
}
