import { expect, test } from 'vitest';
import { safeFileName } from './fileNames';

test.each([
  ['clip.mp4', 'clip', '.mp4'],
  ['.hidden', '.hidden', ''],
  ['two.dots.pdf', 'two.dots', '.pdf'],
  ['تقرير "1".pdf', 'تقرير _1_', '.pdf'],
  ['U17/U19: 1v1\n.json', 'U17_U19_ 1v1_', '.json'],
  ['con.mp4', 'con_', '.mp4'],
  ['NUL', 'NUL_', ''],
  ['Com1 .tar.gz', 'Com1_ .tar', '.gz'],
  ['aux. ', 'aux_', ''],
  ['Contra.mp4', 'Contra', '.mp4'],
  ['com10.mp4', 'com10', '.mp4'],
  ['Al Ahly F.C. . ', 'Al Ahly F', '.C'],
  [`${'long '.repeat(49)}er`, 'long '.repeat(49).trim(), ''],
  [' . ', 'file', ''],
  ['', 'file', ''],
])('%j becomes the name %j and the extension %j', (name, stem, extension) => {
  expect(safeFileName(name)).toEqual({ stem, extension });
});
