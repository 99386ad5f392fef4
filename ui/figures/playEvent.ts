import { createContext, useContext } from 'react';
import type { MatchEvent } from '../core/data/records';

export type PlayEvent = (event: MatchEvent) => void;

/** Shows the clip of an event. Without it, as where a match is only looked at, no figure and no row offers one. */
export const PlayEventContext = createContext<PlayEvent | undefined>(undefined);

export const usePlayEvent = () => useContext(PlayEventContext);
