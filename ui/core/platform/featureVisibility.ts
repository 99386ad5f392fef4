/*
 * Keeps the page's current feature switches and answers what a given user may see under them. New
 * switches are normalized, stored in module state and then announced, which makes subscribed
 * components read them again. The visibility rules themselves are a plain function of switches and
 * role, so they also work outside React.
 */
import { useContext, useMemo, useSyncExternalStore } from 'react';
import type { Sport } from '../data/records';
import { announce, onAnnounced } from '../page/windowEvents';
import { AccountStatusContext } from './accountStatus';
import {
  createDefaultFeatureSwitches,
  FEATURE_TO_MODULE,
  type FeatureModuleId,
  type FeatureSwitches,
  normalizeFeatureSwitches,
} from './featureSwitches';

/**
 * Replaced as a whole and not changed in place: useSyncExternalStore compares references, so an
 * edit inside the object would cause no redraw.
 */
let current = createDefaultFeatureSwitches();
let version = 0;

export const getFeatureSwitches = () => current;

export function applyFeatureSwitches(value: unknown) {
  current = normalizeFeatureSwitches(value);
  version += 1;
  // Comes after both assignments, because listeners read `current` and `version` as soon as they
  // hear of the change.
  announce('zv-features-updated');
}

/**
 * Defined once at module level, so React sees the same function at each render and does not
 * subscribe anew.
 */
const subscribe = (listener: () => void) => onAnnounced('zv-features-updated', listener);

/** Grows with every change of the switches: a screen that calls it draws again. */
export const useFeatureSwitchesVersion = () => useSyncExternalStore(subscribe, () => version);

interface PanelName {
  id: string;
  name: string;
  hidden?: boolean;
}

/** What the switches let a user see. */
export function featureVisibility(switches: FeatureSwitches, isAdmin: boolean) {
  // Covers modules and boards; sports are checked without it.
  const previews = isAdmin && switches.adminPreview;
  const visible = (module: FeatureModuleId) => previews || switches.modules[module] !== false;
  const sportVisible = (sport: Sport) => switches.sports[sport] !== false;

  /** Features that no module switch governs are always on. */
  const can = (feature: string) => {
    const module = FEATURE_TO_MODULE[feature];
    if (module && !visible(module)) return false;
    // Handball is a feature name and a sport at once, so it is answered from the sport switches.
    return feature !== 'handball' || sportVisible('handball');
  };

  const availableSports = (): Sport[] => {
    const sports: Sport[] = [];
    if (sportVisible('football')) sports.push('football');
    if (can('handball')) sports.push('handball');
    // Normalized switches have at least one sport on; this covers switches built in another way.
    return sports.length > 0 ? sports : ['football'];
  };

  const panelVisible = ({ id, name, hidden }: PanelName) =>
    !hidden && (previews || !(switches.hiddenPanels.includes(id) || switches.hiddenPanels.includes(name)));

  const defaultSport = (): Sport => (switches.sports.football ? 'football' : 'handball');

  return { isAdmin, visible, sportVisible, can, availableSports, panelVisible, defaultSport };
}

/** Every screen asks here what it may show. */
export function useFeatureVisibility() {
  const { isAdmin } = useContext(AccountStatusContext);
  const switches = useSyncExternalStore(subscribe, getFeatureSwitches);
  // Keeps the same result object until the switches or the role change, so it can serve as an
  // effect dependency.
  return useMemo(() => featureVisibility(switches, isAdmin), [switches, isAdmin]);
}
