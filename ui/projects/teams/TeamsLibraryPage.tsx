import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { TeamList } from './TeamList';
import { TeamSquad } from './TeamSquad';
import { libraryTeams } from './teamsLibrary';

interface TeamsLibraryPageProps {
  userId: string;
  onBack: () => void;
}

/** The user's saved teams, and the squad of the chosen one. */
export default function TeamsLibraryPage({ userId, onBack }: TeamsLibraryPageProps) {
  const reportFailure = useFailureToast();
  const { data: teams = [], error, isPending, isLoadingError, refetch } = useQuery(libraryTeams(userId));
  const [chosenId, setChosenId] = useState<string | null>(null);
  const chosen = teams.find((team) => team.id === chosenId);

  useEffect(() => {
    if (error) reportFailure(error, 'Could not load teams', 'تعذّر تحميل الفرق');
  }, [error, reportFailure]);

  return (
    <div className="h-full overflow-y-auto bg-background">
      <div className="mx-auto flex min-h-full max-w-5xl flex-col px-6 pt-4 pb-8">
        {chosen ? (
          <TeamSquad key={chosen.id} team={chosen} userId={userId} onBack={() => setChosenId(null)} />
        ) : (
          <TeamList
            teams={teams}
            loading={isPending}
            failed={isLoadingError}
            userId={userId}
            onBack={onBack}
            onSelect={setChosenId}
            onChanged={refetch}
          />
        )}
      </div>
    </div>
  );
}
