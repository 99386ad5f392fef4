import type { MatchEvent, Player, SubTag } from '../../core/data/records';
import { playerLabel } from '../../model/playerLabel';

const SUBSTITUTES = ['PlayerOff', 'PlayerOn'] as const;
type Substitute = (typeof SUBSTITUTES)[number];

/** Their values are the ids of players. */
export const isSubstitute = (category: string): boolean => SUBSTITUTES.some((role) => role === category);

const idOf = (subTags: readonly SubTag[] = [], role: Substitute) =>
  subTags.find(({ category }) => category === role)?.value;

const withId = (subTags: SubTag[], role: Substitute, id: string): SubTag[] =>
  subTags.map((tag) => (tag.category === role ? { ...tag, value: id } : tag));

/** Both players can be named; otherwise only the notes know who they were. */
export const knowsSubstitutes = (subTags: readonly SubTag[] | undefined, players: readonly Player[]) =>
  SUBSTITUTES.every((role) => players.some(({ id }) => id === idOf(subTags, role)));

type Named = Pick<MatchEvent, 'playerId'> & { subTags: SubTag[] };

/**
 * The player of a substitution is the one who goes off: whichever of the two is changed, the other follows. Nobody comes on for
 * himself: the two change places.
 */
export function withSubstitutesInStep<Edited extends Named>(before: Edited, after: Edited): Edited {
  const [wasOff, wasOn] = SUBSTITUTES.map((role) => idOf(before.subTags, role));
  if (wasOff === undefined || idOf(after.subTags, 'PlayerOff') === undefined) return after;
  let { subTags } = after;
  if (after.playerId !== before.playerId) subTags = withId(subTags, 'PlayerOff', after.playerId);
  const [off, on] = SUBSTITUTES.map((role) => idOf(subTags, role));
  if (off && off === on) {
    subTags =
      off === wasOff ? withId(subTags, 'PlayerOff', wasOn ?? '') : withId(subTags, 'PlayerOn', wasOff);
  }
  const goesOff = idOf(subTags, 'PlayerOff')!;
  return { ...after, subTags, playerId: goesOff === wasOff ? after.playerId : goesOff };
}

const NOTE = /^OFF (.+) → ON (.+)(?= @ \d+' \(\w+\))/;

/** Who is no longer in the squad is known by the notes alone, and stays in them. */
export function withSubstitutesNote(
  notes: string,
  before: readonly SubTag[],
  after: readonly SubTag[],
  players: readonly Player[],
): string {
  const name = (role: Substitute, noted: string) => {
    const id = idOf(after, role);
    return id === idOf(before, role) ? noted : playerLabel(players.find((player) => player.id === id));
  };
  return notes.replace(
    NOTE,
    (_, off: string, on: string) => `OFF ${name('PlayerOff', off)} → ON ${name('PlayerOn', on)}`,
  );
}
