import { buildAllReportsDemo } from '../app/demo/allReportsDemo';
import type { Language } from '../core/data/records';
import { eventsInPanelScope } from '../model/panelScope';
import { panelReportHtml } from '../reports/panelReport';
import { loadReportLogos } from '../reports/reportLogos';

const { match, events, panels } = buildAllReportsDemo();
const logos = await loadReportLogos();

const panelReport = (kind: string, name: string) => (lang: Language) => {
  const panel = panels.find((one) => one.name === name);
  const own = eventsInPanelScope(events, name, panel?.id);
  return panelReportHtml(
    { kind, panelLabel: name, match, events: own, buttons: panel?.buttons ?? [], lang },
    logos,
  );
};

/** "?doc=phases&lang=ar" shows one document, as it is printed; without them there is a list. */
const DOCUMENTS: Record<string, (lang: Language) => string | Promise<string>> = {
  phases: panelReport('phases', 'Game Phases'),
  scouting: panelReport('custom', 'Scouting'),
  individual: panelReport('advanced', 'Individual'),
  teams: panelReport('standard', 'Teams Stats'),
};

const asked = new URLSearchParams(window.location.search);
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
