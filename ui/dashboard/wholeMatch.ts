import { useState } from 'react';
import { readJson, writeStored } from '../core/page/storage';

const STORAGE_KEY = 'zv_whole_match_v1';
const MOST_KEPT = 200;

function readMatches(): unknown[] {
  const stored = readJson(STORAGE_KEY);
  return Array.isArray(stored) ? stored : [];
}

/** Whether the figures of a match with several videos count all of them, as its user chose last on this device. */
export function useWholeMatch(matchId: string): [isWhole: boolean, setWhole: (isWhole: boolean) => void] {
  const [isWhole, setWhole] = useState(() => readMatches().includes(matchId));
  return [
    isWhole,
    (next) => {
      setWhole(next);
      const others = readMatches().filter((id) => id !== matchId);
      writeStored(STORAGE_KEY, JSON.stringify((next ? [...others, matchId] : others).slice(-MOST_KEPT)));
    },
  ];
}
