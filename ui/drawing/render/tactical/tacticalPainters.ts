/*
 * Assigns a painter to each tactical tool; tools that share a painter are told apart inside it by
 * `element.tool`, and `satisfies` checks the table without widening its keys.
 */
import type { Painters } from '../stage';
import { paintTacticalArea } from './tacticalArea';
import { paintTacticalArrow } from './tacticalArrow';
import { paintTacticalChain } from './tacticalChain';
import { paintBall, paintPlayer } from './tokens';

export const TACTICAL_PAINTERS = {
  'tac-player': paintPlayer,
  'tac-ball': paintBall,
  'tac-move': paintTacticalArrow,
  'tac-direction': paintTacticalArrow,
  'tac-pass': paintTacticalArrow,
  'tac-press': paintTacticalChain,
  'tac-defline': paintTacticalChain,
  'tac-zone': paintTacticalArea,
  'tac-space': paintTacticalArea,
} satisfies Painters;
