import type { Sport } from '../core/data/records';
import { normalizeSport } from '../model/matchSport';
import type { TagPanel } from '../model/tagPanel';

/** Boards were replaced; open tagging screens take them over where `force` is set. */
export const ADMIN_CONFIG_UPDATED_EVENT = 'zvp-admin-config-updated';

/** Boards changed; whoever shows boards of that sport takes them or reads them again. */
export const TAG_PANELS_UPDATED_EVENT = 'tag-panels-updated';

/** Without a sport the news is for every sport. */
export interface TagPanelsUpdate {
  panels: TagPanel[] | null;
  sport?: Sport;
}

export interface AdminConfigUpdate extends TagPanelsUpdate {
  force: boolean;
}

export function notifyAdminConfigUpdated(
  panels: TagPanel[] | null,
  options: { force?: boolean; sport?: string } = {},
): void {
  const update: TagPanelsUpdate = {
    panels,
    ...(options.sport && { sport: normalizeSport(options.sport) }),
  };
  const detail: AdminConfigUpdate = { ...update, force: options.force === true };
  window.dispatchEvent(new CustomEvent(ADMIN_CONFIG_UPDATED_EVENT, { detail }));
  window.dispatchEvent(new CustomEvent(TAG_PANELS_UPDATED_EVENT, { detail: update }));
}
