/*
 * Lists decisions with the player, the event, a coloured verdict and a note, and keeps the
 * technical reasons folded away under each. Notes and reasons carry both languages, so they follow
 * the interface and need no WrittenIn, unlike the texts of the narrative. It draws its card even
 * for an empty list; AnalysisReport leaves it out in that case.
 */
import { cx } from '../core/cx';
import { useLang, usePick } from '../core/texts/lang';
import { CollapsibleDetails, ReportSection } from '../figures/reportBlocks';
import type { CriticalDecision } from '../model/aiFacts/analysisResult';

/** The events whose scouts left no doubt. */
export function CriticalDecisions({ decisions }: { decisions: readonly CriticalDecision[] }) {
  const pick = usePick();
  const { lang } = useLang();
  // Keyed by the values of verdict, so a new verdict needs its word here and a choice of colour
  // below, where all but poor is green.
  const verdicts = { excellent: pick('excellent', 'ممتاز'), poor: pick('poor', 'ضعيف') };
  return (
    <ReportSection title={pick('Critical decisions', 'قرارات حاسمة')}>
      <ul className="divide-y text-xs">
        {decisions.map(({ eventId, playerName, eventLabel, verdict, note, technicalReasons }) => (
          <li key={eventId} className="py-2 first:pt-0">
            <p>
              <bdi className="font-semibold">{playerName}</bdi> · <bdi>{eventLabel}</bdi> ·{' '}
              <span className={cx(verdict === 'poor' ? 'text-danger-text' : 'text-success')}>
                {verdicts[verdict]}
              </span>
            </p>
            <p className="text-pretty">{note[lang]}</p>
            <CollapsibleDetails summary={pick('Technical reasons', 'الأسباب الفنية')}>
              <ul className="list-disc ps-4 text-muted-foreground">
                {technicalReasons.map((reason) => (
                  <li key={reason.en}>{reason[lang]}</li>
                ))}
              </ul>
            </CollapsibleDetails>
          </li>
        ))}
      </ul>
    </ReportSection>
  );
}
