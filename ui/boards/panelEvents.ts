import type { Sport } from '../core/data/records';
import { announce } from '../core/page/windowEvents';
import { normalizeSport } from '../model/matchSport';
import type { TagPanel } from '../model/tagPanel';

export const ADMIN_CONFIG_UPDATED_EVENT = 'zvp-admin-config-updated';

/** Without a sport the news is for every sport. */
export interface TagPanelsUpdate {
  panels: TagPanel[] | null;
  sport?: Sport;
}

export interface AdminConfigUpdate extends TagPanelsUpdate {
  force: boolean;
  /** The user has chosen these boards, as opposed to the operator. */
  isOwnChoice?: boolean;
}

export function notifyAdminConfigUpdated(
  panels: TagPanel[] | null,
  options: { force?: boolean; isOwnChoice?: boolean; sport?: string } = {},
): void {
  const update: TagPanelsUpdate = {
    panels,
    ...(options.sport && { sport: normalizeSport(options.sport) }),
  };
  const detail: AdminConfigUpdate = {
    ...update,
    force: options.force === true,
    isOwnChoice: options.isOwnChoice === true,
  };
  announce(ADMIN_CONFIG_UPDATED_EVENT, detail);
  announce('tag-panels-updated', update);
}
