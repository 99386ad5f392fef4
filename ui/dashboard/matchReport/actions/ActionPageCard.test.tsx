// @vitest-environment happy-dom
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { REPORT_BUTTON_GROUPS } from '../../../boards/reportButtons';
import { LanguageProvider } from '../../../core/texts/lang';
import { readMatch } from '../../../model/samples/matchText';
import { DEFAULT_MATCH } from '../../../model/sport';
import { splitByHalf } from '../../../model/stats/halves';
import { StaticMatchProvider } from '../../../session/StaticMatchProvider';
import { reportedTeam } from '../reportedTeam';
import { ActionPageCard } from './ActionPageCard';

test('where the shown video holds one half only, no place is kept for the other', () => {
  const { events, homePlayers } = readMatch(`
    0 home match-start 1st_Half, 5 home pass 7 @20,30, 9 home shot 9 @80,50
    50 home match-start 2nd_Half, 60 home shot 9 @85,40`);
  // Renders the card as if the team had recorded just these events. The halves are still split
  // against the full match, because the match-start events that separate them are filtered out of
  // what is passed in.
  const namesOfMaps = (shown: typeof events) => {
    const team = reportedTeam('home', DEFAULT_MATCH, homePlayers, shown);
    const page = {
      button: {
        ...{ id: 'b', label: 'Pass', eventType: 'pass' },
        ...{ locationMode: 'single' as const, groupId: REPORT_BUTTON_GROUPS.attack },
      },
      matched: shown.filter(({ type }) => type === 'pass'),
    };
    const { container } = render(
      <LanguageProvider>
        <StaticMatchProvider match={DEFAULT_MATCH} events={events} players={homePlayers}>
          <ActionPageCard page={page} filter="all" team={team} halves={splitByHalf(shown, events)} />
        </StaticMatchProvider>
      </LanguageProvider>,
    );
    // Captions come back in document order, so the joined string checks the order of the pictures
    // as well as their presence. Reading from this render's own container keeps an earlier render
    // out of the result.
    return [...container.querySelectorAll('figcaption')].map(({ textContent }) => textContent);
  };
  const actions = events.filter(({ type }) => type !== 'match-start');
  // Nobody passed in the second half, but it was played.
  expect(namesOfMaps(actions).join()).toMatch(/1st Half.*2nd Half.*All.*1H.*2H/);
  // The first two actions are the pass and the shot of the first half. The remaining pictures are
  // the first-half spots and one overall heat map with a count of 1, without separate maps by
  // half.
  expect(namesOfMaps(actions.slice(0, 2)).join()).toMatch(/^1st Half[^,]*,All1,((?!2nd|1H).)*$/);
});
