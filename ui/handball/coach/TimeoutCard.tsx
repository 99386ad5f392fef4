/*
 * Shows a dialog for a timeout, with the score in its title, the talking points and a numbered
 * list of actions. buildHbTimeoutCard makes the texts from the report and the team names, while
 * the score is read straight from the report. The talking points go through Points and carry tone
 * signs; the actions are written here as plain numbered lines. The two parts stand side by side
 * from the md width on and below each other on narrower screens.
 */
import { useMemo } from 'react';
import { Dialog } from '../../core/controls/Dialog';
import type { Match } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import type { HandballLiveReport } from '../../model/handballLive/figures';
import { buildHbTimeoutCard } from '../../model/handballLive/timeoutCard';
import { useTeamNames } from '../useLiveReport';
import { Points } from './Points';

interface TimeoutCardProps {
  match: Match;
  /**
   * Feeds both the score and the advice, so the two describe the same moment of the match.
   */
  report: HandballLiveReport;
  /**
   * The card has no open state of its own and renders Dialog with open set. It goes away when the
   * parent stops rendering it in answer to this call.
   */
  onClose: () => void;
}

/** One minute: the score, what to say, what to do. */
export function TimeoutCard({ match, report, onClose }: TimeoutCardProps) {
  const { lang } = useLang();
  const pick = usePick();
  const names = useTeamNames(match);
  // Built again when report or names is a different object, so the memo saves work only while both
  // keep their identity between renders.
  const card = useMemo(() => buildHbTimeoutCard({ report, ...names }), [report, names]);
  // Each number of the score has its own bdi, so their order follows the direction of the page
  // like the names around them: in Arabic the home name and the home goals both come first from
  // the right.
  return (
    <Dialog
      open
      size="xl"
      staysOnOutsidePress
      onClose={onClose}
      className="p-0"
      title={
        <>
          <span className="block font-medium text-muted-foreground text-sm">
            {pick('Timeout talk card', 'بطاقة الوقت المستقطع')}
          </span>
          <span className="flex items-baseline gap-4 text-[1.625rem] leading-11 max-[1100px]:text-[1.375rem]">
            <bdi className="min-w-0 truncate">{names.homeName}</bdi>
            <span className="whitespace-nowrap font-bold text-[2.5rem] tabular-nums">
              <bdi>{report.home.goals}</bdi> : <bdi>{report.away.goals}</bdi>
            </span>
            <bdi className="min-w-0 truncate">{names.awayName}</bdi>
          </span>
        </>
      }
    >
      <div className="grid md:grid-cols-2">
        <section className="px-5 py-3 min-[1200px]:px-6 min-[1200px]:py-4">
          <h3 className="mb-1 font-semibold text-muted-foreground text-sm">
            {pick('Talking points', 'نقاط الحديث')}
          </h3>
          {card.talkingPoints.length > 0 ? (
            <Points
              points={card.talkingPoints}
              className="text-[0.9375rem] leading-5.25 min-[1200px]:text-[1.0625rem] min-[1200px]:leading-7"
            />
          ) : (
            <p className="py-1 text-[0.9375rem]">{pick('No points yet', 'لا نقاط بعد')}</p>
          )}
        </section>
        <section className="bg-surface-3/60 px-5 py-3 min-[1200px]:px-6 min-[1200px]:py-4">
          <h3 className="mb-1 font-semibold text-muted-foreground text-sm">{pick('Do now', 'نفّذوا الآن')}</h3>
          <ol className="font-semibold text-lg leading-6 min-[1200px]:text-xl min-[1200px]:leading-6.75">
            {card.doNow.map(({ textEn, textAr }, index) => (
              <li key={textEn} className="flex gap-3 py-1.5">
                <span className="min-w-5.5 text-primary-text tabular-nums">{index + 1}.</span>
                <span className="wrap-anywhere min-w-0">{lang === 'ar' ? textAr : textEn}</span>
              </li>
            ))}
          </ol>
        </section>
      </div>
    </Dialog>
  );
}
