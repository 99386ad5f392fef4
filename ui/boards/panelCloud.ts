import { flushAllPersist, registerPersistFlush } from '../core/page/persistFlush';
import { ADMIN_CONFIG_UPDATED_EVENT, notifyAdminConfigUpdated } from './panelEvents';
import { pullAndApplyAdminConfig } from './platformDefaults';
import {
  applyDefaultsToAllUsers,
  cacheGlobalTagPanels,
  fetchGlobalTagPanelDefaults,
  fillMissingFootballDefaults,
  forcePushFootballPanelsToAllUsers,
  publishAdminFootballPanelsToEveryone,
  publishAdminPanelsToEveryone,
  readCachedGlobalTagPanels,
  saveGlobalTagPanelDefaults,
  seedFactoryPanelsToPlatform,
} from './platformPanels';
import {
  fetchUserTagPanelsForSport,
  fetchUserTagPanelsRow,
  persistTagPanelsForUser,
  pickPreferredTagPanels,
} from './userPanels';

/** Boards beyond this device: the user's account and the platform's defaults. Screens load it on demand. */
export const tagPanelCloudModule = {
  ADMIN_CONFIG_UPDATED_EVENT,
  persistTagPanelsForUser,
  fetchUserTagPanelsRow,
  fetchUserTagPanelsForSport,
  pickPreferredTagPanels,
  readCachedGlobalTagPanels,
  cacheGlobalTagPanels,
  fetchGlobalTagPanelDefaults,
  saveGlobalTagPanelDefaults,
  applyDefaultsToAllUsers,
  publishAdminPanelsToEveryone,
  publishAdminFootballPanelsToEveryone,
  seedFactoryPanelsToPlatform,
  fillMissingFootballDefaults,
  forcePushFootballPanelsToAllUsers,
  pullAndApplyAdminConfig,
  notifyAdminConfigUpdated,
  registerPersistFlush,
  flushAllPersist,
};
