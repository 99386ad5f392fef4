import { readJson, readStored, removeStored, writeStored } from '../../core/page/storage';
import type { Resolution } from './openCamera';

const STORAGE_KEY = 'zv_live_tag_boot_v1';

export interface LiveTagOptions {
  facingMode: string;
  deviceId?: string | null;
  audio: boolean;
  resolution: Resolution;
  resetClock: boolean;
  autoHalfStart: boolean;
}

export const LIVE_TAG_DEFAULTS = {
  facingMode: 'environment',
  audio: false,
  resolution: 'auto',
  resetClock: true,
  autoHalfStart: true,
  homeTeam: 'Home',
  awayTeam: 'Away',
  competition: 'Live Tag',
} as const satisfies LiveTagOptions & Record<string, unknown>;

/** What the player takes where nobody has chosen: a half begins by itself only when the dialog says so. */
export const PLAYER_DEFAULTS: LiveTagOptions = {
  facingMode: LIVE_TAG_DEFAULTS.facingMode,
  audio: false,
  resolution: 'auto',
  resetClock: true,
  autoHalfStart: false,
};

const PENDING_HALF = 'zv_live_half_pending';

/** The tagging screen then starts the first half. */
export const askForFirstHalf = () => void writeStored(PENDING_HALF, '1st Half', 'session');

/** Null unless it was asked for. It is taken once. */
export function takeFirstHalf(): string | null {
  const half = readStored(PENDING_HALF, 'session');
  removeStored(PENDING_HALF, 'session');
  return half || null;
}

/** Left by whoever creates a live match; its player then opens the camera by itself. */
export interface LiveTagBootConfig extends LiveTagOptions {
  matchId: string;
  projectId: string;
  deviceId: string | null;
  competition?: string;
  homeTeam: string;
  awayTeam: string;
  /** Unix time in milliseconds. */
  createdAt: number;
}

export const saveLiveTagBootConfig = (config: LiveTagBootConfig) =>
  void writeStored(STORAGE_KEY, JSON.stringify(config), 'session');

export const readLiveTagBootConfig = () => readJson(STORAGE_KEY, 'session') as LiveTagBootConfig | null;

/** Once, and only for the match that it was left for. */
export function takeLiveTagBootConfig(matchId: string): LiveTagBootConfig | null {
  const config = readLiveTagBootConfig();
  if (config?.matchId !== matchId) return null;
  removeStored(STORAGE_KEY, 'session');
  return config;
}
