/** Answers whether the screen may close, after it has asked the user or saved its work. */
type Parting = () => Promise<boolean>;

const partings = new Set<Parting>();

/** For a screen that must not close just like that. Call the answer when it has closed. */
export function onParting(parting: Parting): () => void {
  partings.add(parting);
  return () => void partings.delete(parting);
}

/** The browser's "Back" leaves a screen as the screen's own button does. */
export async function mayLeaveScreen(): Promise<boolean> {
  for (const parting of [...partings].reverse()) {
    if (!(await parting())) return false;
  }
  return true;
}
