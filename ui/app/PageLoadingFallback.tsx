/** Stands in while a page's code loads, and while the gate waits for an answer. */
export function PageLoadingFallback() {
  return (
    <div
      role="status"
      className="flex h-full items-center justify-center bg-background text-muted-foreground text-xl"
    >
      …
    </div>
  );
}
