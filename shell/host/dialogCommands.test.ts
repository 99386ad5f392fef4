/*
 * Checks that quotes, semicolons and `$(rm)` in a title reach each dialog program unchanged, and
 * that filters take the form that program reads.
 */
import { expect, test } from 'vitest';
import { type DialogRequest, type DialogTool, dialogCommand } from './dialogCommands';

const save: DialogRequest = {
  kind: 'save',
  title: 'Save "it"; $(rm)',
  defaultName: 'a b.pdf',
  filters: [
    { name: 'PDF', extensions: ['pdf'] },
    { name: 'All files', extensions: [] },
  ],
};

test.each<{ tool: DialogTool; args: unknown[] }>([
  {
    tool: 'zenity',
    args: [
      '--title=Save "it"; $(rm)',
      '--filename=a b.pdf',
      '--file-filter=PDF | *.[pP][dD][fF]',
      '--file-filter=All files | *',
    ],
  },
  { tool: 'kdialog', args: ['Save "it"; $(rm)', 'a b.pdf', 'PDF (*.pdf)\nAll files (*)'] },
  { tool: 'osascript', args: ['Save "it"; $(rm)', 'a b.pdf'] },
])('$tool gets each text as an argument of its own', ({ tool, args }) => {
  // `arrayContaining` accepts further arguments and any order, so the flags around the texts are
  // not tested here.
  expect(dialogCommand(tool, save).args).toEqual(expect.arrayContaining(args));
});

// PowerShell parses its command text, so a title placed there would have its `$(rm)` run.
test('PowerShell gets the texts as variables, never in its script', () => {
  const { args, env } = dialogCommand('powershell', save);
  expect(args.join(' ')).not.toContain('(rm)');
  expect(env).toEqual({ ZV_TITLE: save.title, ZV_TEXT: 'a b.pdf', ZV_FILTER: 'PDF|*.pdf|All files|*' });
});
