import type { SubTag } from '../../core/data/records';
import type { EventPatch } from '../../session/match/eventPatch';

export type Written = Readonly<Record<string, unknown>>;

const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** The answers in each category that they change; in all others what the event has by now. */
function joinedSubTags(
  answers: readonly SubTag[],
  before: readonly SubTag[],
  stored: readonly SubTag[],
): SubTag[] {
  const inCategory = (tags: readonly SubTag[], category: string) =>
    tags.filter((tag) => tag.category === category);
  const isChanged = ({ category }: SubTag) =>
    !isSame(inCategory(answers, category), inCategory(before, category));
  return [...stored.filter((tag) => !isChanged(tag)), ...answers.filter(isChanged)];
}

/**
 * A question writes all of its answers each time. What was corrected in the event list since it last did stays, unless
 * the answer is a new one.
 */
export function newAnswers(answers: EventPatch, before: Written, stored: SubTag[] = []): EventPatch {
  const news: EventPatch = Object.fromEntries(
    Object.entries(answers).filter(([field, value]) => !isSame(value, before[field])),
  );
  if (!('subTags' in news)) return news;
  const subTags = joinedSubTags(answers.subTags ?? [], (before.subTags as SubTag[]) ?? [], stored);
  return { ...news, subTags: subTags.length > 0 ? subTags : undefined };
}
