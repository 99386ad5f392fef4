import { parseShirtNumber } from './rosterFile';

/**
 * Empty where each player has a number of his own. A real player beside the made-up one of his number does not get
 * that one's events, and a number that is typed while tagging finds only one of the two.
 */
export function doubledNumbersNote(
  players: readonly { name: string; number: string | number | null }[],
): [english: string, arabic: string] {
  const numbers = players.flatMap(({ name, number }) => (name.trim() && parseShirtNumber(number)) || []);
  const doubled = [...new Set(numbers.filter((number, index) => numbers.indexOf(number) < index))];
  if (doubled.length === 0) return ['', ''];
  return [
    `More than one player has the same number: ${doubled.join(', ')}.`,
    `أكثر من لاعب يحمل الرقم نفسه: ${doubled.join('، ')}.`,
  ];
}
