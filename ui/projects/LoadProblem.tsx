import { FileWarning } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { EmptyState } from '../core/controls/EmptyState';
import { usePick } from '../core/texts/lang';

interface LoadProblemProps {
  title: string;
  onRetry: () => void;
  className?: string;
}

/** In place of what could not be read: an empty list would say that everything is gone. */
export function LoadProblem({ title, onRetry, className }: LoadProblemProps) {
  const pick = usePick();
  return (
    <EmptyState
      icon={<FileWarning />}
      title={title}
      action={<Button onClick={() => onRetry()}>{pick('Try again', 'حاول مرة أخرى')}</Button>}
      className={className}
    />
  );
}
