import { cx } from '../cx';

/** Names and colours that screens and reports share. The colours also give report elements their meaning. */
export const BRAND = {
  name: 'Brellik System',
  tagline: { en: 'Tag · Analyse · Win', ar: 'سجّل · حلّل · انتصر' },
  primary: '#AEE51A',
  primaryDeep: '#8BC412',
  secondary: '#0F0F0F',
  accent: '#AEE51A',
  neon: '#C8F04A',
  danger: '#E06666',
  warning: '#E8C547',
  slate: '#000000',
  away: '#E06666',
  /** Blue, not green: it has to stand out on the grass. */
  success: '#0000FF',
  failStrong: '#FF0000',
  goal: '#FFD700',
  keyPass: '#FFFF00',
  chartFocus: '#AEE51A',
  brandText: '#AEE51A',
  gradientCss: 'linear-gradient(135deg,#AEE51A 0%,#8BC412 100%)',
  coverCss: '#FFFFFF',
  pitch: { grass: '#47832D', line: 'rgba(255,255,255,0.95)', empty: '#5A9A40' },
  report: {
    page: '#FFFFFF',
    inset: '#F5F5F5',
    raised: '#EEEEEE',
    text: '#111111',
    cardCss: '#FFFFFF',
    headerCss: '#FFFFFF',
    emptyCss: '#E8E8E8',
  },
};

/** Heights in pixels. */
const WORDMARK = { sm: 32, md: 44, lg: 64 };
const MARK = { sm: 28, md: 36, lg: 48 };

interface BrandLogoProps {
  className?: string;
  /** The name beside the mark. */
  wordmark?: boolean;
  size?: 'sm' | 'md' | 'lg';
}

export function BrandLogo({ className, wordmark = false, size = 'sm' }: BrandLogoProps) {
  return (
    <span
      title={wordmark ? BRAND.name : undefined}
      className={cx('inline-flex shrink-0 items-center', className)}
    >
      {wordmark ? (
        <img
          src="/brand/brellik-logo-header.png?v=8"
          alt={BRAND.name}
          draggable={false}
          style={{ height: WORDMARK[size] }}
          // The name is white: on a light ground it turns black, and the green a little deeper.
          className="w-auto max-w-44 object-contain object-left rtl:translate-x-[16%] not-dark:[filter:invert(1)_hue-rotate(180deg)_brightness(2)]"
        />
      ) : (
        <img
          src="/brand/brellik-mark.png?v=8"
          alt={BRAND.name}
          draggable={false}
          width={MARK[size]}
          height={MARK[size]}
        />
      )}
    </span>
  );
}
