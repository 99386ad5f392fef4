/*
 * Runs a live recording from the player: it opens a camera, hands the stream to liveTagEngine, and
 * on stopping binds the recorded file to its video and saves it. The engine holds the session and
 * the hook subscribes to it, so a remounted player finds a running session again. Starting,
 * stopping, switching and copying pass through `busily`, which turns away a press while another is
 * under way. A start goes from camera to squads, video slot and engine, and a failure on the way
 * releases the camera, the engine and the source.
 */
import { type RefObject, useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react';
import { useConfirm } from '../../core/controls/useConfirm';
import { getDataAdapter } from '../../core/data/getDataAdapter';
import { askForLastingStorage } from '../../core/page/lastingStorage';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { newUuid } from '../../core/uuid';
import { type CameraDevice, chooseCameraId, rememberCamera } from '../live/cameraList';
import { seedDefaultSquad } from '../live/defaultSquad';
import {
  askForFirstHalf,
  type LiveTagOptions,
  PLAYER_DEFAULTS,
  takeLiveTagBootConfig,
} from '../live/liveTagBoot';
import { liveTagEngine, type RecordingFailure } from '../live/liveTagEngine';
import {
  CAMERA_READY,
  CAMERA_SWITCHED,
  COPY_NOTICES,
  cameraRefused,
  copyNotSaved,
  failureNotice,
  notStopped,
  notSwitched,
  otherCameraOpened,
  SAVING,
  SESSION_NOTICE,
  stopNotice,
  TOO_EARLY_TO_SAVE,
  UNSAFE_STORAGE,
  WITHOUT_FILE,
} from '../live/liveTagNotices';
import { cameraOfStream, listCameras, openCameraStream, stopStream, watchCameras } from '../live/openCamera';
import { saveRecording } from '../live/saveRecording';
import { useMatchOperations, useMatchPart } from '../MatchContext';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { type LookBackInput, useLookBack } from './useLookBack';

const FLUSH_EVERY_MS = 10_000;
const LONG_NOTICE_MS = 6000;

/** How the running session was begun: it outlives the player. */
let sessionOptions: LiveTagOptions = PLAYER_DEFAULTS;
/**
 * Kept outside the hook and keyed by the failure object, so a remounted player does not announce
 * the same failure twice.
 */
const announced = new WeakSet<RecordingFailure>();

interface LiveTagInput extends Omit<LookBackInput, 'isLive'> {
  video: RefObject<HTMLVideoElement | null>;
  userId: string | undefined;
}

/** Live tagging from a camera: what the controls over the picture do. */
export function useLiveTag({ video, userId, isTagging, isLiveView, hasFailed }: LiveTagInput) {
  const pick = usePick();
  const source = useVideoSource();
  const match = useMatchPart('match');
  const isLoading = useMatchPart('loadingMatch');
  const { setCurrentTime, setIsPlaying, flushPersist, reloadMatch, getEvents } = useMatchOperations();
  const isLive = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.isActive);
  const isRecording = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.isRecording);
  const failure = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.failure);
  const stream = useSyncExternalStore(liveTagEngine.subscribe, liveTagEngine.getStream);
  const [isBusy, setIsBusy] = useState(false);
  const [cameras, setCameras] = useState<CameraDevice[]>([]);
  const [ask, question] = useConfirm();
  /** What a start was asked for, until one succeeds: a second try must not forget it. */
  const wanted = useRef<LiveTagOptions>(null);
  const { matchId, isOpening } = source;

  // Needs the live view, a stream and the element together. The cleanup detaches the very element
  // that was attached, since the ref may point elsewhere by then.
  useLayoutEffect(() => {
    const element = video.current;
    if (!isLiveView || !stream || !element) return;
    liveTagEngine.attach(element);
    return () => liveTagEngine.detach(element);
  }, [video, isLiveView, stream]);

  useEffect(() => {
    if (!failure || announced.has(failure)) return;
    announced.add(failure);
    showNotice(failureNotice(failure));
  }, [failure]);

  // Runs for as long as the session is live, also when recording has ended by itself. A failed
  // flush is only logged, and the next one follows ten seconds later.
  useEffect(() => {
    if (!isLive) return;
    const stopWatching = watchCameras(setCameras);
    const timer = setInterval(
      () => flushPersist().catch((error) => console.warn('[LiveTag] flush failed', error)),
      FLUSH_EVERY_MS,
    );
    return () => {
      stopWatching();
      clearInterval(timer);
    };
  }, [isLive, flushPersist]);

  /** One thing at a time: a second press while a camera opens does nothing. */
  async function busily(work: () => Promise<void>) {
    if (isBusy) return;
    setIsBusy(true);
    try {
      await work();
    } finally {
      // In `finally`, so that work that throws does not leave the controls locked.
      setIsBusy(false);
    }
  }

  async function seedSquads(matchId: string, userId: string) {
    const adapter = getDataAdapter();
    const isSeeded = await seedDefaultSquad({
      matchId,
      userId,
      homeTeam: match.homeTeam.name,
      awayTeam: match.awayTeam.name,
      sport: match.sport ?? '',
      newId: newUuid,
      insertMany: (table, rows) => adapter.insertMany(table, rows),
      countPlayers: async () => (await adapter.select('players', { match_id: matchId })).length,
    });
    // The match in memory does not know the inserted players until it is loaded again; without an
    // insert the reload is spared.
    if (isSeeded) await reloadMatch();
  }

  async function openCamera(options: LiveTagOptions) {
    const opened = await openCameraStream({
      ...options,
      resolution: options.resolution === '1080p' ? 'auto' : options.resolution,
    });
    const running = cameraOfStream(opened);
    // A browser may open another camera than the one asked for. This can be told only if one was
    // asked for and the stream names its own; the notice given here then stands in for the
    // caller's success notice.
    if (options.deviceId && running && running !== options.deviceId) {
      showNotice(otherCameraOpened(opened.getVideoTracks()[0]?.label));
      return { opened, isOther: true };
    }
    return { opened, isOther: false };
  }

  const start = (given: Partial<LiveTagOptions> = {}) =>
    busily(async () => {
      // Later spreads win: defaults, then what an unfinished start had asked for, then this call.
      // If a start with `autoHalfStart` is refused its camera, a plain second press still carries
      // that wish.
      let options = { ...PLAYER_DEFAULTS, ...wanted.current, ...given };
      wanted.current = options;
      // Stays null until a camera is open, which tells the catch block whether there is a stream
      // to stop.
      let camera: MediaStream | null = null;
      try {
        // The slot comes after the camera: a refused one must not take the place of the user's video.
        const found = await listCameras().catch((error) => {
          console.warn('[LiveTag] list cameras', error);
          return [];
        });
        const deviceId = chooseCameraId(found, options.deviceId ?? null);
        // The resolved device goes into the options, so that `sessionOptions` later holds the
        // camera chosen and `resume` can ask for it again.
        options = { ...options, deviceId };
        if (deviceId) rememberCamera(deviceId);
        const { opened, isOther } = await openCamera(options);
        camera = opened;
        // Asked for without waiting; the answer is looked at after the recording has begun.
        const isLasting = askForLastingStorage();
        if (matchId && userId) {
          // Squads are an extra: a failure here is logged and the recording starts all the same.
          await seedSquads(matchId, userId).catch((error) =>
            console.warn('[LiveTag] squad seed failed', error),
          );
        }
        // Last, for it says whether the match is still open.
        const videoId = await source.ensureLiveVideoSession();
        // Without a slot or a match there is nothing to record into, so the camera is released.
        // `wanted` is kept for the next try.
        if (!videoId || !matchId) return stopStream(camera);
        if (options.autoHalfStart) askForFirstHalf();
        sessionOptions = options;
        wanted.current = null;
        await liveTagEngine.start({ stream: camera, matchId, videoId, audio: options.audio });
        if (options.resetClock) setCurrentTime(0);
        setIsPlaying(true);
        // The engine can report a failure without throwing. The effect on `failure` announces it,
        // and a ready notice beside it would contradict that.
        if (liveTagEngine.failure()) return;
        // A browser may ask the user, and the match does not wait for the answer.
        void isLasting.then((lasts) => lasts || showNotice(UNSAFE_STORAGE));
        if (!isOther) showNotice(CAMERA_READY);
      } catch (error) {
        console.warn('[LiveTag] start failed', error);
        if (camera) stopStream(camera);
        // The engine may have begun already, so it is aborted before the source is cleared.
        await liveTagEngine.abort();
        source.clearLiveSource();
        showNotice(cameraRefused(error));
      }
    });

  const stop = () =>
    busily(async () => {
      showNotice(SAVING);
      try {
        // Stopping takes seconds on a slow disk.
        await flushPersist().catch((error) => console.warn('[LiveTag] flush failed on stop', error));
        const { file, videoId } = await liveTagEngine.stop();
        setIsPlaying(false);
        // Bound only if there is a file, a video id and a binding that succeeds. The file is saved
        // below in either case, and the notice tells the two apart.
        const isBound = Boolean(file && videoId && (await source.bindRecordedFileToVideo(videoId, file)));
        const isUnused = videoId && !getEvents().some((event) => event.videoId === videoId);
        // A slot without a file is dropped only if no event refers to it; otherwise those events
        // would lose the video they belong to.
        if (!file && isUnused) await source.dropLiveSlot(videoId);
        source.clearLiveSource();
        const notice = file ? stopNotice(await saveRecording(file), isBound) : WITHOUT_FILE;
        showNotice({ ...notice, id: SESSION_NOTICE, durationMs: LONG_NOTICE_MS });
      } catch (error) {
        console.warn('[LiveTag] stop failed', error);
        source.clearLiveSource();
        showNotice(notStopped(error));
      }
    });

  async function toggle() {
    if (isLive) return stop();
    // The question comes up only when a video would be cleared; with an empty player the start
    // follows at once.
    const goesOn =
      !source.videoSrc ||
      (await ask({
        title: pick('Live Tag', 'تاج مباشر'),
        text: pick(
          'Live Tag opens the device camera. The current video will be cleared from the player. Continue?',
          'التاج المباشر يفتح الكاميرا مباشرة. سيتم إزالة الفيديو الحالي من المشغل. هل تريد المتابعة؟',
        ),
      }));
    if (goesOn) await start();
  }

  /** Also takes the recording up again after it has ended by itself. */
  const switchCamera = (deviceId: string | null) =>
    busily(async () => {
      try {
        // Only the device changes: audio, resolution and the rest stay as the session was begun.
        const options = { ...sessionOptions, deviceId };
        const { opened, isOther } = await openCamera(options);
        await liveTagEngine.replaceStream(opened, options.audio);
        // Set after the engine has taken the stream, so a failed switch leaves the previous camera
        // as the one that `resume` returns to.
        sessionOptions = options;
        if (deviceId) rememberCamera(deviceId);
        if (!isOther) showNotice(CAMERA_SWITCHED);
      } catch (error) {
        console.warn('[LiveTag] switch camera', error);
        showNotice(notSwitched(error));
      }
    });

  const saveCopy = () =>
    busily(async () => {
      try {
        const name = `live-tag-${matchId ?? 'session'}-${Date.now()}.webm`;
        const file = await liveTagEngine.snapshotPartialFile(name);
        // No file means that too little is recorded yet. Otherwise the outcome of saving picks the
        // notice; the recording itself is not stopped here.
        showNotice(file ? COPY_NOTICES[await saveRecording(file)] : TOO_EARLY_TO_SAVE);
      } catch (error) {
        showNotice(copyNotSaved(error));
      }
    });

  const { openReview, returnToLive } = useLookBack({ isLive, isTagging, isLiveView, hasFailed });

  // Lets the effect below call the `start` of the latest render without running again whenever
  // that function is made anew.
  const latest = useRef(start);
  latest.current = start;

  useEffect(() => {
    // Waits until the match is loaded and the source is no longer opening, because `start` reads
    // team names and sport for the squads and needs a slot. A session already running is left
    // alone, and the waiting configuration is not taken.
    if (!isTagging || !matchId || isLoading || isOpening || liveTagEngine.isActive()) return;
    const config = takeLiveTagBootConfig(matchId);
    if (config) void latest.current(config);
  }, [isTagging, matchId, isLoading, isOpening]);

  return {
    isLive,
    isRecording,
    isBusy,
    cameras,
    /** None while nothing is recorded: then each in the list can be chosen, also the one that was lost. */
    cameraId: isRecording ? cameraOfStream(stream) : null,
    question,
    toggle,
    switchCamera,
    // Opens the session's camera again through `switchCamera`; null leaves the choice of device
    // open.
    resume: () => switchCamera(sessionOptions.deviceId ?? null),
    saveCopy,
    openReview,
    returnToLive,
  };
}

export type LiveTag = ReturnType<typeof useLiveTag>;
