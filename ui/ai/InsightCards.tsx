/*
 * Draws each insight of the narrative as a card that leads from fact to insight, with buttons for
 * the clips that support it. InsightCards receives all clips of the report, citedClips narrows
 * them down for each card, and a press hands the clip's eventId to onPlay. Headings follow the
 * interface, and what the model wrote is set in the language from WrittenIn.
 */
import { Play } from 'lucide-react';
import { useContext } from 'react';
import { Button } from '../core/controls/Button';
import { cx } from '../core/cx';
import { useLang, usePick } from '../core/texts/lang';
import { REPORT_CARD_CLASSES } from '../figures/reportCard';
import type { AnalysisInsight, VideoClipRef } from '../model/aiFacts/analysisResult';
import { subjectTypeLabel } from '../model/aiFacts/labels';
import { eventTimeText } from '../model/stats/matchTime';
import { Bullets, Written, WrittenIn } from './Written';

const CLIPS_SHOWN = 4;

/** The clips that an insight names, by place or by event, each once. What names none is left out. */
function citedClips(
  { clipIndexes = [], eventIds = [] }: Pick<AnalysisInsight, 'clipIndexes' | 'eventIds'>,
  clips: readonly VideoClipRef[],
): VideoClipRef[] {
  // Indexes count from zero into the clips of the whole report. An index past the end or an
  // unknown event gives undefined, which the filter drops, so a wrong reference costs a button and
  // not the card.
  const cited = [
    ...clipIndexes.map((index) => clips[index]),
    ...eventIds.map((id) => clips.find(({ eventId }) => eventId === id)),
  ].filter((clip) => clip !== undefined);
  // The Map keeps one clip per event, in the place where it was first named. With three clips,
  // indexes [2, 9] and the events of clips 2 and 0, cited holds 2, 2, 0 and the result is 2, 0.
  // The cut comes last, so that repeats don't use up places.
  return [...new Map(cited.map((clip) => [clip.eventId, clip])).values()].slice(0, CLIPS_SHOWN);
}

interface InsightCardsProps {
  insights: readonly AnalysisInsight[];
  clips: readonly VideoClipRef[];
  onPlay: (eventId: string) => void;
}

/**
 * The columns depend on the count: two insights stand side by side, three or five go in threes on
 * wide screens, and four stay two by two, so that no card is left alone in a second row.
 */
export function InsightCards({ insights, clips, onPlay }: InsightCardsProps) {
  const pick = usePick();
  return (
    <section>
      <h3 className="my-2 font-semibold">
        {pick(
          'Technical analysis · Fact → Reasons → Interpretation → Insight',
          'التحليل الفني · الحقيقة ← الأسباب ← التفسير ← الرؤية',
        )}
      </h3>
      <div
        className={cx(
          'grid gap-3',
          insights.length > 1 && 'md:grid-cols-2',
          insights.length > 2 && insights.length !== 4 && 'xl:grid-cols-3',
        )}
      >
        {insights.map((insight, index) => (
          <InsightCard key={index} insight={insight} clips={citedClips(insight, clips)} onPlay={onPlay} />
        ))}
      </div>
    </section>
  );
}

/**
 * clips are here only those that this insight cites, already cut to CLIPS_SHOWN.
 */
interface InsightCardProps extends Pick<InsightCardsProps, 'clips' | 'onPlay'> {
  insight: AnalysisInsight;
}

function InsightCard({ insight: told, clips, onPlay }: InsightCardProps) {
  const pick = usePick();
  const { lang } = useLang();
  // Needed for the dd around the reasons: Bullets sets a direction on its list, but the language
  // only on the items.
  const writtenIn = useContext(WrittenIn);
  // Any part may be absent or empty. Its heading is then left out along with it, so no dt stands
  // without a dd.
  const { subject, fact, technicalReasons = [], interpretation, insight } = told;
  return (
    <article className={cx(REPORT_CARD_CLASSES.card, 'flex flex-col gap-2.5 px-4 py-3')}>
      {subject?.name && (
        <span className={cx(REPORT_CARD_CLASSES.pillMuted, 'max-w-full self-start text-xs')}>
          <span className="block truncate first-letter:uppercase">
            {subjectTypeLabel(subject.type, lang)}: <bdi>{subject.name}</bdi>
          </span>
        </span>
      )}
      <dl className="[&_dd]:mb-1.5 [&_dt]:text-muted-foreground [&_dt]:text-xs">
        {fact && (
          <>
            <dt>{pick('Fact', 'الحقيقة')}</dt>
            <Written as="dd">{fact}</Written>
          </>
        )}
        {technicalReasons.length > 0 && (
          <>
            <dt>{pick('Technical reasons', 'الأسباب الفنية')}</dt>
            <dd lang={writtenIn}>
              <Bullets items={technicalReasons} />
            </dd>
          </>
        )}
        {interpretation && (
          <>
            <dt>{pick('Interpretation', 'التفسير')}</dt>
            <Written as="dd">{interpretation}</Written>
          </>
        )}
        {insight && (
          <>
            <dt>{pick('Insight', 'الرؤية')}</dt>
            <Written as="dd" className="font-semibold">
              {insight}
            </Written>
          </>
        )}
      </dl>
      {clips.length > 0 && (
        <div className="mt-auto flex flex-wrap gap-1.5">
          {clips.map(({ eventId, label, playerName, ...moment }) => (
            <Button
              key={eventId}
              size="sm"
              className="max-w-full"
              icon={<Play aria-hidden />}
              onClick={() => onPlay(eventId)}
            >
              <span className="truncate">
                <bdi>{label}</bdi> · <bdi dir="ltr">{eventTimeText(moment)}</bdi>
                {playerName && (
                  <>
                    {' · '}
                    <bdi>{playerName}</bdi>
                  </>
                )}
              </span>
            </Button>
          ))}
        </div>
      )}
    </article>
  );
}
