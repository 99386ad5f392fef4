import { FEATURE_MODULES, type FeatureSwitches } from '../../core/platform/featureSwitches';

/** Sports, modules and boards that are switched off for the whole platform. */
export const hiddenItems = ({ sports, modules, hiddenPanels }: FeatureSwitches): number =>
  Object.values(sports).filter((isOn) => !isOn).length +
  FEATURE_MODULES.filter(({ id }) => !modules[id]).length +
  hiddenPanels.length;

const LONGEST_TITLE = 40;

export const announcementTitle = (title: string, message: string) =>
  title.trim() || message.slice(0, LONGEST_TITLE);
