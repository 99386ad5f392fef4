// Measures the application: npm run bench [name...]. Each file in bench/ exports functions that take a measure
// and answer it as lines of text.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { runnerImport } from 'vite';
import { buildWhatChanged } from './build.mjs';
import { ROOT } from './install.mjs';

const wanted = process.argv.slice(2);
await buildWhatChanged();
for (const file of readdirSync(join(ROOT, 'bench')).sort()) {
  const name = file.replace(/\.ts$/, '');
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  console.log(`\n${name}`);
  const { module } = await runnerImport(join(ROOT, 'bench', file), { root: ROOT, configFile: false });
  for (const measure of Object.values(module)) for (const line of await measure()) console.log(`  ${line}`);
}
process.exit();
