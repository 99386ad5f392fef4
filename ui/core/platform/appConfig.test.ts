// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import { replaceBackendClient } from '../data/backendClient';
import { translate } from '../texts/lang';
import {
  applyAppConfig,
  fetchAppConfig,
  getAnnouncementSettings,
  getMaintenanceSettings,
  isAnnouncementActive,
  isMaintenanceEnabled,
  readCachedAppConfig,
  setAppConfigValue,
} from './appConfig';
import { getFeatureSwitches } from './featureVisibility';

/**
 * The replaced client reads these fields at each call, so a test sets its answer by assigning
 * here.
 */
const answer = { rows: {} as object, write: {} as object };
replaceBackendClient({ from: () => ({ select: async () => answer.rows }), rpc: async () => answer.write });

// The settings in force are module variables that outlast a test: clearing the storage alone would
// not bring the defaults back.
beforeEach(() => {
  localStorage.clear();
  applyAppConfig({});
});

test('a fetched configuration holds at once and after a restart; unknown keys are dropped', async () => {
  const events: string[] = [];
  const note = ({ type }: Event) => void events.push(type);
  for (const type of ['zv-app-config-updated', 'zv-features-updated']) window.addEventListener(type, note);
  answer.rows = {
    data: [
      { key: 'maintenance', value: { enabled: 1, titleEn: '', etaEn: 'x'.repeat(300) } },
      { key: 'features', value: { modules: { ai: false } } },
      { key: 'ui_texts', value: { en: { save: 'Keep' } } },
      { key: 'secret', value: 1 },
    ],
    error: null,
  };
  const config = await fetchAppConfig();
  // The switches come first, so whoever hears of the configuration finds them already applied.
  expect(events).toEqual(['zv-features-updated', 'zv-app-config-updated']);
  expect(Object.keys(config)).toEqual(['maintenance', 'features', 'ui_texts']);
  // The cache holds the values as they came, with `enabled` as 1 and all 300 letters; they are
  // converted and cut only when applied.
  expect(readCachedAppConfig()).toEqual(config);
  expect(isMaintenanceEnabled()).toBe(true);
  // The empty title gives way to the default, and 300 letters are cut to 200.
  expect(getMaintenanceSettings()).toMatchObject({
    titleEn: 'Scheduled maintenance',
    etaEn: 'x'.repeat(200),
  });
  expect(getFeatureSwitches().modules.ai).toBe(false);
  expect(translate('en', 'save')).toBe('Keep');
});

test('a failed fetch changes nothing', async () => {
  applyAppConfig({ maintenance: { enabled: true } });
  answer.rows = { data: null, error: new Error('offline') };
  await expect(fetchAppConfig()).rejects.toThrow('offline');
  // The error is thrown before anything is cached or applied.
  expect(isMaintenanceEnabled()).toBe(true);
});

test('an announcement needs a message', () => {
  applyAppConfig({ announcement: { enabled: true, tone: 'danger', titleEn: 'Hello', messageAr: ' ' } });
  // 'danger' is not among the tones and becomes 'info'. A title does not count as a message, and
  // the blank one is trimmed to nothing, so the announcement is inactive though enabled.
  expect([getAnnouncementSettings().tone, isAnnouncementActive()]).toEqual(['info', false]);
  applyAppConfig({ announcement: { enabled: true, messageAr: 'مرحباً' } });
  expect(isAnnouncementActive()).toBe(true);
});

describe('a change by an administrator', () => {
  test('is in force here without another fetch', async () => {
    answer.write = { error: null };
    await setAppConfigValue('maintenance', { enabled: true });
    expect(isMaintenanceEnabled()).toBe(true);
    // The storage was empty before, so the changed key stands there alone.
    expect(readCachedAppConfig()).toEqual({ maintenance: { enabled: true } });
  });

  test.each([
    { error: { code: 'PGRST202', message: 'x' }, text: /SQL editor/ },
    { error: { message: 'Unknown config key: features' }, text: /SQL editor/ },
    { error: { message: 'not a FULL admin' }, text: /^Only full admins can change platform settings\.$/ },
    { error: { message: 'something else' }, text: /^something else$/ },
  ])('refused with "$error.message" says $text and leaves all as it was', async ({ error, text }) => {
    answer.write = { error };
    // The rejection becomes a value to look at. Should the call succeed, `failure` is undefined
    // and reading its message fails the test.
    const failure = await setAppConfigValue('maintenance', { enabled: true }).catch((reason) => reason);
    // The first row is known by its code alone, as its message says nothing; 'FULL' shows that the
    // case of the message does not matter.
    expect(failure.message).toMatch(text);
    expect([isMaintenanceEnabled(), readCachedAppConfig()]).toEqual([false, {}]);
  });
});
