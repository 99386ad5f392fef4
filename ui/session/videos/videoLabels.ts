import type { Language } from '../../core/data/records';
import { textFor } from '../../core/texts/lang';
import type { MatchVideo } from './matchVideos';

/** Of a live slot that has no recording yet. */
export const LIVE_CAMERA_LABEL = 'Live Camera';
const RECORDING = 'Live Recording';

const GIVEN_LABELS_AR: Record<string, string> = {
  Video: 'فيديو',
  [LIVE_CAMERA_LABEL]: 'الكاميرا المباشرة',
  [RECORDING]: 'التسجيل المباشر',
};

/** A label that the application has given is stored in English, and read in the user's language. */
export function shownVideoLabel(label: string, lang: Language): string {
  const [, name = '', number = ''] = label.match(/^(.*?)( \d+)?$/s) ?? [];
  const arabic = lang === 'ar' && Object.hasOwn(GIVEN_LABELS_AR, name) && GIVEN_LABELS_AR[name];
  return arabic ? arabic + number : label;
}

/** In place of a video's label, for figures that count all videos. */
export const WHOLE_MATCH_LABEL = 'Whole match';

/** "Video: Video 2", or "Whole match". `enclosed` keeps the video's name from mixing with the words around it. */
export function countedVideoText(label: string, lang: Language, enclosed = (name: string) => name): string {
  if (label === WHOLE_MATCH_LABEL) return textFor(lang, label, 'المباراة كاملة');
  return `${textFor(lang, 'Video', 'الفيديو')}: ${enclosed(shownVideoLabel(label, lang))}`;
}

const labelsOf = (videos: readonly MatchVideo[]) => new Set(videos.map(({ label }) => label));

/** The wanted label, which a video that comes back had before; else the next number that no other video has. */
export function freeVideoLabel(videos: readonly MatchVideo[], wanted?: string): string {
  const taken = labelsOf(videos);
  if (wanted && !taken.has(wanted)) return wanted;
  let number = taken.size + 1;
  while (taken.has(`Video ${number}`)) number += 1;
  return `Video ${number}`;
}

/** Each session of a match has a recording of its own. */
export function freeRecordingLabel(others: readonly MatchVideo[]): string {
  const taken = labelsOf(others);
  let label = RECORDING;
  for (let number = 2; taken.has(label); number += 1) label = `${RECORDING} ${number}`;
  return label;
}
