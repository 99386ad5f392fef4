/*
 * Two reports, one of a match and one of a squad, are built inside a gallery page from a crowded
 * sample match and come back to the test as HTML. Each is then loaded into that same page and
 * printed, and the pages of the PDF are counted against the sections of the HTML.
 */
import { expect, test } from 'vitest';
import { openGallery } from './gallery';

/** As text: in this file an import would become one of the test runner. */
const WRITE_DOCUMENTS = `(async () => {
  const modules = await Promise.all([
    import('/model/samples/crowdedMatch.ts'),
    import('/boards/reportButtons.ts'),
    import('/reports/match/matchReport.ts'),
    import('/reports/player/squadReport.ts'),
  ]);
  const { buildCrowdedMatch, defaultIndividualReportButtons, matchReportHtml, squadReportHtml } = Object.assign({}, ...modules);
  const { match, homePlayers, events } = buildCrowdedMatch();
  const names = ['Cristiano Fernando dos Santos Aveiro', 'عبد الرحمن بن محمد بن عبد العزيز الشمراني'];
  const players = homePlayers.map((player, index) => ({ ...player, name: names[index % 2] }));
  const teamEvents = events.filter(({ teamId }) => teamId === 'home');
  const counted = { match, allEvents: events, countedEvents: events };
  const team = { ...counted, lang: 'ar', teamKey: 'home', teamLabel: match.homeTeam.name, teamEvents };
  const logos = { cover: null, header: null };
  const buttons = defaultIndividualReportButtons('football');
  return [
    await matchReportHtml({ ...team, teamPlayers: players, indEvents: events, buttons }, logos),
    await squadReportHtml({ ...team, players }, logos),
  ];
})()`;

test('with 23 long names each sheet still is one page', async () => {
  const page = await openGallery('reports.html');
  const documents = await page.evaluate<string[]>(WRITE_DOCUMENTS);
  const pages: number[] = [];
  for (const html of documents) {
    await page.setContent(html);
    const pdf = await page.pdf({ preferCSSPageSize: true, printBackground: true });
    // Latin-1 gives one character for each byte, so the binary PDF can be searched as text. The
    // word boundary keeps /Type /Pages, the page tree, out of the count.
    pages.push(pdf.toString('latin1').match(/\/Type \/Page\b/g)!.length);
  }
  // A section that runs over onto a second sheet makes the first number the higher one.
  expect(pages).toEqual(documents.map((html) => html.match(/<section /g)!.length));
});
