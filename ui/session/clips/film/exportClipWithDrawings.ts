/*
 * Writes a new film from a clip: its pictures with the drawings painted in, and its sound with
 * gaps where the picture stands. The plan is made first, since the film's length, the sound parts
 * and the progress all depend on its pauses. Then pictures and sound are written side by side into
 * one encoder, which is finished after both are done. Pictures go from the file through the plan's
 * moments to the painter, and from there to the encoder in film order. Cancelling, failing and
 * finishing all pass through the same cleanup.
 */
import { pickNow } from '../../../core/texts/lang';
import {
  createMp4Encoder,
  createWebmEncoder,
  evenSize,
  type FilmEncoder,
} from '../../../core/video/mp4Encoder';
import type { ClipWindow } from '../../../model/clipWindow';
import { throwIfCancelled } from '../cancelling';
import type { ClipDrawings } from '../clipOptions';
import { type ClipRange, type Cut, hasPictureAt, type OpenVideo } from '../cutClip';
import { clipFrames, frameStart, framesPerSecond, lastSecond } from './clipFrames';
import { type FilmMoment, type FilmPlan, filmMoments } from './filmMoments';
import { createFilmPainter, type FilmPainter } from './filmPainter';
import { filmPace, filmSize, planPauses, playedParts } from './filmPlan';
import { writeFilmSound } from './filmSound';

interface DrawnClip {
  drawings?: ClipDrawings;
  hasSound: boolean;
}

/**
 * Makes a film of a part of the match, with drawings and the brand mark in its pictures. It stops at each drawing while that
 * sketches itself in. Every picture is read from the file and written once: a busy computer takes longer, and leaves none out.
 * Null when the match has no pictures there.
 */
export async function exportClipWithDrawings(
  video: OpenVideo,
  { start, end, onProgress, signal }: ClipRange,
  { drawings, hasSound }: DrawnClip,
): Promise<Cut | null> {
  if (!(await hasPictureAt(video.pictures, start + video.startsAt))) return null;
  // The asked end may lie behind the last picture. The film's length and its progress would then
  // count seconds that have nothing to show.
  const clip = { start, end: await lastSecond(video, end) };
  const plan = await planFilm(video, clip, drawings);
  const { fps } = plan;
  const pauses = plan.pauses.map(({ frameAt, frames }) => ({ at: frameAt, seconds: frames / fps }));
  // A clip of 10 seconds with one pause of 53 frames at 25 a second gives 10 + 2.12 = 12.12
  // seconds, or 303 pictures.
  const filmSeconds = pauses.reduce((sum, { seconds }) => sum + seconds, clip.end - start);

  const sound = hasSound ? video.sound : null;
  const isHeard = sound !== null && (await sound.canDecode());
  const size = filmSize(await video.pictures.getDisplayWidth(), await video.pictures.getDisplayHeight());
  const [width, height] = [evenSize(size.width), evenSize(size.height)];
  const film = { width, height, fps, hasSound: isHeard };
  // WebM is tried only when no MP4 encoder can be had for this film.
  const encoder = (await createMp4Encoder(film)) ?? (await createWebmEncoder(film));
  if (!encoder) throw unsupported();
  // A signal that is already aborted does not call listeners added later. Nothing is awaited
  // between this check and the listener below, so no cancellation falls in between.
  throwIfCancelled(signal);

  const painter = createFilmPainter({
    width,
    height,
    drawings: drawings && { ...drawings, elements: [...plan.drawings] },
  });
  // May run twice, on abort and again at the end. Closing the painter rejects the pictures still
  // waited for, which ends the writing.
  const stop = () => {
    painter.close();
    encoder.cancel().catch(() => {});
  };
  signal?.addEventListener('abort', stop, { once: true });
  try {
    const report = () => onProgress(encoder.framesEncoded() / (filmSeconds * fps));
    const parts = playedParts(clip, pauses);
    const { startsAt } = video;
    // When one side fails, the wait ends at once and the cleanup below stops the other.
    await Promise.all([
      writePictures(filmMoments(clipFrames(video, clip, signal), plan), { painter, encoder, report }),
      isHeard && writeFilmSound(sound, { parts, startsAt, filmSeconds, add: encoder.addSound, signal }),
    ]);
    const blob = await encoder.finish();
    // A film counts as silenced only if sound was wanted and present but could not be decoded. The
    // recording details go only with a film that is not MP4.
    return {
      blob,
      isSilenced: sound !== null && !isHeard,
      recording: blob.type === 'video/mp4' ? undefined : { leadSeconds: 0, width, height, fps },
    };
  } finally {
    signal?.removeEventListener('abort', stop);
    stop();
  }
}

const unsupported = () =>
  new Error(
    pickNow(
      'Export with drawings is not supported in this browser. Try Chrome or Edge.',
      'التصدير بالرسوم غير مدعوم في هذا المتصفح. جرّب Chrome أو Edge.',
    ),
  );

async function planFilm(video: OpenVideo, clip: ClipWindow, given?: ClipDrawings): Promise<FilmPlan> {
  const { elements = [], revealPauseSec, presentationPauses = true } = given ?? {};
  // A drawing that was just made would fade in by the clock of the room.
  const drawings = elements.map((element) => ({ ...element, createdAt: undefined }));
  // A video of 50 pictures a second becomes a film of 25 that takes every second picture.
  const pace = filmPace(await framesPerSecond(video.pictures));
  const pauses = presentationPauses ? planPauses(drawings, clip, pace.fps, revealPauseSec) : [];
  // A pause must stop on the picture that is showing at its time. With pictures every 0.04
  // seconds, a pause at 12.05 gets 12.04; left at 12.05, the film would stop only at the next
  // picture, 12.08. The first picture may begin before the clip, hence the lower limit.
  const standing = pauses.map(async (pause) => {
    const isInside = pause.at > clip.start && pause.at < clip.end;
    return {
      ...pause,
      frameAt: isInside ? Math.max(clip.start, await frameStart(video, pause.at)) : pause.at,
    };
  });
  return { ...pace, clip, drawings, revealPauseSec, pauses: await Promise.all(standing) };
}

interface PictureWriting {
  painter: FilmPainter;
  encoder: FilmEncoder;
  report: () => void;
}

/** Paints the next picture while the one before is encoded. */
async function writePictures(
  moments: AsyncIterable<FilmMoment<VideoFrame>>,
  { painter, encoder, report }: PictureWriting,
) {
  // Each link waits for the one before, so pictures reach the encoder in order even though
  // painting starts earlier.
  let last: Promise<void> = Promise.resolve();
  for await (const { filmSeconds, ...moment } of moments) {
    const before = last;
    const painted = painter.paint(moment);
    // Where the one before has failed, nobody waits for it.
    painted.catch(() => {});
    last = before.then(async () => {
      // The encoder's times are in microseconds: 0.04 seconds become 40,000.
      await encoder.addFrame(await painted, filmSeconds * 1_000_000);
      report();
    });
    last.catch(() => {});
    // Holds the reading back, so that no more than two pictures are on their way at once. A
    // failure of the one before also surfaces here and ends the loop.
    await before;
  }
  // The loop has waited only for the picture before the last.
  await last;
}
