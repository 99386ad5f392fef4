// @vitest-environment happy-dom

import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import type { MatchEvent } from '../core/data/records';
import { LanguageProvider } from '../core/texts/lang';
import { PlayEventContext } from '../figures/playEvent';
import { readMatch } from '../model/samples/matchText';
import { DEFAULT_MATCH } from '../model/sport';
import { StaticMatchProvider } from '../session/StaticMatchProvider';
import { BallPossessionCard } from './momentum/BallPossessionCard';
import { MatchMomentumChart } from './momentum/MatchMomentumChart';
import { GamePhasesStats } from './phases/GamePhasesStats';
import { PossessionWindowsCard } from './press/PossessionWindowsCard';
import { PpdaCard } from './press/PpdaCard';

const { homeTeam, awayTeam } = DEFAULT_MATCH;
/**
 * Fixed team names, so that a test can look for a sentence that names a team.
 */
const MATCH = {
  ...DEFAULT_MATCH,
  homeTeam: { ...homeTeam, name: 'Reds' },
  awayTeam: { ...awayTeam, name: 'Blues' },
};

// Testing Library's cleanup takes the rendered cards out of the page, and clearing the storage
// drops the language that one test sets. Otherwise later tests would find old cards or Arabic
// words.
afterEach(() => {
  cleanup();
  localStorage.clear();
});

/**
 * Renders a card as the dashboard would, inside the language, match and play contexts. Leaving out
 * onPlay stands for a match that is only looked at.
 */
function show(events: MatchEvent[], card: ReactNode, onPlay?: (event: MatchEvent) => void) {
  const { container } = render(
    <LanguageProvider>
      <StaticMatchProvider match={MATCH} events={events} players={[]}>
        <PlayEventContext value={onPlay}>{card}</PlayEventContext>
      </StaticMatchProvider>
    </LanguageProvider>,
  );
  return container;
}

/** The line of a comparison, as it is read. */
const line = (label: string) => screen.getByText(label, { selector: 'span' }).parentElement!.textContent;

/**
 * Entries are separated by commas and give a second or a range of seconds, then the team and what
 * was tagged. The home phases overlap on purpose, at 97-100 and again at 127-130.
 */
const PHASES = `
  60-100 home phase-build-up, 97-130 home phase-high-press, 127-140 home phase-att-trans Third=Mid_3rd
  60-100 away phase-low-block, 100-110 away phase-final-third, 400-410 away phase-def-trans
  99 away pass, 105 away pass, 110 away pass, 115 home tackle 4, 129 home ball-recovery 4, 61 home pass 4`;

test('the cards of a phases board agree with a count by hand', () => {
  const { events } = readMatch(PHASES);
  // Keeps the six phases and drops the six single actions. The first two cards still get all
  // twelve, since passes and tackles are what PPDA counts.
  const phases = events.filter(({ panelKind }) => panelKind === 'phases');
  const text = show(
    events,
    <>
      <PossessionWindowsCard events={events} />
      <PpdaCard events={events} kind="phases" panelLabel="Game Phases" buttons={[]} />
      <GamePhasesStats
        panelLabel="Game Phases"
        panelButtons={[]}
        scopedEvents={phases}
        proReport={{ isExporting: false, exportProReport: vi.fn() }}
      />
    </>,
  ).textContent;
  // The home team's press lasts 30 s against 40 s of the away team's low block.
  expect(text).toContain('Faster regain: Reds');
  // Build-up and transition of the home team were recorded with 40 s and 13 s, which makes 53. The
  // card says 50 because a second within an overlap counts for one phase only.
  expect(line('In ball')).toBe('50s2×In ball10s1×');
  expect(line('Regain')).toBe('30s1×Regain40s1×');
  // The recovery that ended the press counts, though the next phase was recorded from before it.
  expect(line('DA')).toBe('2DA0');
  // Three away passes, at 99, 105 and 110, fall into the home press, and one home pass, at 61,
  // into the away block.
  expect(line('OP')).toBe('3OP1');
  // Three passes divided by the two defensive actions, the tackle at 115 and the recovery at 129.
  expect(text).toContain('1.50');
  // The home transition carries a Third, the away one at 400 does not.
  expect(text).toContain('1 of 2 transitions missing a Third label');
  expect(text).toContain('6 events');
  expect(text).toContain("5'");
});

test('cards without anything to tell say what to tag, in the language of the reader', () => {
  // Has to be stored before the render, where the language provider picks it up.
  localStorage.setItem('zv_lang', 'ar');
  const text = show(
    [],
    <>
      <PossessionWindowsCard events={[]} source="individual" />
      <PpdaCard events={[]} kind="individual-scouting" panelLabel="سكوتينج" buttons={[]} />
      <MatchMomentumChart events={[]} panelLabel="" />
      <BallPossessionCard scopedEvents={[]} panelLabel="سكوتينج" />
    </>,
  ).textContent;
  // One phrase for each of the four cards, in the order in which they are drawn.
  for (const words of ['لا نوافذ بعد', 'لا بيانات PPDA بعد', 'لا يوجد زخم بعد', 'لا أحداث مسجّلة بعد'])
    expect(text).toContain(words);
  // Empty lists invite divisions by zero and missing values, which would show up as these words.
  expect(text).not.toMatch(/NaN|undefined|null/);
});

// The home team has three events, the away team none, so any comparison would rest on missing tags
// instead of on play.
test('nobody is called the stronger side while only one team was tagged', () => {
  const { events } = readMatch('10 home pass 7, 20 home tackle 4, 30 home ball-recovery 4');
  const card = <PpdaCard events={events} kind="individual-quick" panelLabel="Individual" buttons={[]} />;
  const text = show(events, card).textContent;
  expect(text).not.toContain('Stronger press');
  expect(text).toContain('No recovery coords');
  expect(screen.getAllByText('Not enough data')).toHaveLength(2);
  // The home side shows a dash rather than 0, as nobody tagged the passes of its opponent. The 1
  // on the away side is the home pass at 10.
  expect(line('OP')).toBe('—OP1');
});

// A phase without the ball counts as possession of the other team. In the first case home has 30 s
// of its own plus 10 s from the away block, so 40 of 50 s. In the third the home block gives away
// 60 of 90 s, and the goal phase within it adds nothing. In the fourth 10-40 and 20-50 join to 40
// s instead of 60. The last has time for one team only and shows dashes, not 100%.
test.each([
  ['10-40 home phase-build-up, 40-50 away phase-build-up, 50-60 away phase-low-block', '80%', '20%'],
  // The other had the ball while the tagged team was without.
  ['10-40 home phase-build-up, 40-60 home phase-high-press', '60%', '40%'],
  ['10-40 home phase-build-up, 40-100 home phase-low-block, 92-100 away phase-goal', '33.3%', '66.7%'],
  // What both teams' tags tell counts once.
  ['10-40 home phase-build-up, 20-50 away phase-low-block, 50-60 away phase-build-up', '80%', '20%'],
  ['10-40 home phase-build-up', '—', '—'],
])('the teams share the ball: %s', (text, ...shares) => {
  const { events } = readMatch(text);
  const card = show(events, <PossessionWindowsCard events={events} />);
  // The two shares are the first left-to-right values in the card; those after them are cut off.
  expect([...card.querySelectorAll('bdi[dir=ltr]')].slice(0, 2).map((value) => value.textContent)).toEqual(
    shares,
  );
});

test('a team that nobody tagged has no times, not the best ones', () => {
  const { events } = readMatch('10-40 home phase-build-up, 40-60 home phase-high-press');
  show(events, <PossessionWindowsCard events={events} />);
  // The dash matters here: 0 s out of possession would look like the best possible time.
  expect([line('Out'), line('High press')]).toEqual(['20s1×Out—', '20s1 windowHigh press—']);
});

test('a minute of the momentum chart has its clips; where a match is only looked at it does not offer them', () => {
  // In minutes, 30 s falls into 0, while 610 s and 620 s both fall into 10.
  const { events } = readMatch('30 home pass 7, 610 home shot 9 Goal, 620 away pass 4');
  const chart = <MatchMomentumChart events={events} panelLabel="Scouting" />;
  show(events, chart, vi.fn());
  const minute = screen.getByRole('button', { name: "Clips of minute 0'" });
  // The chart is also worked by keyboard: one step to the right leads from minute 0 to minute 10.
  fireEvent.keyDown(minute, { key: 'ArrowRight' });
  fireEvent.click(screen.getByRole('button', { name: "Clips of minute 10'" }));
  // The dialog names the minute and then the number of its events, here one of each team.
  expect(screen.getByRole('dialog').textContent).toBe("10'2");

  // Needed within the test, since the buttons of the first chart would otherwise still be in the
  // page and the query below would find them.
  cleanup();
  show(events, chart);
  expect(screen.queryByRole('button')).toBeNull();
});
