import { Upload } from 'lucide-react';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';

interface EmptyVideoProps {
  /** Left out where nothing can be picked. */
  onPick?: () => void;
  isDraggedOver: boolean;
}

export function EmptyVideo({ onPick, isDraggedOver }: EmptyVideoProps) {
  const { dir } = useLang();
  const pick = usePick();
  return (
    <>
      <svg
        viewBox="0 0 105 68"
        aria-hidden
        className="absolute inset-0 m-auto h-4/5 w-4/5 fill-none stroke-[0.4] stroke-white/12"
      >
        <rect x="0.5" y="0.5" width="104" height="67" />
        <path d="M52.5 0.5v67" />
        <circle cx="52.5" cy="34" r="9.15" />
      </svg>
      {onPick && (
        <button
          type="button"
          dir={dir}
          onClick={onPick}
          className={cx(
            'absolute inset-3 m-auto flex max-h-56 max-w-md flex-col items-center justify-center gap-2 rounded-xl border border-dashed p-4 text-center text-white transition-colors',
            isDraggedOver
              ? 'border-primary bg-primary/25'
              : 'border-white/25 bg-black/35 hover:border-white/50',
          )}
        >
          <Upload className="size-6 text-primary" aria-hidden />
          <strong className="font-semibold text-base">
            {pick('Upload a video to draw on it', 'ارفع فيديو للرسم عليه مباشرة')}
          </strong>
          <span className="text-white/70 text-xs">
            {pick(
              'Pick a file or drag it here — then draw and export clips from Analysis.',
              'اختر ملفاً أو اسحبه هنا — ثم ارسم وأصدّر المقاطع من واجهة التحليل.',
            )}
          </span>
          <span className="mt-1 rounded-md bg-primary px-3 py-1 font-medium text-primary-foreground">
            {pick('Choose video', 'اختيار فيديو')}
          </span>
        </button>
      )}
    </>
  );
}
