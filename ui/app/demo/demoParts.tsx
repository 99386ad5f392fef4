import { ArrowLeft } from 'lucide-react';
import { Direction } from 'radix-ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router-dom';
import { BrandLogo } from '../../core/controls/brand';
import { showNotice } from '../../core/texts/notice';
import { scoreText } from '../../model/format';
import { ratingColor } from '../../model/ratings/scoreBands';

/** The demo pages are in English only. */
export const say = (kind: 'info' | 'success', text: string) => showNotice({ kind, en: text, ar: text });

export const linkLook =
  'flex items-center gap-1.5 rounded-sm text-primary-text text-sm underline-offset-4 hover:underline';

/** A page that is open to everybody, without the application around it. */
export const DemoPage = ({ children }: { children: ReactNode }) => (
  <Direction.Provider dir="ltr">
    <main lang="en" dir="ltr" className="h-full overflow-y-auto bg-background">
      <div className="mx-auto flex max-w-6xl flex-col gap-4 px-6 py-6">
        <div className="flex items-center gap-4">
          <BrandLogo wordmark />
          <Link to="/" className={linkLook}>
            <ArrowLeft className="size-4" aria-hidden />
            Back
          </Link>
        </div>
        {children}
      </div>
    </main>
  </Direction.Provider>
);

export const Rating = ({ value }: { value: number | null }) => (
  // The colours of the ratings are light: they need a dark ground.
  <span
    className="rounded-md bg-[#0f0f0f] px-2 py-1 font-bold tabular-nums"
    style={{ color: ratingColor(value ?? 0) }}
  >
    {scoreText(value)}
  </span>
);
