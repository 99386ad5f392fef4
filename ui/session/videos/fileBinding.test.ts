import { expect, test } from 'vitest';
import { bindingOfFile } from './fileBinding';
import type { MatchVideo } from './matchVideos';

const slot = (id: string, fileName: string | null = `${id}.mp4`, signature: string | null = null) =>
  ({ id, label: id, fileName, fileSize: 1, duration: 1, signature }) satisfies MatchVideo;

const [one, two] = [slot('one'), slot('two')];
const emptyLive = slot('live', 'LIVE_CAMERA', 'live:camera-source');
const recordedLive = slot('live', 'live-tag-live-1.webm', 'live:camera-source');

test.each([
  { name: 'the active slot before another', matching: [one, two], active: two, binding: ['active', 'two'] },
  { name: 'the first other slot', matching: [one, two], active: emptyLive, binding: ['other', 'one'] },
  { name: 'an unknown file as a recording', matching: [], active: emptyLive, binding: ['recording', 'live'] },
  { name: 'never over a recording', matching: [], active: recordedLive, binding: ['newSlot'] },
  {
    name: 'the recording that is not on this computer',
    matching: [],
    active: recordedLive,
    isMissing: true,
    binding: ['recording', 'live'],
  },
  { name: 'a new slot', matching: [], active: one, binding: ['newSlot'] },
  {
    name: 'the slot whose file was renamed before its signature was stored',
    matching: [],
    active: one,
    isMissing: true,
    binding: ['active', 'one'],
  },
  {
    name: 'a new slot, when the missing file had another size',
    matching: [],
    active: { ...one, fileSize: 2 },
    isMissing: true,
    binding: ['newSlot'],
  },
  {
    name: 'a new slot, when the missing file is known to be another',
    matching: [],
    active: { ...one, signature: 'sha:1|dur:1|size:1' },
    isMissing: true,
    binding: ['newSlot'],
  },
  {
    name: 'the place of a file that never played',
    matching: [],
    active: { ...one, duration: null },
    isUnplayable: true,
    binding: ['inPlaceOf', 'one'],
  },
  {
    name: 'a new slot beside one that has played',
    matching: [],
    active: one,
    isUnplayable: true,
    binding: ['newSlot'],
  },
  { name: 'nothing without a user', matching: [], active: one, signedIn: false, binding: ['refused'] },
])(
  'a picked file goes to: $name',
  ({ matching, active, isUnplayable = false, isMissing = false, signedIn = true, binding }) => {
    const found = bindingOfFile({ size: 1, matching, active, isUnplayable, isMissing, signedIn });
    expect([found.to, 'slot' in found ? found.slot.id : undefined].filter(Boolean)).toEqual(binding);
  },
);
