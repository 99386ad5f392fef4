import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { saveAndReload } from '../page/chunkReload';
import { Button } from './Button';
import { ErrorCatcher } from './ErrorCatcher';

interface PanelErrorBoundaryProps {
  /** Names the panel in both languages, such as "تعذر فتح واجهة التاج / Tag could not be shown". */
  label?: string;
  children: ReactNode;
}

/** Around one view, tab or report, so that the rest of the screen goes on working without it. */
export function PanelErrorBoundary({
  label = 'تعذر عرض هذا القسم / This panel could not be shown',
  children,
}: PanelErrorBoundaryProps) {
  return (
    <ErrorCatcher
      logText="Panel render failed"
      card={({ message, stale }) => (
        <div role="alert" className="flex h-full flex-col items-center justify-center gap-3 p-6 text-center">
          <TriangleAlert className="size-6 text-warning" aria-hidden />
          <p className="font-medium text-base">{label}</p>
          {stale && (
            <p className="text-muted-foreground">
              تم تحديث التطبيق — اضغط إعادة التحميل لجلب الملفات الجديدة. / App updated — reload for the new
              build.
            </p>
          )}
          <pre
            dir="ltr"
            className="max-h-32 max-w-full overflow-auto whitespace-pre-wrap rounded-md bg-muted px-3 py-2 font-mono text-muted-foreground text-xs"
          >
            {message}
          </pre>
          <Button onClick={saveAndReload}>إعادة التحميل / Reload</Button>
        </div>
      )}
    >
      {children}
    </ErrorCatcher>
  );
}
