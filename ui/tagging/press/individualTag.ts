/*
 * Holds the rules for the answers to a player's action, as pure functions without state of their
 * own. Taps and a change of player produce new answers, the completeness checks tell what is still
 * to be asked, and `individualTagResult` turns the answers into the form that gets stored. The
 * last function works out which sub-tags to offer beside those questions.
 */
import type { Player, SubTag, TeamSide } from '../../core/data/records';
import type { FieldPoint } from '../../model/pitch/pitchPoints';
import { catalogueSubTagGroups, factorySubTagGroups, resolveSubTagGroups } from '../../model/subTagGroups';
import type { LocationMode, SubTagGroup, TagButtonConfig } from '../../model/tagPanel';
import type { IndividualAnswers, IndividualTagResult, QuickIndividualPending } from './pressState';
import { mergeFlowSubTagGroups } from './subTagOffers';

/**
 * The functions below copy answers instead of writing into them, so this one object can begin many
 * questions. Null means a point not yet given, an empty `receiverId` that nobody is named.
 */
export const NO_ANSWERS: IndividualAnswers = {
  start: null,
  end: null,
  goal: null,
  receiverId: '',
  subTags: [],
};

type Asked = Pick<QuickIndividualPending, 'locationMode' | 'needsReceiver' | 'needsGoalMouth'>;

/** A tap after both points starts over. */
export function tapPlace(
  answers: IndividualAnswers,
  point: FieldPoint,
  mode: LocationMode,
): IndividualAnswers {
  // Only double mode with a start and no end takes the tap as the end. After A and B, a tap on C
  // gives start C and end null.
  const isEnd = mode === 'double' && answers.start !== null && answers.end === null;
  return isEnd ? { ...answers, end: point } : { ...answers, start: point, end: null };
}

/**
 * The goal point goes too, because in single and double mode the goal is asked for only after the
 * place.
 */
export const clearPlace = (answers: IndividualAnswers): IndividualAnswers => ({
  ...answers,
  start: null,
  end: null,
  goal: null,
});

export const isPlaceComplete = ({ start, end }: IndividualAnswers, mode: LocationMode): boolean =>
  mode === 'none' || (start !== null && (mode === 'single' || end !== null));

/** The side and the player can still change: nobody receives from himself or from the other team. */
export const withReceiverIn = (
  answers: IndividualAnswers,
  squad: readonly Player[],
  playerId: string,
): IndividualAnswers => {
  const { receiverId } = answers;
  const receives = receiverId !== playerId && squad.some(({ id }) => id === receiverId);
  // A receiver who still fits gives back the same object; otherwise a copy is returned, even if
  // nobody was named before.
  return receives ? answers : { ...answers, receiverId: '' };
};

/** The goal takes the place of the pitch once that is answered. */
export const isGoalAsked = (answers: IndividualAnswers, asked: Asked): boolean =>
  asked.needsGoalMouth && isPlaceComplete(answers, asked.locationMode);

/** Nobody received it. */
export const isIncomplete = (subTags: readonly SubTag[]): boolean =>
  subTags.some(({ category, value }) => category.toLowerCase() === 'outcome' && value === 'Incomplete');

/** The ball's place in the goal may stay open. Nobody can be named where the squad has nobody, or nobody else. */
export const isTagComplete = (
  answers: IndividualAnswers,
  asked: Asked,
  playerId: string,
  squadSize: number,
): boolean =>
  (playerId !== '' || squadSize === 0) &&
  isPlaceComplete(answers, asked.locationMode) &&
  (answers.receiverId !== '' || !asked.needsReceiver || squadSize < 2 || isIncomplete(answers.subTags));

/**
 * Completeness is not checked here, since `answerSoFar` also passes half-given answers through to
 * store them.
 */
export function individualTagResult(
  { start, end, goal, receiverId, subTags }: IndividualAnswers,
  asked: Asked,
  player: { teamId: TeamSide; id: string },
): IndividualTagResult {
  const inPercent = (value: number) => String(Math.round(value));
  // The test is on the point, not its coordinates, so a goal point at 0/0 still gets both tags.
  // Sub-tag values are text, hence the strings: 12.5 becomes "13".
  const goalTags = goal
    ? [
        { category: 'Goal-X', value: inPercent(goal.x) },
        { category: 'Goal-Y', value: inPercent(goal.y) },
      ]
    : [];
  return {
    teamId: player.teamId,
    primaryId: player.id,
    secondaryId: (asked.needsReceiver && receiverId) || undefined,
    start: start ?? undefined,
    end: end ?? undefined,
    subTags: [...subTags, ...goalTags],
  };
}

interface SubTagSources {
  eventType: string;
  button: TagButtonConfig | undefined;
  linkedSubButtons: readonly TagButtonConfig[];
  staticSubTagGroups: readonly SubTagGroup[];
  detailed: boolean;
}

/** The sub-tags offered for an action; a detailed board knows more of them than the factory's short lists. */
export function offeredSubTagGroups({
  eventType,
  button,
  linkedSubButtons,
  staticSubTagGroups,
  detailed,
}: SubTagSources): SubTagGroup[] {
  // An empty `customSubTagGroups` array counts as the button's own choice as well, and keeps a
  // detailed board from using the merged groups.
  const isOwnChoice = button?.useCustomSubTags || Array.isArray(button?.customSubTagGroups);
  const groups =
    detailed && !isOwnChoice
      ? mergeFlowSubTagGroups(linkedSubButtons, staticSubTagGroups).map(({ category, items }) => ({
          category,
          values: items.map(({ label }) => label),
        }))
      : resolveSubTagGroups({
          parent: button,
          linked: [...linkedSubButtons],
          factory: detailed ? catalogueSubTagGroups(eventType) : factorySubTagGroups(eventType),
        });
  // A category without values would offer nothing to pick, so it is left out; no groups at all
  // become an empty list.
  return (groups ?? []).filter(({ values }) => values.length > 0);
}
