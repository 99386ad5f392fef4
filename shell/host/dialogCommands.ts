/**
 * Turns a request for a dialog into a program, its arguments and sometimes environment variables;
 * it starts nothing itself. `dialogCommand` picks the builder for the tool, and the builder picks
 * flags or a script by the request's kind. Zenity, kdialog and PowerShell share `patterns` for
 * their file filters, while osascript gets the bare extensions.
 */
interface FileFilter {
  name: string;
  /** Without dots; none means every file. */
  extensions: string[];
}

export type DialogRequest =
  | { kind: 'folder'; title: string }
  | { kind: 'open'; title: string; filters: FileFilter[] }
  | { kind: 'save'; title: string; defaultName: string; filters: FileFilter[] }
  | { kind: 'error'; title: string; text: string };

export type DialogTool = 'zenity' | 'kdialog' | 'osascript' | 'powershell';

export interface DialogCommand {
  program: string;
  args: string[];
  /**
   * Set for PowerShell alone. The caller in dialogs.ts lays these over its own environment.
   */
  env?: Record<string, string>;
}

/** The call that shows a dialog. Texts are arguments or variables of their own, never part of a script. */
export function dialogCommand(tool: DialogTool, request: DialogRequest): DialogCommand {
  if (tool === 'zenity') return { program: tool, args: zenity(request) };
  if (tool === 'kdialog') return { program: tool, args: kdialog(request) };
  if (tool === 'osascript') return { program: tool, args: osascript(request) };
  return { program: 'powershell', ...powershell(request) };
}

/**
 * Extensions "mp4" and "mov" give "*.mp4 *.mov", and an empty list gives "*". With `anyCase` as
 * `glob`, "mp4" becomes "*.[mM][pP]4": digits stay as they are.
 */
const patterns = ({ extensions }: FileFilter, glob = (extension: string) => `*.${extension}`) =>
  extensions.length > 0 ? extensions.map(glob).join(' ') : '*';

/** GTK compares letter for letter, and cameras write "MTS". */
const anyCase = (extension: string) =>
  `*.${extension.replace(/[a-z]/gi, (letter) => `[${letter.toLowerCase()}${letter.toUpperCase()}]`)}`;

function zenity(request: DialogRequest): string[] {
  const title = `--title=${request.title}`;
  // Without `--no-markup` zenity would read the text as markup, and a "<" or "&" in an error
  // message would spoil it.
  if (request.kind === 'error') return ['--error', title, '--no-markup', `--text=${request.text}`];
  if (request.kind === 'folder') return ['--file-selection', '--directory', title];
  const filters = request.filters.map(
    (filter) => `--file-filter=${filter.name} | ${patterns(filter, anyCase)}`,
  );
  if (request.kind === 'open') return ['--file-selection', title, ...filters];
  // A bare name is relative, so it belongs to the working directory, which dialogs.ts sets to the
  // folder of the last answer.
  const name = `--filename=${request.defaultName}`;
  return ['--file-selection', '--save', '--confirm-overwrite', title, name, ...filters];
}

function kdialog(request: DialogRequest): string[] {
  const title = ['--title', request.title];
  if (request.kind === 'error') return [...title, '--error', request.text];
  // The dot stands for the working directory, so kdialog too begins where the last dialog ended.
  if (request.kind === 'folder') return [...title, '--getexistingdirectory', '.'];
  // kdialog takes all filters as one argument, with a line for each.
  const filters = request.filters.map((filter) => `${filter.name} (${patterns(filter)})`).join('\n');
  if (request.kind === 'open') return [...title, '--getopenfilename', '.', filters];
  return [...title, '--getsavefilename', request.defaultName, filters];
}

const APPLE_SCRIPTS = {
  error: 'display alert (item 1 of argv) message (item 2 of argv) as critical',
  folder: 'POSIX path of (choose folder with prompt (item 1 of argv))',
  open: 'POSIX path of (choose file with prompt (item 1 of argv) of type (items 2 thru -1 of argv))',
  save: 'POSIX path of (choose file name with prompt (item 1 of argv) default name (item 2 of argv))',
};

function osascript(request: DialogRequest): string[] {
  // Only the function for the request's kind is called. The checks of `kind` inside serve the type
  // checker, which cannot see that link.
  const texts = {
    error: () => [request.kind === 'error' ? request.text : ''],
    folder: () => [],
    open: () => (request.kind === 'open' ? request.filters.flatMap(({ extensions }) => extensions) : []),
    save: () => [request.kind === 'save' ? request.defaultName : ''],
  }[request.kind]();
  // Without "activate" the dialog opens behind the window.
  const script = ['on run argv', 'tell me to activate', APPLE_SCRIPTS[request.kind], 'end run'];
  // Each `-e` adds one line of script, and what follows the last one becomes `argv`. The title is
  // therefore item 1 and the other texts begin at item 2, as `APPLE_SCRIPTS` counts them.
  return [...script.flatMap((line) => ['-e', line]), request.title, ...texts];
}

/**
 * The output is read as UTF-8, so the encoding is switched before a path is printed. The topmost
 * form is never shown; as owner it keeps the dialog above other windows.
 */
const POWERSHELL_START =
  'Add-Type -AssemblyName System.Windows.Forms;' +
  '[Console]::OutputEncoding=[Text.Encoding]::UTF8;' +
  '$owner=New-Object System.Windows.Forms.Form -Property @{TopMost=$true};';

/**
 * These are fixed texts that read the request through `$env:` alone. A cancelled dialog ends with
 * 1, which dialogs.ts takes as a cancel and not as a failure.
 */
const POWERSHELL_SCRIPTS = {
  error: "[void][System.Windows.Forms.MessageBox]::Show($owner,$env:ZV_TEXT,$env:ZV_TITLE,'OK','Error')",
  folder:
    '$d=New-Object System.Windows.Forms.FolderBrowserDialog -Property @{Description=$env:ZV_TITLE;ShowNewFolderButton=$true};' +
    "if($d.ShowDialog($owner) -eq 'OK'){$d.SelectedPath}else{exit 1}",
  open:
    '$d=New-Object System.Windows.Forms.OpenFileDialog -Property @{Title=$env:ZV_TITLE;Filter=$env:ZV_FILTER};' +
    "if($d.ShowDialog($owner) -eq 'OK'){$d.FileName}else{exit 1}",
  save:
    '$d=New-Object System.Windows.Forms.SaveFileDialog -Property @{Title=$env:ZV_TITLE;Filter=$env:ZV_FILTER;FileName=$env:ZV_TEXT};' +
    "if($d.ShowDialog($owner) -eq 'OK'){$d.FileName}else{exit 1}",
};

function powershell(request: DialogRequest): Omit<DialogCommand, 'program'> {
  const env: Record<string, string> = { ZV_TITLE: request.title };
  if (request.kind === 'error') env.ZV_TEXT = request.text;
  if (request.kind === 'save') env.ZV_TEXT = request.defaultName;
  // True for "open" and "save", the two kinds that have filters.
  if ('filters' in request) {
    // Windows Forms wants names and patterns in turn between bars, with semicolons inside a
    // pattern: "Video" with "mp4" and "mov" gives "Video|*.mp4;*.mov". Only the patterns have
    // their spaces replaced, so a name keeps its own.
    env.ZV_FILTER = request.filters
      .map((filter) => `${filter.name}|${patterns(filter).replaceAll(' ', ';')}`)
      .join('|');
  }
  const script = POWERSHELL_START + POWERSHELL_SCRIPTS[request.kind];
  // Windows Forms dialogs need a single-threaded apartment, hence `-STA`. `-NoProfile` keeps the
  // user's profile script from printing into the answer.
  return { args: ['-NoProfile', '-STA', '-Command', script], env };
}
