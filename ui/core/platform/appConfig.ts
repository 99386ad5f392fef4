/*
 * Holds the platform settings in force and hands texts and feature switches on to their own
 * modules. At the start they come from the cache, then from the backend, again whenever the window
 * gets the focus, and by timer during maintenance. Every route ends in `applyAppConfig`, which
 * normalises the raw values and announces the change last. A fetch and an administrator's change
 * both write the cache before they apply, and throw before either step when the backend answers an
 * error.
 */
import { backendClient } from '../data/backendClient';
import { isRecord } from '../isRecord';
import { readJson, writeStored } from '../page/storage';
import { announce } from '../page/windowEvents';
import { codedError } from '../texts/errors';
import { pickNow } from '../texts/lang';
import { setUiTextOverrides } from '../texts/textOverrides';
import { startUiTextReplacer } from '../texts/textReplacer';
import { applyFeatureSwitches } from './featureVisibility';

/**
 * Gives both the type of the keys and the filter for fetched rows: a key that is not listed here
 * is dropped on arrival.
 */
const APP_CONFIG_KEYS = ['ui_texts', 'maintenance', 'announcement', 'features'] as const;
export type AppConfigKey = (typeof APP_CONFIG_KEYS)[number];

/** The platform's configuration as stored. Every value is normalised when it is applied. */
export type AppConfig = Partial<Record<AppConfigKey, unknown>>;

const CACHE_KEY = 'zv_app_config_v1';
const MAINTENANCE_CHECK_MS = 45_000;

type Fields = Record<string, unknown>;

/**
 * Anything but a non-empty string gives the fallback. The cut comes last, so it holds for the
 * fallback too.
 */
const text = (value: unknown, longest: number, fallback = '') =>
  (typeof value === 'string' && value ? value : fallback).slice(0, longest);

export const DEFAULT_MAINTENANCE = {
  enabled: false,
  titleEn: 'Scheduled maintenance',
  titleAr: 'صيانة مجدولة',
  messageEn:
    'Brellik System is temporarily unavailable while we improve the platform. Please check back shortly.',
  messageAr: 'Brellik System غير متاح مؤقتاً أثناء تحسين المنصة. يرجى المحاولة بعد قليل.',
  etaEn: '',
  etaAr: '',
};
export type MaintenanceSettings = typeof DEFAULT_MAINTENANCE;

export function normalizeMaintenanceSettings(value: unknown): MaintenanceSettings {
  // `Object` turns null and undefined into an empty object and wraps primitives, so fields can be
  // read from whatever was stored.
  const stored = Object(value) as Fields;
  return {
    enabled: Boolean(stored.enabled),
    titleEn: text(stored.titleEn, 120, DEFAULT_MAINTENANCE.titleEn),
    titleAr: text(stored.titleAr, 120, DEFAULT_MAINTENANCE.titleAr),
    messageEn: text(stored.messageEn, 800, DEFAULT_MAINTENANCE.messageEn),
    messageAr: text(stored.messageAr, 800, DEFAULT_MAINTENANCE.messageAr),
    etaEn: text(stored.etaEn, 200),
    etaAr: text(stored.etaAr, 200),
  };
}

export interface AnnouncementSettings {
  enabled: boolean;
  tone: 'info' | 'warn' | 'success';
  titleEn: string;
  titleAr: string;
  messageEn: string;
  messageAr: string;
}

/**
 * Unlike with maintenance, missing texts stay empty: `isAnnouncementActive` relies on that to tell
 * that there is no message.
 */
export function normalizeAnnouncementSettings(value: unknown): AnnouncementSettings {
  const stored = Object(value) as Fields;
  return {
    enabled: Boolean(stored.enabled),
    tone: stored.tone === 'warn' || stored.tone === 'success' ? stored.tone : 'info',
    titleEn: text(stored.titleEn, 120),
    titleAr: text(stored.titleAr, 120),
    messageEn: text(stored.messageEn, 400),
    messageAr: text(stored.messageAr, 400),
  };
}

export const DEFAULT_ANNOUNCEMENT = normalizeAnnouncementSettings(null);

/**
 * Both are replaced as whole objects when a configuration is applied. Whoever keeps one from a
 * getter does not see later changes and has to ask again after 'zv-app-config-updated'.
 */
let maintenance = DEFAULT_MAINTENANCE;
let announcement = DEFAULT_ANNOUNCEMENT;

export const getMaintenanceSettings = () => maintenance;
export const isMaintenanceEnabled = () => maintenance.enabled;
export const getAnnouncementSettings = () => announcement;
/**
 * The two languages are joined before trimming, so a message in either one is enough, while a
 * title alone is not.
 */
export const isAnnouncementActive = () =>
  announcement.enabled && (announcement.messageEn + announcement.messageAr).trim() !== '';

export function readCachedAppConfig(): AppConfig {
  const cached = readJson(CACHE_KEY);
  return isRecord(cached) ? cached : {};
}

/**
 * The answer of `writeStored` is dropped: where the browser refuses, the configuration still
 * applies to this page.
 */
export const writeCachedAppConfig = (config: AppConfig) =>
  void writeStored(CACHE_KEY, JSON.stringify(config));

/** Puts a whole configuration in force; a missing key means its default. */
export function applyAppConfig(config: AppConfig) {
  setUiTextOverrides(config.ui_texts);
  maintenance = normalizeMaintenanceSettings(config.maintenance);
  announcement = normalizeAnnouncementSettings(config.announcement);
  applyFeatureSwitches(config.features);
  // Listeners run before `announce` returns, so this comes after all the settings are in place.
  announce('zv-app-config-updated');
}

const isKnownKey = (key: string): key is AppConfigKey => APP_CONFIG_KEYS.some((known) => known === key);

export async function fetchAppConfig(): Promise<AppConfig> {
  const { data, error } = await backendClient.from('app_config').select('key, value');
  if (error) throw error;
  const config: AppConfig = {};
  for (const { key, value } of data) if (isKnownKey(key)) config[key] = value;
  writeCachedAppConfig(config);
  applyAppConfig(config);
  return config;
}

let started = false;

/** Called once before anything is drawn: the last known configuration holds until the current one arrives. */
export function initAppConfig() {
  // The listener and the timer below are not removed again; a second run would double the
  // requests.
  if (started) return;
  started = true;
  applyAppConfig(readCachedAppConfig());
  startUiTextReplacer();
  // Without a network the configuration in force stays.
  const refresh = () => void fetchAppConfig().catch(() => undefined);
  refresh();
  window.addEventListener('focus', refresh);
  // A window that keeps the focus gets no 'focus' event, so this is how it learns that maintenance
  // has ended. At other times the timer asks nothing.
  setInterval(() => {
    if (isMaintenanceEnabled()) refresh();
  }, MAINTENANCE_CHECK_MS);
}

/**
 * Turns the refusals it recognises, by code or by a part of the message in lower case, into coded
 * errors in the user's language. Any other error goes back unchanged.
 */
function writeFailure(error: { code?: string; message: string }) {
  const message = error.message.toLowerCase();
  const noFunction = ['could not find the function', 'schema cache'].some((part) => message.includes(part));
  if (error.code === 'PGRST202' || noFunction) {
    return codedError(
      'config_not_installed',
      pickNow(
        'Platform settings are not installed in the backend. Run the migration "20261101120000_app_config.sql" in the SQL editor of the backend.',
        'إعدادات المنصة غير مثبّتة في الخادم. شغّل الترحيل \u206620261101120000_app_config.sql\u2069 في محرر SQL الخاص بالخادم.',
      ),
    );
  }
  if (message.includes('unknown config key')) {
    return codedError(
      'config_key_unknown',
      pickNow(
        'The backend does not know this setting yet. Run the latest version of the migration "20261101120000_app_config.sql" in the SQL editor of the backend.',
        'لا يعرف الخادم هذا الإعداد بعد. شغّل أحدث نسخة من الترحيل \u206620261101120000_app_config.sql\u2069 في محرر SQL الخاص بالخادم.',
      ),
    );
  }
  if (message.includes('full admin')) {
    return codedError(
      'full_admin_only',
      pickNow(
        'Only full admins can change platform settings.',
        'يمكن للأدمن الكامل فقط تغيير إعدادات المنصة.',
      ),
    );
  }
  return error;
}

/** The one way in which administrators change the configuration. */
export async function setAppConfigValue(key: AppConfigKey, value: unknown) {
  const { error } = await backendClient.rpc('admin_set_app_config', { p_key: key, p_value: value });
  if (error) throw writeFailure(error);
  // The other keys are taken from the cache because `applyAppConfig` reads a missing key as its
  // default.
  const config = { ...readCachedAppConfig(), [key]: value };
  writeCachedAppConfig(config);
  applyAppConfig(config);
}
