import { openHiddenCopy } from '../../core/video/hiddenVideo';
import { calibrationVideoKey, loadPitchCalibration } from '../../drawing/pitch/calibrationStore';
import type { PitchCalibration } from '../../drawing/pitch/pitchCalibration';
import { fileAddress, type SlotSource } from '../videos/slotSource';

/** The calibration of a video that is not on screen. A copy tells the name under which it is kept. */
export async function slotCalibration(source: SlotSource): Promise<PitchCalibration | null> {
  if ('missing' in source) return null;
  const src = 'url' in source ? source.url : fileAddress(source.file);
  const { copy, close } = await openHiddenCopy({ src, crossOrigin: null }, 0);
  const calibration = loadPitchCalibration(calibrationVideoKey(copy));
  close();
  if (src.startsWith('blob:')) URL.revokeObjectURL(src);
  return calibration;
}
