import { createContext, useContext } from 'react';
import type { Player } from '../../core/data/records';

/** True in the copy of a report that becomes a document. */
export const PrintedReport = createContext(false);

export const useIsPrinted = () => useContext(PrintedReport);

/** Whom the pages below are about, where that is one player. */
export const PlayerOfPages = createContext<Player | undefined>(undefined);
