// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { applyFeatureSwitches } from '../../core/platform/featureVisibility';
import { LanguageProvider } from '../../core/texts/lang';
import { rememberMatchSport } from '../../model/matchSport';
import HelpPage from './HelpPage';

// The first two rows expect the same text by different routes; the third switches handball off
// while it is still the stored choice.
test.each([
  ['of the open match', 'm1', true, /Handball Phases/],
  ['chosen on the home screen', null, true, /Handball Phases/],
  ['that is left when the chosen one is switched off', null, false, /Game Phases/],
])('the help speaks of the sport %s', (_, openMatch, handball, board) => {
  rememberMatchSport('m1', 'handball');
  // With a match open the stored sport is football, so the handball text can only come from the
  // match.
  localStorage.setItem('zv_home_sport', openMatch ? 'football' : 'handball');
  applyFeatureSwitches({ sports: { football: true, handball } });
  const { container, unmount } = render(
    <LanguageProvider>
      <HelpPage openMatch={openMatch} onBack={() => {}} />
    </LanguageProvider>,
  );
  expect(screen.getByText('Tagging', { selector: 'nav *' })).toBeTruthy();
  // Compares the first board name in the text, not just its presence somewhere.
  expect(container.textContent?.match(/(Game|Handball) Phases/)?.[0]).toMatch(board);
  // Clears the document so that the next row doesn't find this row's page.
  unmount();
});
