import { useState } from 'react';
import type { Sport } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { readHomeSport, saveHomeSport } from '../../model/homeSport';

/** The sport that the home screen works with, and whether the user has a choice. */
export function useHomeSport() {
  const { sportVisible } = useFeatureVisibility();
  const [chosen, setChosen] = useState(() => readHomeSport());
  const other = chosen === 'football' ? 'handball' : 'football';
  return {
    // A sport that is switched off gives way for as long as it is; the user's choice is kept.
    sport: !sportVisible(chosen) && sportVisible(other) ? other : chosen,
    hasChoice: sportVisible('football') && sportVisible('handball'),
    chooseSport(sport: Sport) {
      saveHomeSport(sport);
      setChosen(sport);
    },
  };
}
