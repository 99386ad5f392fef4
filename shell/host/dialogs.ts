import { type ChildProcess, execFile } from 'node:child_process';
import { existsSync } from 'node:fs';
import { homedir } from 'node:os';
import { delimiter, dirname, join } from 'node:path';
import { type DialogCommand, type DialogRequest, type DialogTool, dialogCommand } from './dialogCommands';

const onPath = (program: string) =>
  (process.env.PATH ?? '').split(delimiter).some((folder) => existsSync(join(folder, program)));

function dialogTool(): DialogTool | null {
  if (process.platform === 'win32') return 'powershell';
  if (process.platform === 'darwin') return 'osascript';
  const isKde = process.env.XDG_CURRENT_DESKTOP?.includes('KDE');
  const tools: DialogTool[] = isKde ? ['kdialog', 'zenity'] : ['zenity', 'kdialog'];
  return tools.find(onPath) ?? null;
}

/** Dialogs begin where the last one ended, and first in the user's own folder. */
let startFolder = homedir();

/** The one that waits for the user. */
let dialog: ChildProcess | undefined;

const run = ({ program, args, env }: DialogCommand) =>
  new Promise<string | null>((resolve, reject) => {
    const cwd = existsSync(startFolder) ? startFolder : homedir();
    dialog = execFile(program, args, { cwd, env: { ...process.env, ...env } }, (error, stdout) => {
      dialog = undefined;
      // The tools end with 1 when the user cancels.
      if (!error) resolve(stdout.replace(/\r?\n$/, '') || null);
      else if (error.code === 1 || error.killed) resolve(null);
      else reject(new Error(`The dialog failed: ${error.message}`));
    });
  });

/**
 * Asks the user through the system's own dialogs; null when cancelled. The dialogs do not hold the page back as
 * a window's own would, so a second request while one is open counts as cancelled.
 */
export async function askUser(request: DialogRequest): Promise<string | null> {
  const tool = dialogTool();
  if (!tool) throw new Error('File dialogs need "zenity" or "kdialog". Please install one of them.');
  if (dialog) return null;
  const answer = await run(dialogCommand(tool, request));
  if (answer) startFolder = request.kind === 'folder' ? answer : dirname(answer);
  return answer;
}

/** Cancels the open dialog: the window that it belongs to is gone. */
export const closeDialog = () => void dialog?.kill();

/** Tells the user why the application cannot go on; without a dialog program the terminal has to do. */
export async function showError(title: string, text: string) {
  console.error(`${title}: ${text}`);
  const tool = dialogTool();
  if (tool) await run(dialogCommand(tool, { kind: 'error', title, text })).catch(() => null);
}
