import { type ReactNode, Suspense } from 'react';
import { Spinner } from '../../core/controls/Spinner';
import { useLang } from '../../core/texts/lang';
import { HomeSidebar, type HomeSidebarProps } from './HomeSidebar';

/** The menu of the application beside a screen. It stays on the left in both languages. */
export function HomeFrame({ children, ...menu }: HomeSidebarProps & { children: ReactNode }) {
  const { dir } = useLang();
  return (
    <div dir="ltr" className="flex h-full bg-background">
      <HomeSidebar {...menu} />
      <div dir={dir} className="min-w-0 flex-1 overflow-y-auto">
        <Suspense fallback={<Spinner className="flex justify-center py-20" />}>{children}</Suspense>
      </div>
    </div>
  );
}
