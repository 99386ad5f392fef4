import { SharedMatchViewer } from './SharedMatchViewer';
import { SharedProjectView } from './SharedProjectView';

interface SharedTargetViewProps {
  projectId: string | null;
  /** Stands over the project's list, if there is one. */
  matchId: string | null;
  onOpenMatch: (matchId: string) => void;
  onBack: () => void;
}

/** What somebody sees of a match or project that others share with him. */
export default function SharedTargetView({ projectId, matchId, onOpenMatch, onBack }: SharedTargetViewProps) {
  if (matchId) return <SharedMatchViewer key={matchId} matchId={matchId} onBack={onBack} />;
  return <SharedProjectView projectId={projectId ?? ''} onOpenMatch={onOpenMatch} onBack={onBack} />;
}
