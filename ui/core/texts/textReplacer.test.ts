// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { buildReplaceMap, setReplaceRules, startUiTextReplacer } from './textReplacer';

const rule = (from: string, to: string) => ({ from, to });

// In the last case A to B is refused, since the map already leads from B over C back to A. D to A
// stays: its walk ends at A, which has no rule by then. Spaces count in what is written, but not
// in the walk.
test.each([
  {
    name: 'the later of two rules for one text wins',
    rules: [rule('A', 'B'), rule('A', 'C')],
    kept: { A: 'C' },
  },
  { name: 'a chain stays', rules: [rule('A', 'B'), rule('B', 'C')], kept: { A: 'B', B: 'C' } },
  { name: 'a way back is cut', rules: [rule('A', ' B '), rule('B', 'A')], kept: { A: ' B ' } },
  {
    name: 'a long way back is cut at its end',
    rules: [rule('B', 'C'), rule('C', 'A'), rule('A', 'B'), rule('D', 'A')],
    kept: { B: 'C', C: 'A', D: 'A' },
  },
])('$name', ({ rules, kept }) => expect(Object.fromEntries(buildReplaceMap(rules))).toEqual(kept));

test('rewrites what is on the page and what comes later, but no fields, code or protected parts', async () => {
  document.body.innerHTML = `
    <p id="text"> Save </p><p id="longer">Save all</p><p id="case">save</p>
    <input id="input" placeholder="Save"><textarea id="area">Save</textarea><pre id="code"><b>Save</b></pre>
    <div contenteditable="true" id="edited">Save</div>
    <div data-no-text-replace id="kept"><i title="Save">Save</i></div>`;
  const text = (id: string) => document.getElementById(id)?.textContent;
  // This already rewrites the page. Starting adds the observer and a second pass, which changes
  // nothing more, as "Keep" has no rule.
  setReplaceRules([rule('Save', 'Keep'), rule('New', 'Old'), rule('Old', 'Ancient'), rule('Gone', '')]);
  startUiTextReplacer();

  expect(text('text')).toBe(' Keep ');
  expect(['longer', 'case', 'area', 'code', 'edited', 'kept'].map(text)).toEqual([
    'Save all',
    'save',
    'Save',
    'Save',
    'Save',
    'Save',
  ]);
  // Being a field protects only the text inside; attributes are spared only under
  // `data-no-text-replace`.
  expect(document.getElementById('input')?.getAttribute('placeholder')).toBe('Keep');
  expect(document.querySelector('#kept i')?.getAttribute('title')).toBe('Save');

  document.body.insertAdjacentHTML('beforeend', '<section><h1 id="new" aria-label="Gone">New</h1></section>');
  document.getElementById('longer')!.firstChild!.nodeValue = 'Save';
  // The observer answers after the present code has run. "New" needs two rounds: writing "Old" is
  // itself a change, which brings "Ancient".
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(text('new')).toBe('Ancient');
  expect(document.getElementById('new')?.getAttribute('aria-label')).toBe('');
  expect(text('longer')).toBe('Keep');
});
