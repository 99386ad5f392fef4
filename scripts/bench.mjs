// Measures the application: npm run bench [name...]. Each file in bench/ exports functions that take a measure
// and answer it as lines of text; what they share is in bench/parts/.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { createServer } from 'vite';
import { buildWhatChanged } from './build.mjs';
import { ROOT } from './install.mjs';

const wanted = process.argv.slice(2);
await buildWhatChanged();
// Runs the TypeScript of the measures, and of what they import in their course.
const vite = await createServer({
  root: ROOT,
  configFile: false,
  appType: 'custom',
  logLevel: 'warn',
  optimizeDeps: { noDiscovery: true },
  server: { middlewareMode: true, ws: false, watch: null },
});
for (const file of readdirSync(join(ROOT, 'bench')).sort()) {
  if (!file.endsWith('.ts')) continue;
  const name = file.replace(/\.ts$/, '');
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  console.log(`\n${name}`);
  const measures = Object.values(await vite.ssrLoadModule(join(ROOT, 'bench', file)));
  for (const measure of measures) for (const line of await measure()) console.log(`  ${line}`);
}
process.exit();
