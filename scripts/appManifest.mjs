import { createHash, createPrivateKey, sign } from 'node:crypto';
import { readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join, sep } from 'node:path';
import packageJson from '../package.json' with { type: 'json' };

/** The level of the bridge that this interface needs: raise it when it calls what an older shell lacks. */
export const NEEDED_SHELL_API = 3;

/**
 * Lists every file of a finished build in `app-manifest.json`: the desktop application compares it with its own
 * and fetches what differs. The folder may hold older files too, so the list comes from the build itself.
 * `ZV_SIGNING_KEY` signs the list, and with it every file that it names.
 *
 * @returns {import('vite').Plugin}
 */
export function appManifest() {
  let publicDir = '';
  return {
    name: 'app-manifest',
    apply: 'build',
    configResolved(config) {
      publicDir = config.publicDir;
    },
    writeBundle({ dir = '' }, bundle) {
      const publicFiles = readdirSync(publicDir, { recursive: true }).filter((name) =>
        statSync(join(publicDir, name)).isFile(),
      );
      const names = [...Object.keys(bundle), ...publicFiles].map((name) => name.split(sep).join('/')).sort();
      const files = Object.fromEntries(
        names.map((name) => {
          const content = readFileSync(join(dir, name));
          return [name, { size: content.length, sha256: sha256(content) }];
        }),
      );
      const manifest = {
        app: 'zorvane-pro',
        version: packageJson.version,
        build: sha256(JSON.stringify(files)).slice(0, 16),
        builtAt: new Date().toISOString(),
        shellApi: NEEDED_SHELL_API,
        files,
      };
      const text = JSON.stringify(manifest);
      writeFileSync(join(dir, 'app-manifest.json'), text);
      const signature = join(dir, 'app-manifest.json.sig');
      const key = process.env.ZV_SIGNING_KEY?.trim();
      if (key) writeFileSync(signature, signed(text, key));
      else rmSync(signature, { force: true });
    },
  };
}

/** Keys are written as PEM, or as its middle lines alone. */
function signed(text, key) {
  const der = Buffer.from(key.replace(/-----[^-]+-----/g, ''), 'base64');
  const privateKey = createPrivateKey({ key: der, format: 'der', type: 'pkcs8' });
  if (privateKey.asymmetricKeyType !== 'ed25519') throw new Error('ZV_SIGNING_KEY is no Ed25519 key');
  return sign(null, Buffer.from(text), privateKey).toString('base64');
}

const sha256 = (content) => createHash('sha256').update(content).digest('hex');
