// Imports go down the house only: this names each one that climbs, or enters a neighbour by the back door.
// Notices have one way, which asks for both languages. No two names of a folder are one to Windows and macOS.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative } from 'node:path';
import { ROOT } from './install.mjs';

/** The folders of the interface that are no feature. */
const FLOORS = [
  'ui/core',
  'ui/model',
  'ui/boards',
  'ui/drawing',
  'ui/session',
  'ui/reports',
  'ui/figures',
  'ui/workspace',
  'ui/app',
  'ui/gallery',
];
const FEATURES = readdirSync(join(ROOT, 'ui'), { withFileTypes: true })
  .filter((entry) => entry.isDirectory())
  .map((entry) => `ui/${entry.name}`)
  .filter((name) => !FLOORS.includes(name));
const GROUND = ['bridge', 'ui/core'];
const BELOW_REPORTS = [...GROUND, 'ui/model', 'ui/boards', 'ui/drawing', 'ui/session'];
const BELOW_FEATURES = [...BELOW_REPORTS, 'ui/reports', 'ui/figures'];
/** Each part of the house, by its deepest folder, and the parts that it may import. */
const MAY_IMPORT = {
  bridge: [],
  shell: ['bridge', 'shell/host', 'shell/db', 'shell/page'],
  'shell/host': ['bridge'],
  'shell/db': ['bridge'],
  'shell/page': ['bridge'],
  'ui/core': ['bridge'],
  'ui/model': GROUND,
  'ui/boards': [...GROUND, 'ui/model'],
  'ui/drawing': [...GROUND, 'ui/model'],
  'ui/session': [...GROUND, 'ui/model', 'ui/boards', 'ui/drawing'],
  'ui/reports': BELOW_REPORTS,
  'ui/figures': [...BELOW_REPORTS, 'ui/reports'],
  ...Object.fromEntries(FEATURES.map((name) => [name, [...BELOW_FEATURES, ...FEATURES]])),
  'ui/workspace': [...BELOW_FEATURES, ...FEATURES],
  'ui/app': [...BELOW_FEATURES, ...FEATURES, 'ui/workspace'],
  backend: ['bridge'],
};

const partOf = (file) =>
  Object.keys(MAY_IMPORT)
    .filter((part) => file.startsWith(`${part}/`))
    .sort((a, b) => b.length - a.length)[0];

/** Tests, and their helpers: `testMatch.tsx`. */
const isForTests = (file) => /\.test\.tsx?$|\/test[A-Z]\w*(\.tsx?)?$/.test(file);

const IMPORT = /(?:from|import)\s*\(?\s*'(\.{1,2}\/[^']+)'/g;
const OWN_TOAST = /import \{[^}]*\btoast\b[^}]*\} from 'sonner'/;
const NOTICES = 'ui/core/texts/notice.ts';
const problems = [];
/** For each part: which of its rooms import which, with a file that does. */
const rooms = new Map();
/** Which file of a feature its neighbours use; there may be one. */
const offered = new Map();
/** Which features import which, with a file that does. */
const neighbours = new Map();

for (const file of ['bridge', 'shell', 'ui', 'backend'].flatMap(sourcesIn)) {
  const from = partOf(file);
  const text = readFileSync(join(ROOT, file), 'utf8');
  if (file !== NOTICES && OWN_TOAST.test(text))
    problems.push(`${file} shows a toast: notices go through ${NOTICES}, which takes them in both languages`);
  for (const [, target] of text.matchAll(IMPORT)) {
    const imported = relative(ROOT, join(ROOT, dirname(file), target)).replaceAll('\\', '/');
    const to = partOf(imported);
    if (isForTests(imported)) problems.push(`${file} imports ${imported}, which is for tests alone`);
    if (from && from === to) {
      if (!rooms.has(from)) rooms.set(from, new Map());
      noteImport(rooms.get(from), roomOf(from, file), roomOf(from, imported), `${file} -> ${imported}`);
    }
    if (!from || !to || from === to) continue;
    if (!MAY_IMPORT[from].includes(to))
      problems.push(`${file} imports ${imported}: ${from} may not know ${to}`);
    else if (FEATURES.includes(from) && FEATURES.includes(to)) {
      const doors = offered.get(to) ?? new Set();
      offered.set(to, doors.add(imported));
      noteImport(neighbours, from, to, `${file} -> ${imported}`);
    }
  }
}

/** The files of a folder, by their names as an import writes them, without capitals. */
const names = new Map();
for (const file of ['backend', 'bench', 'bridge', 'e2e', 'scripts', 'shell', 'supabase', 'ui'].flatMap(
  namesIn,
)) {
  const name = importedName(file);
  const twin = names.get(name.toLowerCase());
  names.set(name.toLowerCase(), file);
  if (twin && importedName(twin) !== name)
    problems.push(`${twin} and ${file} differ in case only: Windows and macOS take them for one`);
}

for (const [feature, doors] of offered) {
  if (doors.size > 1)
    problems.push(`${feature} offers its neighbours several files: ${[...doors].join(', ')}`);
}

for (const [part, imports] of rooms) reportCircles(`${part}: the rooms`, imports);
reportCircles('The features', neighbours);

for (const problem of problems) console.error(problem);
process.exitCode = problems.length > 0 ? 1 : 0;

/** A room is a folder right inside a part; loose files belong to none. */
function roomOf(part, file) {
  return file.slice(part.length + 1).match(/^([^/]+)\//)?.[1];
}

function noteImport(imports, from, to, example) {
  if (!from || !to || from === to) return;
  const targets = imports.get(from) ?? new Map();
  imports.set(from, targets);
  if (!targets.has(to)) targets.set(to, example);
}

function reportCircles(members, imports) {
  for (const circle of circlesIn(imports)) {
    const steps = circle.map((one, at) => imports.get(one).get(circle[(at + 1) % circle.length]));
    problems.push(`${members} ${circle.join(', ')} import each other in a circle: ${steps.join('; ')}`);
  }
}

/** The shortest circle through each room that stands in one; each circle once. */
function circlesIn(imports) {
  const found = new Map();
  for (const start of imports.keys()) {
    const ways = [[start]];
    const seen = new Set();
    for (const way of ways) {
      for (const next of imports.get(way.at(-1))?.keys() ?? []) {
        if (next === start) {
          const key = [...way].sort().join();
          if (!found.has(key)) found.set(key, way);
          ways.length = 0;
          break;
        }
        if (!seen.has(next)) ways.push([...way, next]);
        seen.add(next);
      }
    }
  }
  return found.values();
}

function importedName(file) {
  return file.replace(/\.[cm]?[jt]sx?$/, '');
}

function sourcesIn(folder) {
  return namesIn(folder).filter((file) => /\.tsx?$/.test(file) && !isForTests(file));
}

/** Files and folders, at any depth, with "/" on Windows too. */
function namesIn(folder) {
  return readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' }).map(
    (file) => `${folder}/${file.replaceAll('\\', '/')}`,
  );
}
