import type { TacticalInfo } from '../../drawing/drawingElement';

/** Who was chosen for a place on the tactics layer, and the colour of his team. */
export interface PickedPlayer extends Pick<TacticalInfo, 'playerId' | 'number' | 'name' | 'teamId'> {
  color: string;
}
