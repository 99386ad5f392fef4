/*
 * Draws each attack sequence that was found as a line of steps joined by arrows, one step per
 * event with the player's number and the action's name. The search itself is done by
 * findAttackSequences; this code only labels and marks up its chains.
 */
import { escapeHtml } from '../../core/texts/escapeHtml';
import { matrixTypeLabels } from '../../model/stats/actionMatrix';
import { findAttackSequences } from '../../model/stats/attackSequences';
import { bdi } from '../pieces';
import type { MatchPages } from './matchReportInput';
import { matchSheet } from './matchSheet';

const WINDOW_SECONDS = 14;
const MOST_SEQUENCES = 8;

/** What led to shots and crosses; empty when nothing did. */
export function sequencesPage(pages: MatchPages): string {
  const { teamEvents, teamKey, teamPlayers, team, buttons, pick, nameOf } = pages;
  const sequences = findAttackSequences(teamEvents, teamKey, WINDOW_SECONDS, MOST_SEQUENCES);
  if (sequences.length === 0) return '';
  const numbers = new Map(teamPlayers.map(({ id, number }) => [id, number]));
  const labels = matrixTypeLabels(buttons);
  // The arrow points the way the text is read, so it is turned round for Arabic.
  const arrow = `<span class="to">${pick('→', '←')}</span>`;
  const lines = sequences.map(({ chain, end }) => {
    const steps = chain.map((event) => {
      const label = nameOf(labels.get(event.type) ?? event.type, event.type);
      // The fallback covers both an unknown player and one whose number is empty.
      const number = numbers.get(event.playerId) || '·';
      // Compared by identity: the closing step is marked because end is the same object as an
      // entry of the chain. Copying the events would lose the mark.
      return `<span class="${event === end ? 'step end' : 'step'}"><b>${escapeHtml(number)}</b> ${bdi(label)}</span>`;
    });
    return `<div class="seq">${steps.join(arrow)}</div>`;
  });
  return matchSheet(pages, {
    chip: pick('Sequences', 'تسلسل'),
    title: `${pick('Attack Sequences', 'تسلسل الهجمات')} — ${team}`,
    html: lines.join(''),
  });
}
