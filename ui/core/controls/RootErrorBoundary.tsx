/*
 * The last resort when rendering fails: a full page with an explanation, the error's message
 * folded away and a button to reload. ErrorCatcher catches the error and hands its message to
 * ErrorCard, along with whether it came from a stale chunk.
 */
import type { ReactNode } from 'react';
import { saveAndReload } from '../page/chunkReload';
import { Button } from './Button';
import { ErrorCatcher } from './ErrorCatcher';

/**
 * Shown when the error is a stale chunk; any other error gets the pair below. Each line sets its
 * direction by its own text.
 */
const STALE = [
  'تم تحديث التطبيق — أعد التحميل لجلب النسخة الجديدة.',
  'The app was updated. Reload to fetch the latest build.',
];
const BROKEN = [
  'حدث خطأ أثناء تحميل الواجهة. أعد تحميل التطبيق للمتابعة.',
  'The interface could not be loaded. Reload the app to continue.',
];

/**
 * ErrorCatcher calls this as a plain function from a class's render, not as an element, so hooks
 * cannot be used in here.
 */
function ErrorCard({ message, stale }: { message: string; stale: boolean }) {
  return (
    <main className="grid min-h-dvh place-items-center bg-background p-6 text-foreground">
      <div
        role="alert"
        className="w-full max-w-md space-y-3 rounded-lg border bg-card p-6 text-center shadow-xl"
      >
        <h1 dir="auto" className="font-semibold text-lg">
          تعذر فتح Brellik System
        </h1>
        {(stale ? STALE : BROKEN).map((line) => (
          <p key={line} dir="auto" className="text-muted-foreground">
            {line}
          </p>
        ))}
        <details className="text-start">
          <summary className="text-muted-foreground text-xs">تفاصيل الخطأ / Error details</summary>
          <pre dir="ltr" className="mt-2 max-h-40 overflow-auto rounded-md bg-muted p-3 text-xs">
            {message}
          </pre>
        </details>
        <Button variant="primary" onClick={saveAndReload}>
          إعادة التحميل / Reload
        </Button>
      </div>
    </main>
  );
}

/** Around everything, the language and the theme included: its texts stand in both languages. */
export function RootErrorBoundary({ children }: { children: ReactNode }) {
  return (
    <ErrorCatcher logText="Brellik System render failed" card={ErrorCard}>
      {children}
    </ErrorCatcher>
  );
}
