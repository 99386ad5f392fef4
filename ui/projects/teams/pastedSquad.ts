import type { ClipboardEvent } from 'react';
import { type RosterRow, rosterOfText } from './rosterFile';

/** For the fields of a player: one of them would take a whole list for one name. */
export const onPastedSquad = (takeSquad: (players: RosterRow[]) => void) => (event: ClipboardEvent) => {
  const players = rosterOfText(event.clipboardData.getData('text/plain'));
  if (players.length === 0) return;
  event.preventDefault();
  takeSquad(players);
};
