import { useEffect } from 'react';
import { useLocation } from 'react-router-dom';
import { isDesktop } from '../core/page/desktop';

// Inside the shell the route stands behind the "#", so the page's own path is home, also for a page from disk.
const homeAddress = () => (isDesktop() ? window.location.pathname : '/');

export function NotFoundPage() {
  const { pathname } = useLocation();
  useEffect(() => {
    console.error('404 Error: User attempted to access non-existent route:', pathname);
  }, [pathname]);

  return (
    <main
      lang="en"
      dir="ltr"
      className="flex min-h-full flex-col items-center justify-center gap-2 bg-muted p-6 text-center"
    >
      <h1 className="font-bold text-5xl">404</h1>
      <p className="text-lg text-muted-foreground">Oops! Page not found</p>
      <a
        href={homeAddress()}
        className="mt-3 rounded-sm font-medium text-primary underline underline-offset-4"
      >
        Return to Home
      </a>
    </main>
  );
}
