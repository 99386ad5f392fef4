/*
 * Fills the player's picture area while there is no video: a dark ground with a line and a circle,
 * and over it one large button that opens the picker. The state of the video source goes through
 * emptyVideoTexts, which gives a title and a text in English and Arabic, and usePick chooses
 * between the two. Without onPick only the drawing is left, since the texts live inside the
 * button.
 */
import { Upload } from 'lucide-react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { useVideoSource } from '../videos/VideoSourceProvider';
import { emptyVideoTexts } from './emptyVideoTexts';

interface EmptyVideoProps {
  isAnalysis: boolean;
  /** Left out where nothing can be picked. */
  onPick?: () => void;
  /**
   * Only turns on the dashed border and the tint of the button. No drag or drop is handled here,
   * so the parent has to track it, and without onPick the flag shows nothing.
   */
  isDraggedOver: boolean;
}

/** The place of the picture while there is none: a pitch that takes the video. */
export function EmptyVideo({ isAnalysis, onPick, isDraggedOver }: EmptyVideoProps) {
  const { dir } = useLang();
  const pick = usePick();
  const { sourceStatus: status, missing, expectedVideoName: name } = useVideoSource();
  const { title, text } = emptyVideoTexts({ isAnalysis, status, missing, name });
  return (
    <div className="absolute inset-0 grid place-items-center bg-[#1c3325] text-[#eef3ee]">
      <svg
        viewBox="0 0 160 90"
        aria-hidden
        className="absolute size-full fill-none stroke-[0.35] stroke-white/30"
      >
        <path d="M80 -60V11M80 79V150" />
        <circle cx="80" cy="45" r="34" />
      </svg>
      {onPick && (
        <button
          type="button"
          dir={dir}
          onClick={onPick}
          className={cx(
            'group absolute inset-2 grid place-content-center rounded-lg border-2 border-transparent border-dashed text-center',
            isDraggedOver && 'border-primary bg-primary/20',
          )}
        >
          {/* In a small window the pitch fades behind the text. */}
          <span className="grid justify-items-center gap-3 bg-[#1c3325] shadow-[0_0_12px_10px_#1c3325]">
            <strong className="max-w-md text-balance font-semibold text-xl wrap-anywhere">
              {pick(title.en, title.ar)}
            </strong>
            <span className="-mt-2 max-w-80 text-balance text-sm opacity-80">{pick(text.en, text.ar)}</span>
            <span className="flex h-10 items-center gap-2 rounded-md bg-[#78b396] px-4.5 font-medium text-[#0f1a15] text-base group-hover:bg-[#8cc3a8]">
              <Upload className="size-4" aria-hidden />
              {pick('Choose video', 'اختيار فيديو')}
            </span>
          </span>
        </button>
      )}
    </div>
  );
}
