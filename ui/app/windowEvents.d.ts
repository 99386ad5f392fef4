import type { AdminConfigUpdate, TagPanelsUpdate } from '../boards/panelEvents';
import type { SharedHistory } from '../core/page/sharedHistory';

declare global {
  /**
   * What parts of the page tell each other without an import, and what it carries; null for nothing.
   * Send it with `announce`, hear it with `onAnnounced`. It is global because the floors below send what is
   * described above them.
   */
  interface WindowEvents {
    /** Boards changed; whoever shows boards of that sport takes them or reads them again. */
    'tag-panels-updated': TagPanelsUpdate | null;
    /** Boards were replaced; open tagging screens take them over where `force` is set. */
    'zvp-admin-config-updated': AdminConfigUpdate | null;
    /** The operator's whole configuration is in force. */
    'zv-app-config-updated': null;
    /** The feature switches are in force. Comes before the news of the whole configuration. */
    'zv-features-updated': null;
    /** The local store has taken in rows of other devices: lists on screen may be out of date. */
    'zv-data-pulled': null;
    /** The backend has taken in what was written here. */
    'zv-data-sent': null;
    /** The local store has dropped events with these ids: another device of the user had deleted them. */
    'events-deleted-elsewhere': string[];
    /** Projects with these names are gone from the local store: an operator had moved them to another account. */
    'projects-moved-away': string[];
    /** An import has written the events of the match with this id. */
    'match-events-replaced': string;
    /** The match with this id was to be opened, and is not there. */
    'match-missing': string;
    /** An import has brought playlists. */
    'playlists-imported': null;
    /** True: a screen's code can't be fetched without a line. False: it is fetched now. */
    'code-waits-for-line': boolean;
    /** The user wants to fill in the squads of the open match. */
    'edit-squads': null;
    /** A drawing canvas offers its undo and redo, or withdraws them with null. */
    'drawing-canvas-history-change': SharedHistory | null;
    /** What was drawn last has to be saved now. */
    'zvp-flush-drawings': null;
    /** The drawings of the event with this id were deleted: a canvas that shows them becomes empty. */
    'zvp-clear-event-drawings': string;
    /** Resizes or tilts the selected drawings, or all of them. */
    'zvp-glint-transform': { size?: number; skew?: number; tilt?: number };
  }
}
