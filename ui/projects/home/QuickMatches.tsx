/*
 * Offers up to two cards that start a match at once, one for tagging and one for analysis. A click
 * creates the match for the chosen sport and view, and then opens it if the user is still on this
 * screen. `starting` is shared by the cards: while one is at work all are disabled, and the
 * working one shows a spinner.
 */
import { ArrowRight, type LucideIcon, PenTool, Tag } from 'lucide-react';
import { useState } from 'react';
import { Spinner } from '../../core/controls/Spinner';
import type { Sport } from '../../core/data/records';
import { takeInitialWorkspaceTab, type WorkspaceView } from '../../core/settings/workspaceTab';
import { usePick } from '../../core/texts/lang';
import { useFailureToast } from '../../core/texts/useFailureToast';
import { useIsOnScreen } from '../useIsOnScreen';
import { QuickMatchArt } from './QuickMatchArt';
import { type QuickView, startQuickMatch } from './quickMatch';

interface QuickMatchesProps {
  userId: string;
  views: readonly WorkspaceView[];
  sport: Sport;
  onOpenMatch: (matchId: string) => void;
}

export function QuickMatches({ userId, views, sport, onOpenMatch }: QuickMatchesProps) {
  const pick = usePick();
  const reportFailure = useFailureToast();
  const isOnScreen = useIsOnScreen();
  // The view being started, or null when idle. It is not a plain flag, since the cards need to
  // know which of them gets the spinner.
  const [starting, setStarting] = useState<QuickView | null>(null);

  async function start(view: QuickView) {
    // Set before the first await, so that the cards are disabled while the match is being created
    // and a second click does not create another.
    setStarting(view);
    try {
      const matchId = await startQuickMatch(userId, sport, view);
      // Creating the match takes time, and the user may have gone elsewhere by then. They are not
      // pulled back: the match is not opened, and the initial workspace tab is taken with its
      // value dropped.
      if (isOnScreen()) onOpenMatch(matchId);
      else takeInitialWorkspaceTab();
    } catch (error) {
      reportFailure(error, 'Could not start the match', 'تعذّر بدء المباراة');
    }
    // Reached after success and failure alike, because the catch above does not throw again. The
    // cards can then be used once more.
    setStarting(null);
  }

  // Collects the props that both cards share and ties the click to the view of the card.
  const card = (view: QuickView) => ({ view, sport, starting, onStart: () => start(view) });
  // When neither view is offered the grid has no children, and `empty:hidden` removes it, so it
  // leaves no extra gap in the column of the home screen.
  return (
    <div className="grid grid-cols-[repeat(auto-fit,minmax(min(100%,22rem),1fr))] gap-3 empty:hidden">
      {views.includes('tag') && (
        <QuickMatchCard
          {...card('tag')}
          icon={Tag}
          title={pick('Quick match · Tag', 'مباراة سريعة · تاج')}
          text={pick(
            'Start a scratch match to code events on video',
            'ابدأ مباراة فورية لتسجيل الأحداث على الفيديو',
          )}
          action={pick('Start tagging', 'ابدأ التاج')}
        />
      )}
      {views.includes('analysis') && (
        <QuickMatchCard
          {...card('analysis')}
          icon={PenTool}
          title={pick('Quick match · Analysis', 'مباراة سريعة · تحليل')}
          text={pick(
            'Scratch match for telestration and clip presentation',
            'مباراة فورية للرسم التكتيكي وعرض المقاطع',
          )}
          action={pick('Start analysis', 'ابدأ التحليل')}
        />
      )}
    </div>
  );
}

interface QuickMatchCardProps {
  view: QuickView;
  sport: Sport;
  /** The card that is starting a match; all wait for it. */
  starting: QuickView | null;
  icon: LucideIcon;
  title: string;
  text: string;
  action: string;
  onStart: () => void;
}

function QuickMatchCard({
  view,
  sport,
  starting,
  icon: Icon,
  title,
  text,
  action,
  onStart,
}: QuickMatchCardProps) {
  // Any start disables the card, but the spinner needs `starting` to equal its own view. The text
  // takes 56% of the width and the picture up to half, so they can overlap. The text lies above,
  // and the mask fades the picture out on that side. In right-to-left layouts the picture is
  // mirrored together with its mask, so the faded side still faces the text.
  return (
    <button
      type="button"
      onClick={onStart}
      disabled={starting !== null}
      className="group relative flex min-h-40 overflow-hidden rounded-xl border bg-card text-start transition-colors hover:border-primary/60 disabled:cursor-default"
    >
      <span className="relative z-10 flex w-[56%] flex-col p-4">
        <span className="mb-3 grid size-9 place-items-center rounded-lg bg-primary/16 text-primary-text">
          <Icon className="size-4.5" aria-hidden />
        </span>
        <span className="font-semibold text-lg">{title}</span>
        <span className="mt-0.5 text-pretty text-muted-foreground">{text}</span>
        <span className="mt-auto flex items-center gap-1.5 pt-3 font-medium text-primary-text">
          {action}
          {starting === view ? (
            <Spinner className="text-current" />
          ) : (
            <ArrowRight
              className="size-4 transition-transform group-hover:translate-x-0.5 rtl:rotate-180 rtl:group-hover:-translate-x-0.5"
              aria-hidden
            />
          )}
        </span>
      </span>
      {/* Attacks towards the card's outer end in both languages. */}
      <QuickMatchArt
        sport={sport}
        view={view}
        className="absolute inset-y-0 end-0 h-full w-1/2 max-w-80 opacity-90 transition-opacity [mask-image:linear-gradient(to_right,transparent_5%,rgb(0_0_0/0.25)_25%,rgb(0_0_0/0.8)_55%,black_75%)] group-hover:opacity-100 rtl:-scale-x-100"
      />
    </button>
  );
}
