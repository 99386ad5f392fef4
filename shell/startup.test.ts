import { existsSync, mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { addSettingsFile } from '../bridge/settingsFile';
import { isAppUrl, isSafeExternalUrl } from './appAddress';
import { journalOf } from './db/journal';
import { localStoreFile } from './localStoreFile';
import { hostedBackendIn, readSettings } from './settings';

test.each([
  ['http://127.0.0.1:4000/terms', true],
  ['HTTP://127.0.0.1:4000', true],
  ['http://127.0.0.1:40001/', false],
  ['http://127.0.0.1:4000@evil.example/', false],
  ['about:srcdoc', false],
  ['null', false],
  ['', false],
])('%s belongs to the application: %s', (address, expected) => {
  expect(isAppUrl(address, 'http://127.0.0.1:4000')).toBe(expected);
});

test.each([
  ['https://example.com', true],
  ['mailto:help@example.com', true],
  ['http://example.com', false],
  ['file:///etc/passwd', false],
  ['javascript:alert(1)', false],
  ['no address', false],
])('%s may leave for the system: %s', (address, expected) => {
  expect(isSafeExternalUrl(address)).toBe(expected);
});

test.each([
  [{}, false],
  [{ ZV_CLOUD_SYNC: '1' }, true],
  [{ ZV_CLOUD_SYNC: '1', ZV_OFFLINE_STRICT: '1' }, false],
  [{ ZV_CLOUD_SYNC: 'yes' }, false],
])('%o: background networking %s', (env, expected) => {
  expect(readSettings(env).backgroundNetworking).toBe(expected);
});

const HOSTED = {
  ZV_BACKEND_URL: 'https://project.example',
  ZV_BACKEND_KEY: 'publishable',
  ZV_WEB_ORIGIN: 'https://matches.example',
  DESKTOP_AUTH_SECRET: 'gate',
};
const tokenOf = (role: string) =>
  `head.${Buffer.from(JSON.stringify({ role })).toString('base64url')}.signature`;

test.each([
  [{}, undefined],
  [{ DESKTOP_AUTH_SECRET: 'gate' }, undefined],
  [{ ...HOSTED, ZV_BACKEND_URL: 'https://project.example/' }, 'https://project.example'],
  [{ ...HOSTED, DESKTOP_AUTH_SECRET: ' ' }, /missing: DESKTOP_AUTH_SECRET$/],
  [{ ZV_WEB_ORIGIN: HOSTED.ZV_WEB_ORIGIN }, /missing: ZV_BACKEND_URL, ZV_BACKEND_KEY, DESKTOP_AUTH_SECRET$/],
  [{ ...HOSTED, ZV_BACKEND_URL: 'project.example' }, /ZV_BACKEND_URL is no https/],
  [{ ...HOSTED, ZV_WEB_ORIGIN: 'http://matches.example' }, /ZV_WEB_ORIGIN is no https/],
  [{ ...HOSTED, ZV_BACKEND_KEY: 'sb_secret_abc' }, /publishable key/],
  [{ ...HOSTED, ZV_BACKEND_KEY: tokenOf('service_role') }, /publishable key/],
  [{ ...HOSTED, ZV_BACKEND_KEY: tokenOf('anon') }, 'https://project.example'],
])('%o: which backend opens', (env, expected) => {
  const open = () => hostedBackendIn(readSettings(env));
  if (expected instanceof RegExp) expect(open).toThrow(expected);
  else expect(open()?.url).toBe(expected);
});

test('settings come from the file beside the program, and the environment overrides them', () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-settings-'));
  const env = { ZV_BACKEND_KEY: 'own', ZV_WEB_ORIGIN: '' };
  addSettingsFile(env, folder);
  expect(env).toEqual({ ZV_BACKEND_KEY: 'own', ZV_WEB_ORIGIN: '' });
  // As Windows' editor writes it.
  writeFileSync(
    join(folder, 'settings.env'),
    '\uFEFFZV_BACKEND_URL=https://a.example\r\nZV_BACKEND_KEY=file\r\n# ours\r\nZV_WEB_ORIGIN = https://b.example\r\n',
  );
  addSettingsFile(env, folder);
  expect(env).toEqual({
    ZV_BACKEND_URL: 'https://a.example',
    ZV_BACKEND_KEY: 'own',
    ZV_WEB_ORIGIN: 'https://b.example',
  });
});

test('data under the former name is copied once and stays where it was', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'zv-legacy-'));
  const [file, legacy] = [join(folder, 'brellik.db'), join(folder, 'zorvane.db')];
  expect(await localStoreFile(folder)).toBe(file);
  expect(existsSync(file)).toBe(false);
  writeFileSync(legacy, 'old');
  writeFileSync(journalOf(legacy), 'last changes');
  expect(await localStoreFile(folder)).toBe(file);
  expect(readFileSync(journalOf(file), 'utf8')).toBe('last changes');
  expect([file, legacy].map((path) => readFileSync(path, 'utf8'))).toEqual(['old', 'old']);
  writeFileSync(legacy, 'older');
  await localStoreFile(folder);
  expect(readFileSync(file, 'utf8')).toBe('old');
});
