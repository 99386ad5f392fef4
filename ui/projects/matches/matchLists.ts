import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import type { MatchRow, MatchVideoRow, Sport } from '../../core/data/records';
import { sortNewestFirst } from '../../core/data/sortRows';
import { isMatchOfSport } from '../../model/homeSport';
import { isLiveName } from '../../session/videos/matchVideos';

const COLUMNS = [
  'project_id',
  'home_team_name',
  'away_team_name',
  'competition',
  'venue',
  'match_date',
  'sport',
] as const satisfies (keyof MatchRow)[];

export type ListedMatch = Pick<MatchRow, 'id' | 'created_at' | (typeof COLUMNS)[number]>;
export interface RecentMatch extends ListedMatch {
  /** The file of its first video. */
  videoName?: string | null;
}
type RecentMatches = Record<Sport, RecentMatch[]>;

const MOST_RECENT = 8;

/** Always with the user: others who share their matches could put them into any project. */
type MatchOwner = { user_id: string; project_id?: string };

const readMatches = async (filter: MatchOwner) =>
  sortNewestFirst(await getDataAdapter().select<ListedMatch>('matches', filter, COLUMNS));

/** By match. Without them the matches are listed all the same. */
async function readVideoNames(userId: string): Promise<Map<string, string | null>> {
  const columns = ['match_id', 'file_name', 'created_at'] as const satisfies (keyof MatchVideoRow)[];
  type Video = Pick<MatchVideoRow, (typeof columns)[number]>;
  const adapter = getDataAdapter();
  const videos = await adapter
    .select<Video>('match_videos', { user_id: userId }, [...columns])
    .catch((): Video[] => []);
  // The names that the application gives to what the camera records tell a reader nothing. Of several videos the oldest
  // is written last.
  const named = videos.filter((video) => !isLiveName(video.file_name));
  return new Map(sortNewestFirst(named).map((video) => [video.match_id, video.file_name]));
}

/** One read serves both sports, so that the sport switch answers at once. */
export const recentMatches = (userId: string) =>
  queryOptions({
    queryKey: ['recentMatches', userId],
    async queryFn(): Promise<RecentMatches> {
      const [matches, videoNames] = await Promise.all([
        readMatches({ user_id: userId }),
        readVideoNames(userId),
      ]);
      const ofSport = (sport: Sport) =>
        matches
          .filter((match) => isMatchOfSport(match, sport))
          .slice(0, MOST_RECENT)
          .map((match) => ({ ...match, videoName: videoNames.get(match.id) }));
      return { football: ofSport('football'), handball: ofSport('handball') };
    },
  });

/** All matches of a user, or of one of his projects, newest first. */
export const matchesOf = (owner: MatchOwner) =>
  queryOptions({ queryKey: ['matches', owner], queryFn: () => readMatches(owner) });

/** Takes a deleted match out of every list that was read before. */
export function dropFromLists(client: QueryClient, matchId: string) {
  const others = (matches: ListedMatch[]) => matches.filter(({ id }) => id !== matchId);
  client.setQueriesData<RecentMatches>(
    { queryKey: ['recentMatches'] },
    (lists) => lists && { football: others(lists.football), handball: others(lists.handball) },
  );
  client.setQueriesData<ListedMatch[]>({ queryKey: ['matches'] }, (list) => list && others(list));
}
