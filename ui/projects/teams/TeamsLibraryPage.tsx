/*
 * Switches between the list of the user's teams and the squad of one team. The parent owns the
 * choice through teamId and onSelect, while the teams come from a query that TeamList can refetch
 * after a change.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { TeamList } from './TeamList';
import { TeamSquad } from './TeamSquad';
import { libraryTeams } from './teamsLibrary';

interface TeamsLibraryPageProps {
  userId: string;
  /** The team whose squad is shown. */
  teamId: string | null;
  onSelect: (teamId: string | null) => void;
  onBack: () => void;
}

/** The user's saved teams, and the squad of the chosen one. */
export default function TeamsLibraryPage({ userId, teamId, onSelect, onBack }: TeamsLibraryPageProps) {
  const reportFailure = useFailureToast();
  const { data: teams = [], error, isPending, isLoadingError, refetch } = useQuery(libraryTeams(userId));
  // Undefined for a null teamId, while the teams load, and for an id that is not among them; the
  // list is shown in each case.
  const chosen = teams.find((team) => team.id === teamId);

  useEffect(() => {
    if (error) reportFailure(error, 'Could not load teams', 'تعذّر تحميل الفرق');
  }, [error, reportFailure]);

  // The key remounts TeamSquad for another team, so an open form does not carry over.
  return (
    <div className="h-full overflow-y-auto bg-background">
      <div className="mx-auto flex min-h-full max-w-6xl flex-col px-6 pt-4 pb-8">
        {chosen ? (
          <TeamSquad key={chosen.id} team={chosen} userId={userId} onBack={() => onSelect(null)} />
        ) : (
          <TeamList
            teams={teams}
            loading={isPending}
            failed={isLoadingError}
            userId={userId}
            onBack={onBack}
            onSelect={onSelect}
            onChanged={refetch}
          />
        )}
      </div>
    </div>
  );
}
