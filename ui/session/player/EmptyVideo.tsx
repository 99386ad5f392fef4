import { Upload } from 'lucide-react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';

interface EmptyVideoProps {
  /** On the analysis screen, where a video is wanted for drawing. */
  isAnalysis: boolean;
  /** Left out where nothing can be picked. */
  onPick?: () => void;
  isDraggedOver: boolean;
}

/** The place of the picture while there is none: a pitch that takes the video. */
export function EmptyVideo({ isAnalysis, onPick, isDraggedOver }: EmptyVideoProps) {
  const { dir } = useLang();
  const pick = usePick();
  return (
    <div className="absolute inset-0 grid place-items-center bg-[#1c3325] text-[#eef3ee]">
      {/* Its lines end where the text begins. */}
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
            'group absolute inset-2 grid place-content-center justify-items-center gap-3 rounded-lg border-2 border-transparent border-dashed text-center',
            isDraggedOver && 'border-primary bg-primary/20',
          )}
        >
          <strong className="max-w-lg text-balance font-semibold text-xl">
            {isAnalysis
              ? pick('Upload a video to draw on it', 'ارفع فيديو للرسم عليه مباشرة')
              : pick('Drop the match video here, then tag', 'أفلت فيديو المباراة هنا، ثم ابدأ التاج')}
          </strong>
          <span className="-mt-2 max-w-80 text-balance text-sm opacity-80">
            {pick(
              'Pick a file or drag it here — then draw and export clips from Analysis.',
              'اختر ملفاً أو اسحبه هنا — ثم ارسم وأصدّر المقاطع من واجهة التحليل.',
            )}
          </span>
          <span className="flex h-10 items-center gap-2 rounded-md bg-[#78b396] px-4.5 font-medium text-[#0f1a15] text-base group-hover:bg-[#8cc3a8]">
            <Upload className="size-4" aria-hidden />
            {pick('Choose video', 'اختيار فيديو')}
          </span>
        </button>
      )}
    </div>
  );
}
