/*
 * Finds the display words for sources, events, tag values and subjects in the language asked for.
 * The Arabic lookups try one dictionary after another and take a result equal to its input as no
 * translation, so text that none of them knows is shown as it came.
 */
import type { Language } from '../../core/data/records';
import { cleanLabel } from '../cleanLabel';
import { EVENT_TYPE_LABELS } from '../eventTypes';
import {
  translateCleanLabel,
  translateEventLabel,
  translateLabel,
  translatePositionWord,
  translateSequenceLabel,
  translateSubTagWord,
} from '../uiLabels';
import type { AnalysisSource, SubjectType } from './analysisResult';

export function aiSourceDisplayName(source: AnalysisSource, lang: Language): string {
  if (source === 'import') return lang === 'ar' ? 'ملف مستورد' : 'Imported file';
  return translateLabel(source, lang);
}

/** What an event is called. In Arabic a known type wins over the event's own label, and numbers stay. */
export function localizedEventLabel(
  type: string | undefined,
  label: string | undefined,
  lang: Language,
): string {
  // The event's own label comes first, then the known name of its type, then the bare type, and a
  // dash if there is nothing.
  const clean = cleanLabel(label || (type && EVENT_TYPE_LABELS.get(type)) || type || '—');
  if (lang !== 'ar') return clean;
  const ofType = type ? translateEventLabel(type, 'ar', '') : '';
  // An echo of the type or of the English text is no translation, so the label gets its turn.
  if (ofType && ofType !== type && ofType !== clean) return ofType;
  const ofLabel = label ? translateSequenceLabel(label, 'ar') : '';
  if (ofLabel && ofLabel !== cleanLabel(label)) return ofLabel;
  const word = translateCleanLabel(clean, 'ar');
  return word && word !== clean ? word : translatePositionWord(clean, 'ar') || clean;
}

/** A sub-tag's value in Arabic. */
export function localizedTagValue(value: string | undefined): string {
  if (!value) return '—';
  const word = translateSubTagWord(value, 'ar');
  // The words of scouts, such as "Poor", are labels.
  return word === value ? translateLabel(value, 'ar') : word;
}

const SUBJECTS_AR: Record<SubjectType, string> = {
  player: 'لاعب',
  phase: 'مرحلة',
  event: 'حدث',
  team: 'فريق',
};

/**
 * A string that is no known subject, or any language but Arabic, gives the type back unchanged.
 */
export const subjectTypeLabel = (type: string, lang: Language): string =>
  (lang === 'ar' && SUBJECTS_AR[type as SubjectType]) || type;
