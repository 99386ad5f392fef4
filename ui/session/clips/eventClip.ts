/*
 * Describes the clip of a match event for the exporter: its time window, label, sound and file
 * name. Looking up drawings is put off into `complete`, which builds the clip a second time once
 * it is known whether there are any, because the file name depends on them too.
 */
import type { MatchEvent, Player } from '../../core/data/records';
import { fileLabel } from '../../core/files/fileLabel';
import { eventClipWindow } from '../../model/clipWindow';
import { type EventSequences, eventSequenceLabel } from '../../model/eventSequence';
import type { BulkExportOptions, DrawingsChoice } from './bulkExportOptions';
import type { ClipDrawings } from './clipOptions';
import { type ClipToExport, clipNumber } from './exportClips';

export type FindDrawings = (event: Pick<MatchEvent, 'id' | 'videoId'>) => Promise<ClipDrawings | null>;

/** `find` is asked when the clip's turn comes. */
export function drawnClip(
  choice: DrawingsChoice,
  find: () => Promise<ClipDrawings | null>,
  make: (drawings?: ClipDrawings) => ClipToExport,
): ClipToExport {
  if (choice === 'none') return make();
  // Until `complete` has run, the clip carries its times and label but no drawings.
  return {
    ...make(),
    async complete() {
      const drawings = await find();
      if (drawings) return make(drawings);
      // Nothing was found: "only" leaves the clip out by null, while the remaining choice exports
      // it plain.
      return choice === 'only' ? null : make();
    },
  };
}

interface EventClipInput {
  event: MatchEvent;
  players: readonly Player[];
  sequences: EventSequences;
  /** The place among the clips of one export. */
  index?: number;
  options: BulkExportOptions;
  findDrawings: FindDrawings;
}

/** The clip of an event, as it is written to a file. */
export function eventClip({ event, players, sequences, index, options, findDrawings }: EventClipInput) {
  const label = eventSequenceLabel(event, sequences);
  const player = players.find(({ id }) => id === event.playerId);
  // Parts that do not apply drop out of the name. Index 0, no player, drawings found, sound off
  // and a timestamp of 12.4 give 01, the label, drawings, silent and 12s, joined by hyphens.
  return drawnClip(
    options.drawings,
    () => findDrawings(event),
    (drawings) => ({
      ...eventClipWindow(event),
      videoId: event.videoId,
      label,
      includeAudio: options.audio,
      drawings,
      fileName: [
        index !== undefined && clipNumber(index),
        fileLabel(label, { keeps: 'signs', gap: '-' }),
        player && fileLabel(player.name, { keeps: 'signs' }),
        drawings && 'drawings',
        !options.audio && 'silent',
        `${Math.round(event.timestamp)}s`,
      ]
        .filter(Boolean)
        .join('-'),
    }),
  );
}
