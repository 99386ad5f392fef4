import type { Language, MatchTime } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import type { AnalysisPhaseKey } from '../data/gamePhaseMeanings';
import type { PositionGroup } from '../data/positionTables';
import type { GamePhaseCatalogEntry, GamePhaseCounts } from '../gamePhaseLexicon';

export type BilingualText = InBothLanguages;

/** The name of the board whose events are analysed, or "import" for a report from elsewhere. */
export type AnalysisSource = string;
export type AnalysisScope = 'team' | 'player';
export type BriefMode = 'coach-brief' | 'analyst-school';

/** One row of the phase breakdown. */
export interface PhaseShare {
  phase: AnalysisPhaseKey;
  /** The button that the row counts, on boards where each button is a phase. */
  buttonId?: string;
  family?: string;
  meaning?: BilingualText;
  label: BilingualText;
  count: number;
  /** Whole percent of the whole sample. */
  sharePct: number;
  /** What speaks for the phase and against it: an event's outcome, and what a scout thinks of its decision. */
  positive: number;
  negative: number;
  /** The same with each event once: by its outcome, where there is one. */
  judged: Record<'positive' | 'negative', number>;
}

export interface RulesPlayerRating {
  playerId: string;
  name: string;
  number?: number;
  position?: string;
  positionGroup: PositionGroup;
  events: number;
  /** 0 to 10, as the four that follow; undefined without enough to judge by. */
  overall?: number;
  technical?: number;
  tactical?: number;
  physical?: number;
  mental?: number;
  /** 0 to 10; undefined when nobody judged. */
  decisionAvg?: number;
  executionAvg?: number;
  impactAvg?: number;
  strengths: string[];
  weaknesses: string[];
  roleHint: BilingualText;
}

export interface CriticalDecision {
  playerName: string;
  positionGroup: PositionGroup;
  phase: AnalysisPhaseKey;
  eventLabel: string;
  decision?: string;
  execution?: string;
  impact?: string;
  outcome?: string;
  verdict: 'excellent' | 'poor';
  eventId: string;
  timestamp: number;
  matchTime?: MatchTime;
  technicalReasons: BilingualText[];
  note: BilingualText;
}

export interface PositionBriefRef {
  group: PositionGroup;
  label: BilingualText;
  duties: BilingualText;
  commonErrors: BilingualText;
}

export interface AnalysisKpi {
  key: string;
  label: BilingualText;
  value: string;
}

export interface VideoClipRef {
  eventId: string;
  label: string;
  timestamp: number;
  matchTime?: MatchTime;
  startClip?: number;
  endClip?: number;
  playerName?: string;
  phase: AnalysisPhaseKey;
  /** As in the phase row that counts the event. */
  buttonId?: string;
}

export interface PlayerPhaseShare {
  phase: AnalysisPhaseKey;
  label: BilingualText;
  count: number;
  sharePct: number;
  decisionAvg?: number;
  executionAvg?: number;
  positiveOutcomes: number;
  negativeOutcomes: number;
}

export interface EventTypeCount {
  type: string;
  label: string;
  count: number;
}

export interface PlayerFocus {
  playerId: string;
  name: string;
  number?: number;
  position?: string;
  positionGroup: PositionGroup;
  phaseBreakdown: PlayerPhaseShare[];
  eventTypeSummary: EventTypeCount[];
  technicalProfile: BilingualText;
}

/** What rules count before anybody writes: all that the language model is told of a match. */
export interface AnalysisFacts {
  lang: Language;
  source: AnalysisSource;
  scope: AnalysisScope;
  matchLabel: string;
  teamLabel: string;
  sampleEvents: number;
  phases: PhaseShare[];
  players: RulesPlayerRating[];
  criticalDecisions: CriticalDecision[];
  positionBriefs: PositionBriefRef[];
  kpis: AnalysisKpi[];
  rulesSummary: BilingualText;
  warnings: string[];
  /** Statements name their evidence by its place in this list. */
  videoClips: VideoClipRef[];
  gamePhaseExtras?: GamePhaseCounts;
  gamePhaseCatalog?: GamePhaseCatalogEntry[];
  playerFocus?: PlayerFocus;
  /** The text of an imported document without a table. */
  documentText?: string;
}

export type SubjectType = 'player' | 'phase' | 'event' | 'team';

export interface AnalysisInsight {
  fact: string;
  interpretation: string;
  insight: string;
  technicalReasons?: string[];
  subject?: { type: SubjectType; name: string };
  /** Places in the facts' `videoClips`. */
  clipIndexes?: number[];
  eventIds?: string[];
}

export interface MissingInfo {
  sampleSizeNote: string;
  missingTags: string[];
  missingContext: string[];
  neededClips: string[];
  openQuestions: string[];
}

/** What a model or the local rules write about the facts. */
export interface AnalysisNarrative {
  executiveSummary: string;
  phaseNarrative: string;
  positionInsights: string;
  recommendations: string[];
  insights: AnalysisInsight[];
  missingInfo?: MissingInfo;
  mode: BriefMode;
}

export interface AnalysisResult {
  facts: AnalysisFacts;
  /** Null when the model gave none. */
  narrative: AnalysisNarrative | null;
  /** Why no model wrote. */
  llmError?: string;
  /** The server has no key for a model. */
  lacksKey?: boolean;
  generatedAt: string;
  networkRequired: boolean;
  offline?: boolean;
  briefMode: BriefMode;
}

/** One action of an imported report, its cells as they were read. */
export interface AnalysisImportRow {
  player?: unknown;
  number?: unknown;
  position?: unknown;
  team?: unknown;
  event?: unknown;
  eventType?: unknown;
  outcome?: unknown;
  minute?: unknown;
  x?: unknown;
  y?: unknown;
  decision?: unknown;
  execution?: unknown;
  impact?: unknown;
}

export interface ImportedAnalysis {
  source: 'import';
  scope: AnalysisScope;
  rows: AnalysisImportRow[];
  /** Of a long document: it may hold more than were taken. */
  rowsFound?: number;
  fromMatchEvents: false;
  warnings: string[];
  /** Of a document without a table. */
  documentText?: string;
}
