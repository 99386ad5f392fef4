import { useQueryClient } from '@tanstack/react-query';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { forgetEvents } from '../../session/match/eventCache';
import { deleteMatchVideoFiles } from '../../session/videos/videoStorage';
import { dropFromLists } from './matchLists';

/** The row first: a match that can't be deleted keeps its videos. */
export async function deleteMatch(matchId: string): Promise<void> {
  await getDataAdapter().remove('matches', { id: matchId });
  forgetEvents(matchId);
  await deleteMatchVideoFiles(matchId);
}

/** Deletes a match that the user has given up, and tells of a failure. Answers whether it is gone. */
export function useDeleteMatch() {
  const client = useQueryClient();
  const reportFailure = useFailureToast();
  return async (matchId: string): Promise<boolean> => {
    try {
      await deleteMatch(matchId);
    } catch (error) {
      reportFailure(error, 'Could not delete', 'تعذّر الحذف');
      return false;
    }
    dropFromLists(client, matchId);
    return true;
  };
}
