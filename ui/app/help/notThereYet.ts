export type HelpFeature =
  | 'aiAnalysis'
  | 'boardEditing'
  | 'clipExport'
  | 'coachBoard'
  | 'dashboard'
  | 'drawing'
  | 'eventExport'
  | 'handballLive'
  | 'liveTag'
  | 'matchSettings'
  | 'projectFiles'
  | 'qualityCheck'
  | 'reports'
  | 'sharing';

/**
 * What the help already describes and no screen offers yet: these texts stay hidden. Take a feature off this list
 * when you have built it, and read what `helpSections.ts` says of it: each button named there must be on screen.
 */
export const NOT_THERE_YET: readonly HelpFeature[] = [];
