import type { Player } from '../core/data/records';
import type { FieldPoint } from './pitch/pitchPoints';
import { playerLabel } from './playerLabel';

/** Where an event was, and where it went. */
interface EventPlace {
  start: FieldPoint;
  end?: FieldPoint;
}

export const placeFields = (place: EventPlace | undefined) => ({
  x: place?.start.x,
  y: place?.start.y,
  endX: place?.end?.x,
  endY: place?.end?.y,
});

const pointText = ({ x, y }: FieldPoint) => `(${Math.round(x)},${Math.round(y)})`;

const placeNote = ({ start, end }: EventPlace): string =>
  `@ ${pointText(start)}${end ? ` → ${pointText(end)}` : ''}`;

const PLACE_NOTE = /(?:\s*•\s*)?(@ \(\d+,\d+\)(?: → \(\d+,\d+\))?)/;

/** The notes as people read them: the place stands on the pitch. */
export const withoutPlaceNote = (notes: string): string => notes.replace(PLACE_NOTE, '').trim();

/** Notes that were edited without their place get it back. */
export const withPlaceNoteOf = (notes: string, stored: string): string =>
  [notes, PLACE_NOTE.exec(stored)?.[1]].filter(Boolean).join(' • ');

export const receiverNote = (receiver: Pick<Player, 'name' | 'number'>): string =>
  `→ ${playerLabel(receiver, '')}`.replace(/\s+/g, ' ').trim();

type Squads = { homePlayers: readonly Player[]; awayPlayers: readonly Player[] };

/** The notes of a player's event: who received, and where it was. */
export function playerEventNotes(
  squads: Squads,
  receiverId: string | undefined,
  place: EventPlace | undefined,
): string | undefined {
  const receiver = [...squads.homePlayers, ...squads.awayPlayers].find(({ id }) => id === receiverId);
  const parts = [receiver && receiverNote(receiver), place && placeNote(place)];
  return parts.filter(Boolean).join(' • ') || undefined;
}
