/*
 * Draws the strip above the dashboard figures: competition and date, both teams around the score,
 * and the part of the match that is counted. The match itself is read from the match context by
 * the header and again by each team block, so only the choice of videos arrives through props.
 * That choice has two halves: the caller holds whether the whole match counts, the video source
 * holds which video is shown, and one menu entry may change both. Below 1200px the grid has three
 * columns, and order classes move the competition and the video to a second row.
 */
import { ChevronDown, Film } from 'lucide-react';
import { Menu } from '../core/controls/Menu';
import { cx } from '../core/cx';
import type { TeamSide } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { resultSides } from '../model/matchResult';
import { shortTeamNames } from '../model/teamNames';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';
import { useOneOfSeveralVideos } from '../session/videos/countedVideo';
import { useVideoSource } from '../session/videos/VideoSourceProvider';
import { shownVideoLabel } from '../session/videos/videoLabels';

/**
 * The caller owns this flag. The header shows it and reports a wish to change it, but keeps no
 * copy.
 */
export interface WholeMatchChoice {
  /** The figures are about all videos. */
  isWholeMatch: boolean;
  /**
   * Gets true from the entry for the whole match and false from the entry of a video, even when
   * that video is already the shown one.
   */
  onWholeMatch: (isWhole: boolean) => void;
}

/**
 * countsAll wins over isWholeMatch: with it the header shows a fixed text without a menu, and
 * onWholeMatch is not called.
 */
interface MatchHeaderProps extends WholeMatchChoice {
  /** The figures below are always about all videos. */
  countsAll: boolean;
}

/** Who plays, how it stands, and which part of the match the figures below are about. */
export function MatchHeader(shown: MatchHeaderProps) {
  const match = useMatchPart('match');
  // The parts come in the order home, sign, away. They are separate flex items, so in a page that
  // runs right to left they turn round together with the team blocks and each score stays beside
  // its team.
  const [home, sign, away] = resultSides(match);
  // Either may be empty, and the dot is drawn only between two values. With neither, the paragraph
  // still fills its grid column on wide screens and is hidden on narrow ones.
  const { competition, date } = match;
  return (
    <header className="grid min-h-15 grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-x-4 py-1.5 text-xs min-[1200px]:grid-cols-[minmax(0,0.8fr)_minmax(0,1fr)_auto_minmax(0,1fr)_minmax(0,0.8fr)]">
      <p className="flex min-w-0 gap-1.5 text-muted-foreground max-[1199px]:order-4 max-[1199px]:col-span-2 max-[1199px]:empty:hidden">
        {competition && (
          <bdi className="truncate" title={competition}>
            {competition}
          </bdi>
        )}
        {competition && date && <span>•</span>}
        {date && (
          <bdi dir="ltr" className="whitespace-nowrap">
            {date}
          </bdi>
        )}
      </p>
      <Team side="home" />
      <p className="flex gap-1.5 whitespace-nowrap font-semibold text-[1.75rem] tabular-nums leading-8">
        <span className="text-primary-text">{home}</span>
        <span className="font-normal text-muted-foreground">{sign}</span>
        <span className="text-danger-text">{away}</span>
      </p>
      <Team side="away" />
      <ShownVideo {...shown} />
    </header>
  );
}

/**
 * The two sides mirror each other: the home block is reversed, so both round badges stand next to
 * the score.
 */
function Team({ side }: { side: TeamSide }) {
  const { lang } = useLang();
  const pick = usePick();
  const match = useMatchPart('match');
  const isHome = side === 'home';
  const name = translatePositionWord((isHome ? match.homeTeam : match.awayTeam).name, lang);
  // Where the short name equals the full one, the small line below shows only the role instead of
  // repeating the name.
  const short = shortTeamNames(match, lang)[side];
  const role = isHome ? pick('Home', 'المضيف') : pick('Away', 'الضيف');
  return (
    <div className={cx('flex min-w-0 items-center gap-3', isHome && 'flex-row-reverse text-end')}>
      <span
        className={cx(
          'grid h-8 min-w-8 max-w-24 shrink-0 place-items-center rounded-full border-2 px-1.5 font-semibold text-2xs',
          isHome ? 'border-primary' : 'border-destructive',
        )}
      >
        <bdi className="max-w-full truncate">{short}</bdi>
      </span>
      <div className="min-w-0">
        <p className={cx('flex font-semibold text-lg leading-5', isHome && 'justify-end')} title={name}>
          <bdi className="truncate">{name}</bdi>
        </p>
        <p className="truncate text-2xs text-muted-foreground">
          {short !== name && (
            <>
              <bdi>{short}</bdi>
              {' · '}
            </>
          )}
          {role}
        </p>
      </div>
    </div>
  );
}

/** Which of several videos the figures count; another one can be chosen here. */
function ShownVideo({ countsAll, isWholeMatch, onWholeMatch }: MatchHeaderProps) {
  const { lang } = useLang();
  const pick = usePick();
  const { videos, selectVideo } = useVideoSource();
  // Without a value here there is no choice of videos to show, and the part stays blank.
  const shown = useOneOfSeveralVideos();
  const wholeMatch = pick('Whole match', 'المباراة كاملة');
  // The blank span holds the last column of the wide grid, which keeps the score centred. On
  // narrow screens it is hidden, as it would take a cell for nothing.
  if (!shown) return <span className="max-[1199px]:hidden" />;
  if (countsAll) {
    return (
      <p className="flex min-w-0 items-center justify-end gap-1.5 max-[1199px]:order-5">
        <Film className="size-4 shrink-0" aria-hidden />
        <span className="truncate">{wholeMatch}</span>
      </p>
    );
  }
  // One tick at a time: while the whole match counts no video is ticked, although one of them is
  // still the shown one.
  return (
    <div className="flex min-w-0 justify-end max-[1199px]:order-5">
      <Menu
        align="end"
        trigger={
          <button
            type="button"
            title={pick('What the figures count. Choose another', 'ما تحسبه الأرقام. اختر غيره')}
            className="flex h-7 min-w-0 items-center gap-1.5 rounded-sm px-2 hover:bg-foreground/6"
          >
            <Film className="size-4 shrink-0" aria-hidden />
            <span className="truncate">
              {isWholeMatch ? (
                wholeMatch
              ) : (
                <>
                  {pick('Video', 'الفيديو')}: <bdi>{shownVideoLabel(shown.label, lang)}</bdi>
                </>
              )}
            </span>
            <ChevronDown className="size-3.5 shrink-0 text-muted-foreground" aria-hidden />
          </button>
        }
        items={[
          { label: wholeMatch, checked: isWholeMatch, onSelect: () => onWholeMatch(true) },
          ...videos.map(({ id, label }) => ({
            label: <bdi>{shownVideoLabel(label, lang)}</bdi>,
            checked: !isWholeMatch && id === shown.id,
            // The flag is cleared first in either case. With video A shown and the whole match
            // counted, choosing A only clears the flag, while choosing B also selects B.
            onSelect: () => {
              onWholeMatch(false);
              if (id !== shown.id) selectVideo(id);
            },
          })),
        ]}
      />
    </div>
  );
}
