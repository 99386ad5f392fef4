import { takenKeys } from '../page/takenKeys';
import { useStore } from '../store';
import { leftToRight } from '../texts/direction';
import { type InBothLanguages, useLang, usePick } from '../texts/lang';

/** What keys do. Where they are heard, the button that does the same and the help all read the one record. */
export interface KeyCommand {
  /** As `latinKey` gives them, some after "Shift+" or "Ctrl+". The help tells the first. */
  keys: readonly string[];
  /** The name of its button. */
  label?: InBothLanguages;
  /** Its line in the help, which commands share whose keys belong together. */
  help?: InBothLanguages;
}

export const commandsByKey = <Name extends string>(commands: Record<Name, KeyCommand>) =>
  new Map((Object.keys(commands) as Name[]).flatMap((name) => commands[name].keys.map((key) => [key, name])));

const NAMES: Record<string, string> = { ' ': 'Space', ArrowLeft: '←', ArrowRight: '→', Escape: 'Esc' };

/** What stands on the caps that are pressed together. */
export const keyCaps = (key: string): string[] =>
  key.split('+').map((part) => NAMES[part] ?? (part.length === 1 ? part.toUpperCase() : part));

const nameOf = (key: string) => keyCaps(key).join('+');

/** What stands on the button of the command. */
export const keyName = ({ keys }: KeyCommand): string => nameOf(keys[0] ?? '');

/** The names of its keys, without those that another part of the screen has now. */
export function useFreeKeys({ keys }: KeyCommand): string[] {
  const taken = useStore(takenKeys, (now) => now);
  return keys.filter((key) => !taken.has(key)).map(nameOf);
}

const BRACKET = /[[\]]/;

/** The keys in brackets, to stand behind the name of a button; nothing where none is free. */
export function useKeyHint(command: KeyCommand): string {
  const isArabic = useLang().lang === 'ar';
  const names = useFreeKeys(command).map((name) =>
    isArabic && BRACKET.test(name) ? leftToRight(name) : name,
  );
  return names.length > 0 ? ` (${names.join(isArabic ? '، ' : ', ')})` : '';
}

/** The name of a button with its keys. */
export function useCommandLabel(command: KeyCommand & { label: InBothLanguages }): string {
  const pick = usePick();
  return pick(command.label.en, command.label.ar) + useKeyHint(command);
}
