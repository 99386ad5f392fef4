import {
  coast,
  type FollowProposal,
  type FollowStep,
  type PlayerFollower,
  proposePlaces,
  type Sampler,
  takePlace,
} from './playerFollower';

/**
 * Moves all followers on to this second. The likeliest pair of a follower and a place goes first, whoever it is, and no two
 * share a player.
 */
export function assignProposals(
  followers: readonly PlayerFollower[],
  sample: Sampler,
  t: number,
): { follower: PlayerFollower; step: FollowStep }[] {
  const proposed = followers.map((follower) => proposePlaces(follower, sample, t));
  const pairs = proposed
    .flatMap(({ proposals }, index) => proposals.map((place) => ({ index, place })))
    .sort((a, b) => a.place.score - b.place.score);
  const taken = new Map<number, FollowProposal>();
  for (const { index, place } of pairs) {
    if (taken.has(index)) continue;
    const isFree = [...taken].every(
      ([other, { x, y }]) =>
        Math.hypot(place.x - x, 1.5 * (place.y - y)) >= Math.max(10, 0.28 * proposed[other]!.follower.bodyH),
    );
    if (isFree) taken.set(index, place);
  }
  return proposed.map(({ follower, proposals }, index) => {
    const place = taken.get(index);
    return place ? takePlace(follower, place) : coast(follower, proposals.length > 0);
  });
}
