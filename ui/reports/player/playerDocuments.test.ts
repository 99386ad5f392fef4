// @vitest-environment happy-dom
import { afterEach, expect, test } from 'vitest';
import type { MatchEvent } from '../../core/data/records';
import { scoreText } from '../../model/format';
import { ratePlayer } from '../../model/ratings/playerRating';
import { buildCrowdedMatch } from '../../model/samples/crowdedMatch';
import { exportPlayersActionsReportPdf } from '../exportReport';
import { buildIndividual2PlayerHtml } from '../individual2/playerDocument';
import { scoutingReportHtml } from '../scouting/scoutingReport';
import { type PlayerReport, playerReportHtml } from './playerReport';
import { squadReportHtml } from './squadReport';

const { match, homePlayers, awayPlayers, events } = buildCrowdedMatch();
const logos = { cover: null, header: null };
const teamEvents = events.filter(({ teamId }) => teamId === 'home');
const [keeper, , , , , , , playmaker, winger] = homePlayers;

const documentOf = (html: string) => new DOMParser().parseFromString(html, 'text/html');
const textsOf = (root: ParentNode, selector: string) =>
  [...root.querySelectorAll(selector)].map(({ textContent }) => textContent!.replace(/\s+/g, ' ').trim());

const squad = (change: Partial<Parameters<typeof squadReportHtml>[0]> = {}) => ({
  teamKey: 'home' as const,
  teamLabel: 'Home',
  players: homePlayers,
  teamEvents,
  match,
  lang: 'en' as const,
  allEvents: events,
  countedEvents: events,
  ...change,
});

const playerReport = async (change: Partial<PlayerReport> = {}) => {
  const player = change.player ?? playmaker!;
  const own = events.filter(({ playerId }) => playerId === player.id);
  const html = await playerReportHtml(
    {
      player,
      match,
      lang: 'en',
      allPlayers: [...homePlayers, ...awayPlayers],
      teamEvents,
      events: own,
      rating: ratePlayer(own, player, { sport: 'football', isScouting: false, minutes: 90 }),
      buttons: [
        { label: 'Pass', eventType: 'pass' },
        { label: 'Never done', eventType: 'offside' },
      ],
      allEvents: events,
      countedEvents: events,
      ...change,
    },
    logos,
  );
  expect(html).not.toMatch(/undefined|NaN|\[object/);
  return documentOf(html);
};

afterEach(() => localStorage.clear());

test('the cover tells the result, and names the video that a report counts', async () => {
  const covers = [
    documentOf(await squadReportHtml(squad({ videoLabel: 'Video 2' }), logos)),
    await playerReport({ videoLabel: 'Video 2', lang: 'ar' }),
    await playerReport(),
  ].map((page) => page.querySelector('.cover')!.textContent!);
  for (const cover of covers) expect(cover).toContain(`${match.homeScore}–${match.awayScore}`);
  expect(covers[0]).toContain('Video: Video 2');
  expect(covers[1]).toContain('الفيديو: فيديو 2');
  expect(covers[2]).not.toContain('Video:');
});

test('the squad report has a page for each player with events, all rows and pass targets on it', async () => {
  const page = documentOf(await squadReportHtml(squad(), logos));
  const pages = [...page.querySelectorAll('.squad-player')];
  expect(textsOf(page, '.squad-player .player')).toHaveLength(23);
  expect(textsOf(page, '.cover p').at(-1)).toBe('Home · 23 players');
  // What a user wrote is text, also with "<" in it; who has no number or position still has his page.
  expect(textsOf(pages[8]!, '.player')).toEqual([`7.${winger!.name}`]);
  expect(textsOf(pages[22]!, '.player, .player-sub, .portrait')).toEqual(['·', 'عمر الشريف', 'Home']);

  const [passes, targets, actions] = [...pages[7]!.querySelectorAll('.stats-box')];
  expect(passes!.querySelectorAll('tbody tr')).toHaveLength(22);
  expect(textsOf(passes!, '.hi td')[0]).toBe('PASSES / ACCURATE');
  expect(textsOf(actions!, '.hi td:first-child')).toEqual(['Actions / successful', 'CHALLENGE / WON']);
  const received = teamEvents.filter(({ playerId, receiverId }) => playerId === playmaker!.id && receiverId);
  expect(targets!.querySelectorAll('tbody tr').length).toBeLessThanOrEqual(
    new Set(received.map(({ receiverId }) => receiverId)).size,
  );
  expect(targets!.querySelectorAll('tbody tr').length).toBeGreaterThan(3);
});

test('a page says how many of its events have a place, and what is missing', async () => {
  const pass = (id: string, change: Partial<MatchEvent>): MatchEvent => ({
    id,
    type: 'pass',
    teamId: 'home',
    playerId: keeper!.id,
    timestamp: 60,
    x: 10,
    y: 10,
    ...change,
  });
  const few = [pass('1', {}), pass('2', {}), pass('3', {}), pass('4', { x: undefined })];
  const page = documentOf(await squadReportHtml(squad({ teamEvents: few }), logos));
  expect(textsOf(page, '.map .cap i')).toEqual(['3/4', '0', '0', '0', '0', '3']);
  expect(textsOf(page, '.targets-table .none')).toEqual(['No passes logged']);

  const nobody = squad({ teamEvents: [] });
  expect(exportPlayersActionsReportPdf(nobody)).toBe(false);
});

test.each([
  ['data:image/png;base64,AA', true],
  ['data:text/html;base64,AA', false],
  ['file:///etc/passwd', false],
  ['/brand/logo.png', false],
  ['{', false],
])('the stored photo %s is shown: %s', async (photoUrl, isShown) => {
  const stored = photoUrl === '{' ? photoUrl : JSON.stringify({ photoUrl });
  localStorage.setItem(`playerReport:${keeper!.id}`, stored);
  const page = documentOf(await squadReportHtml(squad({ players: [keeper!] }), logos));
  expect(page.querySelector('.portrait img')?.getAttribute('src')).toBe(isShown ? photoUrl : undefined);
  expect(textsOf(page, '.portrait')).toEqual(['1']);
});

test('a full report shows the rating that it is given, and none for who was not tagged', async () => {
  const own = events.filter(({ playerId }) => playerId === playmaker!.id);
  const shown = async (sport: 'football' | 'handball', played: MatchEvent[], minutes: number | null) => {
    const rating = ratePlayer(played, playmaker!, { sport, isScouting: false, minutes });
    const page = await playerReport({ events: played, rating, match: { ...match, sport } });
    const [overall, played90, , , tier, ...pillars] = textsOf(page, '.kpi .n').slice(0, 8);
    expect([overall, textsOf(page, '.verdict')[0]]).toEqual([
      scoreText(rating.overall),
      rating.fair.verdict.role,
    ]);
    return [overall, played90, tier, ...pillars];
  };
  expect((await shown('football', own, 20))[1]).toBe('20');
  await shown('handball', own, 20);
  expect(await shown('football', [], null)).toEqual(Array(6).fill('—'));
});

test('each variant of the full report has its own pages', async () => {
  const chips = async (change: Partial<PlayerReport>) => textsOf(await playerReport(change), '.chip, .title');
  expect(await chips({})).toEqual(['Pro summary', 'PLAYER ACTIONS DATA', 'Player data', 'Action map']);
  expect(await chips({ player: keeper })).toEqual([
    ...['Pro summary', 'PLAYER ACTIONS DATA', 'GOALKEEPER REPORT', 'Player data', 'Action map'],
  ]);
  const scouted = { sport: 'football', isScouting: true, minutes: 90 };
  expect(await chips({ rating: ratePlayer(events, playmaker!, scouted), lang: 'ar' })).toEqual([
    ...['تقييم رباعي · سكوتينج', 'بيانات اللاعب', 'خريطة الفعل'],
  ]);
});

test('the photo of a player is in each document about him alone', async () => {
  const photoUrl = 'data:image/png;base64,AA';
  const player = playmaker!;
  localStorage.setItem(`playerReport:${player.id}`, JSON.stringify({ photoUrl }));
  const own = events.filter(({ playerId }) => playerId === player.id);
  const rating = ratePlayer(own, player, { sport: 'football', isScouting: true, minutes: 90 });
  const about = { match, lang: 'en', player, allPlayers: homePlayers } as const;
  const documents = [
    await playerReport({ rating, photoUrl }),
    documentOf(await scoutingReportHtml({ ...about, events: own, rating }, logos)),
    documentOf(await buildIndividual2PlayerHtml({ ...about, events: own, panelName: 'Individual' }, logos)),
  ];
  for (const page of documents) expect(page.querySelector('.photo')?.getAttribute('src')).toBe(photoUrl);
});

test('a shirt number that came with foreign data is text, never part of the document', async () => {
  const evil = '"><img src=x onerror=alert(1)>' as unknown as number;
  const player = { ...playmaker!, number: evil };
  const page = await playerReport({ player });
  expect(textsOf(page, '.portrait')).toEqual([String(evil)]);
  expect(page.querySelectorAll('img')).toHaveLength(0);
});
