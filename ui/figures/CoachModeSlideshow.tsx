import { ArrowLeft, ArrowRight, MonitorPlay, X } from 'lucide-react';
import { Dialog } from 'radix-ui';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Button } from '../core/controls/Button';
import { useReturnFocus } from '../core/controls/useReturnFocus';
import { useLang, usePick } from '../core/texts/lang';
import { EnlargedSlide } from './EnlargedSlide';

export interface CoachSlide {
  id: string;
  title: string;
  node: ReactNode;
}

interface CoachModeSlideshowProps {
  /** Only the one in view is drawn. */
  slides: readonly CoachSlide[];
  open: boolean;
  onClose: () => void;
}

/** A report for the team talk: one part of it at a time, as large as the window. */
export function CoachModeSlideshow({ slides, open, onClose }: CoachModeSlideshowProps) {
  const isEmpty = slides.length === 0;

  useEffect(() => {
    if (!open || !isEmpty) return;
    const closeUnseen = ({ key }: { key: string }) => key === 'Escape' && onClose();
    window.addEventListener('keydown', closeUnseen);
    return () => window.removeEventListener('keydown', closeUnseen);
  }, [open, isEmpty, onClose]);

  return (
    <Dialog.Root open={open && !isEmpty} onOpenChange={(stillOpen) => !stillOpen && onClose()}>
      <Dialog.Portal>
        {/* Below the clips of a figure, which are below the player. */}
        <Dialog.Overlay className="dark fixed inset-0 z-30 animate-appear bg-background/97 text-foreground backdrop-blur-sm">
          <Stage slides={slides} onClose={onClose} />
        </Dialog.Overlay>
      </Dialog.Portal>
    </Dialog.Root>
  );
}

const STEPS: Readonly<Record<string, number>> = {
  ArrowDown: 1,
  PageDown: 1,
  ' ': 1,
  ArrowUp: -1,
  PageUp: -1,
};

/** Left and right go where the arrows on the buttons point. */
const SIDE_STEPS: Readonly<Record<'ltr' | 'rtl', Readonly<Record<string, number>>>> = {
  ltr: { ArrowRight: 1, ArrowLeft: -1 },
  rtl: { ArrowRight: -1, ArrowLeft: 1 },
};

const TYPED_IN = 'input, textarea, [contenteditable=true], [role=combobox]';

function Stage({ slides, onClose }: Omit<CoachModeSlideshowProps, 'open'>) {
  const { dir } = useLang();
  const pick = usePick();
  const { focusDialog, returnFocus } = useReturnFocus();
  const stage = useRef<HTMLDivElement>(null);
  const [wanted, setWanted] = useState(0);
  const last = slides.length - 1;
  const index = Math.min(wanted, last);
  const slide = slides[index];
  const move = (step: number) => setWanted(Math.min(last, Math.max(0, index + step)));

  // The button of the last step is off now, and would take the keys with it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each slide begins at its top, with the keys
  useEffect(() => {
    const focused = document.activeElement;
    if (focused === document.body || focused?.matches(':disabled')) stage.current?.focus();
  }, [index]);

  const onKeyDown = (event: KeyboardEvent) => {
    const target = event.target as HTMLElement;
    // A clip or a list above the slide hears its keys itself. Once it is closed, nothing has the focus for a moment.
    const dialogs = document.querySelectorAll('[role=dialog]');
    const isFree = target === document.body && dialogs[dialogs.length - 1] === stage.current;
    if ((!isFree && !stage.current?.contains(target)) || target.matches(TYPED_IN)) return;
    if (event.key === ' ' && target.matches('button, [role=button], summary')) return;
    const step = STEPS[event.key] ?? SIDE_STEPS[dir][event.key];
    if (!step || event.ctrlKey || event.metaKey || event.altKey) return;
    event.preventDefault();
    move(step);
  };
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  });

  return (
    <Dialog.Content
      ref={stage}
      data-modal
      dir={dir}
      aria-describedby={undefined}
      className="flex size-full flex-col outline-none"
      onOpenAutoFocus={focusDialog}
      onCloseAutoFocus={returnFocus}
    >
      <header className="flex h-12 shrink-0 items-center gap-3 px-4">
        <MonitorPlay className="size-4 shrink-0" aria-hidden />
        <Dialog.Title className="min-w-0 flex-1 truncate font-normal text-muted-foreground text-sm">
          <b className="font-semibold text-foreground">{pick('Coach Mode', 'وضع العرض')}</b>
          {' · '}
          {slide?.title}
        </Dialog.Title>
        <bdi dir="ltr" className="text-sm tabular-nums">
          {index + 1} / {slides.length}
        </bdi>
        <bdi dir="ltr" className="text-2xs text-muted-foreground max-md:hidden">
          ← → · Esc
        </bdi>
        <Button variant="ghost" size="sm" icon={<X />} onClick={onClose}>
          {pick('Close', 'إغلاق')}
        </Button>
      </header>
      <EnlargedSlide key={slide?.id}>{slide?.node}</EnlargedSlide>
      <footer className="flex h-16 shrink-0 items-center justify-center gap-3">
        <Button className="min-w-26" disabled={index === 0} onClick={() => move(-1)}>
          <ArrowLeft className="rtl:-scale-x-100" aria-hidden />
          {pick('Back', 'السابق')}
        </Button>
        <Button className="min-w-26" variant="primary" disabled={index === last} onClick={() => move(1)}>
          {pick('Next', 'التالي')}
          <ArrowRight className="rtl:-scale-x-100" aria-hidden />
        </Button>
      </footer>
    </Dialog.Content>
  );
}
