import { Component, type ReactNode } from 'react';
import { isStaleChunkError, reloadForNewBuild } from '../page/chunkReload';

interface ErrorCatcherProps {
  /** What the log says in front of the error. */
  logText: string;
  card: (failure: { message: string; stale: boolean }) => ReactNode;
  children: ReactNode;
}

/** React catches rendering errors in classes only. Once caught, an error stays until the page reloads. */
export class ErrorCatcher extends Component<ErrorCatcherProps, { error: unknown }> {
  override state: { error: unknown } = { error: undefined };

  static getDerivedStateFromError(error: unknown) {
    return { error: error ?? new Error() };
  }

  override componentDidCatch(error: unknown, info: unknown) {
    console.error(this.props.logText, error, info);
    if (isStaleChunkError(error)) void reloadForNewBuild();
  }

  override render() {
    const { error } = this.state;
    if (error === undefined) return this.props.children;
    const message = error instanceof Error ? error.message : String(error);
    return this.props.card({ message, stale: isStaleChunkError(error) });
  }
}
