// Imports go down the house only: this names each one that climbs, or enters a neighbour by the back door.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { ROOT } from './install.mjs';

/** Each part of the house, by its deepest folder, and the parts that it may import. */
const FEATURES = readdirSync(join(ROOT, 'ui'), { withFileTypes: true })
  .filter((entry) => entry.isDirectory())
  .map((entry) => `ui/${entry.name}`)
  .filter(
    (name) => !['ui/core', 'ui/model', 'ui/session', 'ui/workspace', 'ui/app', 'ui/gallery'].includes(name),
  );
const GROUND = ['bridge', 'ui/core'];
const MAY_IMPORT = {
  bridge: [],
  shell: ['bridge', 'shell/host', 'shell/db', 'shell/page'],
  'shell/host': ['bridge'],
  'shell/db': ['bridge'],
  'shell/page': ['bridge'],
  'ui/core': ['bridge'],
  'ui/model': GROUND,
  'ui/session': [...GROUND, 'ui/model'],
  ...Object.fromEntries(FEATURES.map((name) => [name, [...GROUND, 'ui/model', 'ui/session', ...FEATURES]])),
  'ui/workspace': [...GROUND, 'ui/model', 'ui/session', ...FEATURES],
  'ui/app': [...GROUND, 'ui/model', 'ui/session', ...FEATURES, 'ui/workspace'],
  backend: [],
};

const partOf = (file) =>
  Object.keys(MAY_IMPORT)
    .filter((part) => file.startsWith(`${part}/`))
    .sort((a, b) => b.length - a.length)[0];

const IMPORT = /(?:from|import)\s*\(?\s*'(\.{1,2}\/[^']+)'/g;
const problems = [];
/** Which file of a feature its neighbours use; there may be one. */
const offered = new Map();

for (const file of ['bridge', 'shell', 'ui', 'backend'].flatMap(sourcesIn)) {
  const from = partOf(file);
  for (const [, target] of readFileSync(join(ROOT, file), 'utf8').matchAll(IMPORT)) {
    const imported = relative(ROOT, join(ROOT, dirname(file), target)).replaceAll('\\', '/');
    const to = partOf(imported);
    if (!from || !to || from === to) continue;
    if (!MAY_IMPORT[from].includes(to))
      problems.push(`${file} imports ${imported}: ${from} may not know ${to}`);
    else if (FEATURES.includes(from) && FEATURES.includes(to)) {
      const doors = offered.get(to) ?? new Set();
      offered.set(to, doors.add(imported));
    }
  }
}
for (const [feature, doors] of offered) {
  if (doors.size > 1)
    problems.push(`${feature} offers its neighbours several files: ${[...doors].join(', ')}`);
}

for (const problem of problems) console.error(problem);
process.exitCode = problems.length > 0 ? 1 : 0;

function sourcesIn(folder) {
  return readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file))
    .map((file) => `${folder}/${file.replaceAll('\\', '/')}`);
}
