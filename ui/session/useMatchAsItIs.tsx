import { type ReactNode, useContext } from 'react';
import { ShownMatch, useMatchClockStore, useMatchData, useMatchPart } from './MatchContext';
import { CountsWholeMatch } from './videos/countedVideo';
import { ShownVideoSource, useVideoSource } from './videos/VideoSourceProvider';

/** Gives what is to outlive the match all that its hooks read, as it is now. */
export function useMatchAsItIs(): (children: ReactNode) => ReactNode {
  const data = useMatchData();
  const parts = { ...data, events: useMatchPart('events'), filteredEvents: useMatchPart('filteredEvents') };
  const match = useMatchPart('match');
  const clock = useMatchClockStore();
  const videos = useVideoSource();
  const isWholeMatch = useContext(CountsWholeMatch);
  return (children) => (
    <ShownVideoSource value={videos}>
      <ShownMatch parts={{ ...parts, match }} operations={data} clock={clock}>
        <CountsWholeMatch value={isWholeMatch}>{children}</CountsWholeMatch>
      </ShownMatch>
    </ShownVideoSource>
  );
}
