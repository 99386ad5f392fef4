/*
 * Builds the values the live session dialog starts with and declares the props its steps share. A
 * step sends a Partial<Plan> through change, so it names just the fields it alters.
 */
import { pickNow } from '../../core/texts/lang';
import { readHomeSport } from '../../model/homeSport';
import { LIVE_TAG_DEFAULTS } from '../../session/live/liveTagBoot';
import type { LiveSessionPlan } from './createLiveSession';

/** What the dialog asks for. */
export type Plan = Omit<LiveSessionPlan, 'userId' | 'projectId' | 'deviceId'>;

export interface StepProps {
  plan: Plan;
  change: (change: Partial<Plan>) => void;
}

export const firstPlan = (): Plan => {
  // The three texts are taken out by name; whatever else LIVE_TAG_DEFAULTS holds passes through
  // options unchanged.
  const { homeTeam, awayTeam, competition, ...options } = LIVE_TAG_DEFAULTS;
  const name = pickNow('Live Tag', 'تاج مباشر');
  const date = new Date().toLocaleDateString(pickNow('', 'ar') || undefined);
  return {
    ...options,
    projectName: `${name} — ${date}`,
    homeTeam,
    awayTeam,
    competition,
    sport: readHomeSport(),
  };
};
