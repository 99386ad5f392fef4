import type { Language, Player } from '../core/data/records';
import { runsRightToLeft } from '../core/texts/direction';
import { shirtOfPlayerId } from './handballLive/liveEvents';
import { asText } from './stats/subTagText';

export type PlayerFields = Pick<Player, 'id' | 'name' | 'number'>;
export type Players<P extends PlayerFields = PlayerFields> = readonly P[] | null | undefined;

export function cleanShirtNumber(value: unknown, fallback = '—'): string {
  const text = asText(value).trim();
  return text ? text.replace(/^#+/, '') : fallback;
}

/** The open match holds 0 for a player without a number. */
export const shirtNumberOf = (player: { number?: unknown } | null | undefined, fallback = '—'): string =>
  cleanShirtNumber(player?.number || null, fallback);

export function playerLabel(
  player: Partial<Pick<Player, 'name' | 'number'>> | null | undefined,
  fallback = '—',
): string {
  if (!player) return fallback;
  const parts = [shirtNumberOf(player, ''), asText(player.name).trim()];
  return parts.filter(Boolean).join(' ') || fallback;
}

/**
 * The same for a list in one language, whose names may be of another: by itself, "7 Omar" would have its number on the
 * left among Arabic names, where theirs stand on the right.
 */
export function playerLabelIn(player: Partial<Pick<Player, 'name' | 'number'>>, language: Language): string {
  const name = asText(player.name).trim();
  const turns = /\p{L}/u.test(name) && runsRightToLeft(name) !== (language === 'ar');
  return turns ? `${name} ${shirtNumberOf(player, '')}`.trim() : playerLabel(player);
}

export function playerById<P extends PlayerFields>(id: unknown, players: Players<P>): P | null {
  const wanted = asText(id).trim();
  return (wanted && players?.find((player) => player.id === wanted)) || null;
}

export function playerLabelById(id: string | null | undefined, players: Players): string | null {
  const player = playerById(id, players);
  if (player) return playerLabel(player, '');
  const shirt = shirtOfPlayerId(asText(id));
  return shirt ? `#${shirt}` : null;
}
