import type { MatchEvent } from '../../core/data/records';
import type { InBothLanguages } from '../../core/texts/lang';
import { POSSESSION_LOSS_TYPES, TACKLE_TYPES, without } from '../data/eventTypeSets';
import type { ChallengeKind } from './challenges';
import { outcomeClassOf } from './outcomes';
import { hasSubTagText } from './subTagText';

/** On screen. Printed pages have colours and rules of their own: `challengeKind`. */
export const DASHBOARD_CHALLENGE_KINDS: readonly (InBothLanguages & {
  id: ChallengeKind;
  color: string;
  shape: 'dot' | 'cross';
})[] = [
  { id: 'dribble', en: 'Dribble', ar: 'مراوغة', color: '#AEE51A', shape: 'dot' },
  { id: 'dispossessed', en: 'Dispossessed', ar: 'فقدان الكرة', color: '#facc15', shape: 'dot' },
  { id: 'shield', en: 'Shield', ar: 'تغطية', color: '#a3e635', shape: 'dot' },
  { id: 'tackle', en: 'Tackle', ar: 'تدخل', color: '#8BC412', shape: 'dot' },
  { id: 'dribble-past', en: 'Dribble Past', ar: 'مراوغة ضده', color: '#f472b6', shape: 'dot' },
  { id: 'fail', en: 'Unsuccessful', ar: 'غير ناجح', color: '#DC2626', shape: 'cross' },
];

const ofKind = (kind: ChallengeKind, types: readonly string[]) => types.map((type) => [type, kind] as const);

const KIND_BY_TYPE: ReadonlyMap<string, ChallengeKind> = new Map([
  ...ofKind('dribble', ['dribble', 'hb-breakthrough', 'hb-fast-break']),
  ...ofKind('dribble-past', ['dribbled-past']),
  ...ofKind('dispossessed', without(POSSESSION_LOSS_TYPES, ['hb-offensive-foul'])),
  ...ofKind('tackle', [...TACKLE_TYPES, 'fifty-fifty', 'hb-steal', 'hb-block', 'hb-interception']),
]);

export function dashboardChallengeKind(event: MatchEvent): ChallengeKind {
  if (outcomeClassOf(event) === 'fail') return 'fail';
  const kind = KIND_BY_TYPE.get(event.type);
  if (kind) return kind;
  if (hasSubTagText(event, /dispossess/i)) return 'dispossessed';
  return event.type === 'aerial-duel' || hasSubTagText(event, /shield|hold|تغطية/i) ? 'shield' : 'tackle';
}
