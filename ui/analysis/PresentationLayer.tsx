/*
 * Covers the window with the video player and the drawing overlay, under a slim bar with the title
 * and the controls. AnalysisView renders it in place of its panes, so mounting and unmounting
 * begin and end the presentation. The bar's buttons step through the drawings of the shared
 * drawing session and toggle playback, and the key captions come from the same command tables as
 * the shortcuts. Close, Escape and the overlay all leave through `onExit`. While mounted, it also
 * makes the page's other headers inert.
 */
import { MonitorPlay, Pause, Play, X } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { Button } from '../core/controls/Button';
import { keyName, useFreeKeys } from '../core/controls/keyCommands';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { eventSequenceLabel } from '../model/eventSequence';
import { formatClock } from '../model/format';
import { translateSequenceLabel } from '../model/uiLabels';
import { useDrawingSession } from '../session/drawings/DrawingSessionProvider';
import { useMatchPlaying } from '../session/MatchContext';
import { PLAYER_COMMANDS } from '../session/player/playerCommands';
import { useEventSequences } from '../session/useEventSequences';
import VideoPlayer from '../session/VideoPlayer';
import { AnalysisDrawingOverlay } from './overlay/AnalysisDrawingOverlay';
import { PRESENTING_COMMANDS } from './overlay/drawingKeys';

interface PresentationLayerProps {
  /**
   * Undefined when presenting starts without a selected event: the title is then a general one,
   * and the player gets no event to trim.
   */
  event: MatchEvent | undefined;
  onExit: () => void;
}

/**
 * A key's caption, kept left to right inside Arabic text as well.
 */
const Key = ({ children }: { children: string }) => (
  <kbd dir="ltr" className="rounded-xs bg-white/12 px-1.5 font-sans text-2xs leading-4">
    {children}
  </kbd>
);

/** The clip and its drawings over the whole window, to explain them to a team. Dark in every theme. */
export function PresentationLayer({ event, onExit }: PresentationLayerProps) {
  const { t, lang } = useLang();
  const pick = usePick();
  const { navigateDrawing } = useDrawingSession();
  const { isPlaying, togglePlaying } = useMatchPlaying();
  // Space leads to the next drawing.
  const playKey = useFreeKeys(PLAYER_COMMANDS.playPause).find((name) => name !== 'Space');
  // The numbering that lets the title name the event as the list does, with its number among its
  // like.
  const sequences = useEventSequences();
  // The drawings take the keys first, but are there only with a video.
  useEffect(() => {
    // Escape has to work here too, as without a video the overlay is not there to handle it.
    const onKeyDown = ({ key }: KeyboardEvent) => key === 'Escape' && onExit();
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [onExit]);
  // Lets the effect below tell this layer's own header from those of the page.
  const layer = useRef<HTMLDivElement>(null);
  // The bar of the match lies unseen behind the layer, where Tab would still go.
  useEffect(() => {
    // Effects run after the ref is set, so the layer's own bar is left out and its buttons keep
    // working. The headers are collected once, on mounting, and the same elements are released on
    // unmounting.
    const bars = [...document.querySelectorAll('header')].filter((bar) => !layer.current?.contains(bar));
    // An inert element takes neither focus nor clicks, and assistive technology skips it.
    for (const bar of bars) bar.inert = true;
    return () => {
      // Without this the bar of the match would stay unusable after the presentation.
      for (const bar of bars) bar.inert = false;
    };
  }, []);
  // The translated label and the event's time, joined by a dash.
  const title = event
    ? `${translateSequenceLabel(eventSequenceLabel(event, sequences), lang)} — ${formatClock(event.timestamp)}`
    : t('glintPresent');
  return (
    <div ref={layer} className="dark fixed inset-0 z-90 flex flex-col bg-[#050807] text-foreground">
      <header className="flex h-10 shrink-0 items-center gap-3 bg-[#0e1412] ps-3 pe-2">
        <MonitorPlay className="size-4 shrink-0" aria-hidden />
        <h1 className="truncate font-semibold">{title}</h1>
        <p className="min-w-0 flex-1 truncate text-center text-muted-foreground text-xs max-md:invisible">
          {t('glintPresentHint')}
        </p>
        {/* Earlier is left, as on the timeline. */}
        <div dir="ltr" className="flex">
          <Button
            size="sm"
            variant="ghost"
            title={t('glintPrevDrawing')}
            icon={<Key>{keyName(PRESENTING_COMMANDS.previous)}</Key>}
            onClick={() => navigateDrawing(-1)}
          >
            <span className="max-md:sr-only">{pick('Previous drawing', 'الرسم السابق')}</span>
          </Button>
          <Button
            size="sm"
            variant="ghost"
            aria-label={isPlaying ? pick('Pause', 'إيقاف مؤقت') : pick('Play', 'تشغيل')}
            icon={isPlaying ? <Pause className="fill-current" /> : <Play className="fill-current" />}
            onClick={togglePlaying}
          >
            {playKey && <Key>{playKey}</Key>}
          </Button>
          <Button size="sm" variant="ghost" title={t('glintNextDrawing')} onClick={() => navigateDrawing(1)}>
            <span className="max-md:sr-only">{pick('Next drawing', 'الرسم التالي')}</span>
            <Key>{keyName(PRESENTING_COMMANDS.next)}</Key>
          </Button>
        </div>
        <Button
          size="sm"
          variant="ghost"
          title={keyName(PRESENTING_COMMANDS.exit)}
          aria-label={pick('Close', 'إغلاق')}
          icon={<X />}
          onClick={onExit}
        >
          <Key>{keyName(PRESENTING_COMMANDS.exit)}</Key>
        </Button>
      </header>
      <div className="min-h-0 flex-1">
        <VideoPlayer
          presentationView
          hideLiveUpload
          trimEvent={event}
          overlay={
            <AnalysisDrawingOverlay selectedEvent={event} presentationActive onExitPresentation={onExit} />
          }
        />
      </div>
    </div>
  );
}
