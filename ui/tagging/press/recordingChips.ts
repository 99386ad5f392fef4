import type { PressState } from './pressState';

/** Forgets what marked a recording; a label stays lit while it marks another one. */
export function clearRecordingChips(state: PressState, buttonId: string): PressState {
  const cleared = state.recordingChips.get(buttonId);
  if (!cleared) return state;
  const recordingChips = new Map(state.recordingChips);
  recordingChips.delete(buttonId);
  const used = new Set([...recordingChips.values()].flat().map((chip) => chip.buttonId));
  const gone = new Set(cleared.map((chip) => chip.buttonId).filter((id) => !used.has(id)));
  const activeDescriptors = new Set([...state.activeDescriptors].filter((id) => !gone.has(id)));
  return { ...state, recordingChips, activeDescriptors };
}
