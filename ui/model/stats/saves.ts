import type { MatchEvent, Sport } from '../../core/data/records';
import { CONCEDED_TYPES, ofSport, typesOf } from '../data/eventTypeSets';
import { gamePhaseSideOf } from '../gamePhaseLexicon';
import { categoryKey, subTagTexts, valueText } from './subTagText';

type Events = readonly MatchEvent[];

const inBothSports = (types: readonly string[]): Readonly<Record<Sport, readonly string[]>> => ({
  football: ofSport('football', types),
  handball: ofSport('handball', types),
});

export const SAVES = inBothSports(typesOf('save'));
export const CONCEDED = inBothSports(CONCEDED_TYPES);

/** Football's two general buttons, which say in words what the keeper did. */
const TOLD_IN_WORDS = ['gk-primary', 'gk-additional'];

const wordsOf = (event: MatchEvent) =>
  [...subTagTexts(event), event.notes ?? '', event.eventLabel ?? ''].join(' ');

/** A foul by the keeper: what became of the kick is an event of its own. */
const GAVE_PENALTY = /penalty conceded/gi;

export function isTextualGkSave(event: MatchEvent): boolean {
  if (!TOLD_IN_WORDS.includes(event.type)) return false;
  const words = wordsOf(event);
  return (
    /save|punch|smother|claim/i.test(words) && !/conceded/i.test(words) && !/faced(?!\s*save)/i.test(words)
  );
}

const isTextualGkConcede = (event: MatchEvent): boolean =>
  TOLD_IN_WORDS.includes(event.type) && /conceded/i.test(wordsOf(event).replace(GAVE_PENALTY, ''));

const endedAs = ({ subTags }: MatchEvent, outcome: string) =>
  (subTags ?? []).some((tag) => categoryKey(tag) === 'outcome' && valueText(tag) === outcome);

/** The buttons for saves ask how it ended: the ball can have gone in after all, or past the keeper onto the post. */
const isSave = (event: MatchEvent) => !endedAs(event, 'Goal') && !endedAs(event, 'Post');
const wasBeaten = (event: MatchEvent, saveTypes: readonly string[]) =>
  saveTypes.includes(event.type) && endedAs(event, 'Goal');

/** Whether the event says that its own team let a goal in, in either sport. */
export const isGoalConceded = (event: MatchEvent): boolean =>
  (event.type === 'phase-goal' && gamePhaseSideOf(event) === 'Def') ||
  wasBeaten(event, SAVES.football) ||
  wasBeaten(event, SAVES.handball) ||
  CONCEDED.football.includes(event.type) ||
  CONCEDED.handball.includes(event.type) ||
  isTextualGkConcede(event);

export const ofTypes = (events: Events, types: readonly string[]) =>
  events.filter(({ type }) => types.includes(type));

/** What the keeper, or those of a team, saved and let in. */
export function keepingOf(events: Events, sport: Sport) {
  const told = sport === 'football' ? events : [];
  const saves = [...ofTypes(events, SAVES[sport]).filter(isSave), ...told.filter(isTextualGkSave)];
  const conceded = [
    ...ofTypes(events, CONCEDED[sport]),
    ...events.filter((event) => wasBeaten(event, SAVES[sport])),
    ...told.filter(isTextualGkConcede),
  ];
  return { events, saves, conceded, faced: saves.length + conceded.length };
}

export type Keeping = ReturnType<typeof keepingOf>;
