import { CircleAlert, CircleCheck, Info, LoaderCircle, TriangleAlert } from 'lucide-react';
import { useEffect } from 'react';
import { cx } from '../cx';
import { useStore } from '../store';
import { useLang } from '../texts/lang';
import { noticeInLine, noticeTexts, openNoticeLine, pressActionInLine } from '../texts/notice';

const ICONS = {
  success: <CircleCheck className="text-success" />,
  info: <Info />,
  warning: <TriangleAlert className="text-warning" />,
  error: <CircleAlert />,
  loading: <LoaderCircle className="animate-spin" />,
};

/** Some texts bring a sign of their own: "✓ Pass", "● Pass recording...". */
const SIGN = /^[^\p{L}\p{N}]*\p{So}/u;

/** While it stands on the screen all notices show here. A long one takes a second line of the same row. */
export function NoticeLine({ className }: { className?: string }) {
  const { lang, dir } = useLang();
  const notice = useStore(noticeInLine, (now) => now);
  useEffect(openNoticeLine, []);
  const texts = notice && noticeTexts(notice, lang);
  return (
    <div
      role="status"
      dir={dir}
      className={cx(
        'flex min-w-0 items-center justify-center gap-1.5 text-xs leading-[0.8125rem] [&_svg]:size-3.5 [&_svg]:shrink-0',
        notice?.kind === 'error' && 'text-danger-text',
        className,
      )}
    >
      {texts && (
        <>
          {!SIGN.test(texts.title) && ICONS[notice.kind]}
          {/* The room below is for letters such as "g" and "ج", which the short line would cut. */}
          <span
            title={[texts.title, texts.description].filter(Boolean).join('\n')}
            className="-mb-1 line-clamp-2 text-balance pb-1"
          >
            {/* In the direction of the interface, also where a Latin name begins the sentence. */}
            <bdi dir={dir} className="font-medium">
              {texts.title}
            </bdi>
            {texts.description && '\u00a0· '}
            <bdi dir={dir} className="opacity-85">
              {texts.description}
            </bdi>
          </span>
          {texts.action && (
            // Its hit area reaches over the text's line, whose height stays.
            <button
              type="button"
              onClick={pressActionInLine}
              className="-my-1.5 shrink-0 whitespace-nowrap rounded-sm px-1.5 py-1.5 font-medium text-primary-text underline-offset-4 hover:underline focus-visible:-outline-offset-2"
            >
              {texts.action}
            </button>
          )}
        </>
      )}
    </div>
  );
}
