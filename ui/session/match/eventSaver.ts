import { desktopBridge, isDesktop } from '../../core/page/desktop';
import { announce } from '../../core/page/windowEvents';
import { errorMessage } from '../../core/texts/errors';
import { inBothLanguages } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { lastRemoval, noteRemoval } from './lastRemoval';
import { isRefusal, sendEvents } from './sendEvents';
import { inheritUnsavedEvents, joinedWork, type UnsavedEvent, type UnsavedEvents } from './unsavedEvents';
import { createUnsavedRecord } from './unsavedRecord';

const RETRY_MS = [5_000, 15_000, 30_000, 60_000];
/** While the store can't be reached, a burst of tags makes one attempt. */
const OUTAGE_DELAY_MS = 1200;
/** The shell writes its database to the disk some seconds after a change. Until then a kill can undo it. */
const DISK_WRITE_MS = 5_000;
/** On a line that comes and goes, this long without another notice of it. */
const OUTAGE_NOTICE_EVERY_MS = 60_000;

interface EventSaverOptions {
  matchId: string;
  getUserId: () => string | null;
  onProgress: (savedAt?: number) => void;
}

/** What the loaded rows may not hold yet. */
interface LoadGap {
  work: UnsavedEvents;
  /** Events of an earlier session among it that are about to be stored for the first time. */
  neverStored: number;
}

/**
 * Brings every change of an event to the match's stored events, in the order of the changes, until it is
 * confirmed. What is not confirmed survives a restart in a record on this device.
 */
export function createEventSaver({ matchId, getUserId, onProgress }: EventSaverOptions) {
  const unsaved = new Map<string, UnsavedEvent>();
  const awaitingDisk = new Map<string, UnsavedEvent>();
  /** Left by an earlier session. Waits for a load, which tells whether it has arrived after all. */
  const earlier = new Map<string, UnsavedEvent>();
  /** What was handed over until then, and is not stored, was removed. */
  let removedUntil = 0;
  /** Everything done since the running load began, confirmed or not: the load may have read before it. */
  let sinceLoad = new Map<string, UnsavedEvent>();
  /** New events whose first failure the user has to hear of. */
  const announced = new Set<string>();

  let running: Promise<void> | null = null;
  let next: Promise<void> | null = null;
  let failedRuns = 0;
  let isCutOff = false;
  let outageToldAt = Number.NEGATIVE_INFINITY;
  let saveTimer: ReturnType<typeof setTimeout> | undefined;
  let diskTimer: ReturnType<typeof setTimeout> | undefined;

  const record = createUnsavedRecord(matchId, () =>
    new Map([...earlier, ...awaitingDisk, ...unsaved]).values(),
  );
  const recordSoon = () => record.changed(unsaved.size + awaitingDisk.size + earlier.size);

  function mark(work: UnsavedEvent) {
    const before = unsaved.get(work.id) ?? awaitingDisk.get(work.id) ?? earlier.get(work.id);
    earlier.delete(work.id);
    unsaved.set(work.id, joinedWork(before, work));
    sinceLoad.set(work.id, joinedWork(sinceLoad.get(work.id), work));
  }

  function confirm(works: UnsavedEvent[], sentAt: number) {
    isCutOff = false;
    for (const work of works) {
      announced.delete(work.id);
      // Changed again while it was on its way: the newer work still waits.
      if (unsaved.get(work.id) === work) unsaved.delete(work.id);
      if (isDesktop()) awaitingDisk.set(work.id, { ...work, sentAt });
    }
    if (isDesktop()) {
      diskTimer ??= setTimeout(confirmDisk, DISK_WRITE_MS);
      if (works.some(({ event }) => !event)) void noteRemoval(matchId, sentAt);
    } else announce('zv-data-sent');
    recordSoon();
    onProgress(Date.now());
  }

  /** Has the shell write its database now. What is on the disk needs no record any more. */
  async function confirmDisk(): Promise<void> {
    clearTimeout(diskTimer);
    diskTimer = undefined;
    const written = [...awaitingDisk.values()];
    const isOnDisk = await desktopBridge()
      ?.db.flush()
      .catch(() => false);
    if (written.length === 0) return;
    if (!isOnDisk) {
      diskTimer ??= setTimeout(confirmDisk, DISK_WRITE_MS);
      return;
    }
    for (const work of written) if (awaitingDisk.get(work.id) === work) awaitingDisk.delete(work.id);
    recordSoon();
  }

  function reportFailure(works: UnsavedEvent[], error: unknown) {
    console.warn('event persist failed', error);
    // The shell's store is on this computer: that it can't be reached is no matter of the line.
    if (!isDesktop() && !isRefusal(error)) return reportOutage();
    for (const { id } of works) {
      if (!announced.delete(id)) continue;
      showNotice({
        kind: 'error',
        ...inBothLanguages('eventSaveFailed'),
        id: `event-save-fail-${id}`,
        quote: errorMessage(error),
        durationMs: 5000,
      });
    }
  }

  /** Nothing is lost, so one calm notice does for all tags. The mark beside "Save" stays. */
  function reportOutage() {
    isCutOff = true;
    onProgress();
    if (announced.size === 0 || Date.now() - outageToldAt < OUTAGE_NOTICE_EVERY_MS) return;
    outageToldAt = Date.now();
    showNotice({
      kind: 'info',
      en: 'No connection: tags are kept on this device and sent later',
      ar: 'لا يوجد اتصال: التاجات محفوظة على هذا الجهاز وستُرسل لاحقاً',
      id: 'tags-kept',
    });
  }

  async function run() {
    // Sent from here, work that a new saver has taken over would undo what is newer.
    const mustSend = () => unsaved.size > 0 && !record.isTakenOver();
    for (let userId = getUserId(); userId && mustSend(); userId = getUserId()) {
      let failure: { error: unknown } | undefined;
      await sendEvents([...unsaved.values()], matchId, userId, {
        sent: confirm,
        failed(works, error) {
          failure = { error };
          reportFailure(works, error);
        },
      });
      if (failure) {
        saveLater(RETRY_MS[Math.min(failedRuns, RETRY_MS.length - 1)]!);
        failedRuns += 1;
        throw failure.error;
      }
      failedRuns = 0;
    }
  }

  function begin(): Promise<void> {
    running = run().finally(() => {
      running = null;
    });
    return running;
  }

  /** One run at a time: of two requests under way the older could arrive last. */
  function save(): Promise<void> {
    clearTimeout(saveTimer);
    if (!running) return begin();
    next ??= running
      .catch(() => {})
      .then(() => {
        next = null;
        return begin();
      });
    return next;
  }

  const saveQuietly = () => void save().catch(() => {});

  function saveLater(delayMs: number) {
    clearTimeout(saveTimer);
    saveTimer = setTimeout(saveQuietly, delayMs);
  }

  return {
    hasUnsaved: () => unsaved.size + earlier.size > 0,
    /** The account can't be reached: what is unsaved is kept on this device. */
    isCutOff: () => isCutOff && unsaved.size > 0,

    /** Takes over what an earlier session or an import left behind. */
    restore(works: UnsavedEvent[]) {
      for (const work of works) earlier.set(work.id, work);
    },

    /** Takes over what tabs that are gone have left of this match. */
    async inherit() {
      removedUntil = await lastRemoval(matchId);
      await inheritUnsavedEvents(matchId, (works) => {
        if (!record.isOwn()) return false;
        for (const work of works) {
          const newer = unsaved.get(work.id);
          if (newer) unsaved.set(work.id, joinedWork(work, newer));
          else earlier.set(work.id, joinedWork(work, earlier.get(work.id) ?? work));
        }
        return record.write();
      });
    },

    /** Forgets all work: the match's events were replaced. */
    discard() {
      for (const works of [unsaved, awaitingDisk, earlier, sinceLoad]) works.clear();
    },

    /** Notes the work at once, and sends it now or after the delay. */
    changed(works: UnsavedEvent[], { isNew = false, delayMs = 0 } = {}) {
      for (const work of works) mark(work);
      // Of what one press added, one failure is told.
      if (isNew && works[0]) announced.add(works[0].id);
      recordSoon();
      onProgress();
      const waitMs = Math.max(delayMs, failedRuns > 0 ? OUTAGE_DELAY_MS : 0);
      if (waitMs > 0) saveLater(waitMs);
      else saveQuietly();
    },

    /** Answers which of these events go: one with unsaved work stays, and is stored whole again. */
    deletedElsewhere(ids: string[]): Set<string> {
      for (const id of ids) {
        const work = unsaved.get(id);
        if (work?.event) unsaved.set(id, { ...work, fields: 'all' });
      }
      return new Set(ids.filter((id) => !unsaved.has(id)));
    },

    loadBegins() {
      sinceLoad = new Map(unsaved);
    },

    /** `storedAt` tells when a row was last written, in ms; nothing for an event that is not stored. */
    loadEnds(storedAt: (id: string) => number | undefined): LoadGap {
      let neverStored = 0;
      for (const work of earlier.values()) {
        const stored = storedAt(work.id);
        if (stored === undefined && work.sentAt && work.sentAt <= removedUntil) continue;
        if (stored === undefined && work.event) neverStored += 1;
        const hasArrived = work.sentAt !== undefined && (stored ?? -1) >= work.sentAt;
        if (!hasArrived) unsaved.set(work.id, work);
        // Read from the shell's memory: whether it is on the disk nobody knows.
        else if (isDesktop() && work.sentAt) awaitingDisk.set(work.id, work);
      }
      earlier.clear();
      if (awaitingDisk.size > 0) diskTimer ??= setTimeout(confirmDisk, DISK_WRITE_MS);
      for (const work of unsaved.values()) {
        // Edited here and deleted elsewhere, or never stored: its fields alone would find no row.
        if (work.event && work.fields !== 'all' && storedAt(work.id) === undefined) {
          unsaved.set(work.id, { ...work, fields: 'all' });
        }
      }
      const work = new Map([...sinceLoad, ...unsaved]);
      sinceLoad = new Map();
      return { work, neverStored };
    },

    save,
    writeRecord: record.write,
    confirmDisk,

    start() {
      record.claim();
      window.addEventListener('online', saveQuietly);
      return () => {
        window.removeEventListener('online', saveQuietly);
        clearTimeout(saveTimer);
        record.catchUp();
      };
    },
  };
}

export type EventSaver = ReturnType<typeof createEventSaver>;
