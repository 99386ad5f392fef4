import type { TagButtonConfig, TagPanel } from '../../model/tagPanel';

/** What each tab of the button editor gets. */
export interface EditorTabProps {
  /** As it would be stored now. */
  button: TagButtonConfig;
  board: TagPanel;
  onChange: (changes: Partial<TagButtonConfig>) => void;
}

export const BUTTON_COLORS = [
  '#3b82f6',
  '#ef4444',
  '#eab308',
  '#22c55e',
  '#8b5cf6',
  '#f97316',
  '#06b6d4',
  '#ec4899',
  '#14b8a6',
  '#6366f1',
  '#a855f7',
  '#f43f5e',
  '#84cc16',
  '#0ea5e9',
  '#d946ef',
] as const;
