import type { MatchEvent, Player } from '../../core/data/records';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import { eventClipWindow } from '../../model/gamePhaseMarkers';
import type { ClipDrawings } from './clipOptions';
import { type ClipToExport, clipNumber } from './exportClips';

interface EventClipOptions {
  event: MatchEvent;
  players: readonly Player[];
  sequences: EventSequences;
  /** The place among the clips of one export. */
  index?: number;
  includeAudio: boolean;
  /** `findDrawings` is asked when the clip's turn comes. */
  drawings: 'none' | 'auto' | 'required';
  findDrawings: (event: MatchEvent) => Promise<ClipDrawings | null>;
}

/** The clip of an event, as it is written to a file. */
export function eventClip({ event, players, sequences, index, ...options }: EventClipOptions): ClipToExport {
  const { includeAudio, findDrawings } = options;
  const label = eventSequenceLabel(event, sequences);
  const player = players.find(({ id }) => id === event.playerId);
  const withDrawings = (drawings?: ClipDrawings): ClipToExport => ({
    ...eventClipWindow(event),
    videoId: event.videoId,
    label,
    includeAudio,
    drawings,
    fileName: [
      index !== undefined && clipNumber(index),
      label.replace(/\s+/g, '-'),
      player?.name.replace(/\s+/g, '_'),
      drawings && 'drawings',
      !includeAudio && 'silent',
      `${Math.round(event.timestamp)}s`,
    ]
      .filter(Boolean)
      .join('-'),
  });
  if (options.drawings === 'none') return withDrawings();
  return {
    ...withDrawings(),
    async complete() {
      const drawings = await findDrawings(event);
      if (drawings) return withDrawings(drawings);
      return options.drawings === 'required' ? null : withDrawings();
    },
  };
}
