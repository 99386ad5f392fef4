/*
 * Shows what rules worked out about players: a table of ratings for all of them, and a profile of
 * the one in focus. Both components only format what they are given; neither sorts, sums nor keeps
 * state. Numbers pass through scoreText and tenthText, and labels come in the language of the
 * interface. AnalysisReport decides whether either is drawn, so an empty list of players would
 * leave a table with heads alone.
 */
import { useLang, usePick } from '../core/texts/lang';
import { NumberedName } from '../figures/NumberedName';
import { ReportSection } from '../figures/reportBlocks';
import type { PlayerFocus, RulesPlayerRating } from '../model/aiFacts/analysisResult';
import { scoreText, tenthText } from '../model/format';

export function PlayerRatings({ players }: { players: readonly RulesPlayerRating[] }) {
  const pick = usePick();
  // Kept in a constant because it names both the card and, for screen readers, the table.
  const title = pick('Player ratings (from rules)', 'تقييم اللاعبين (من القواعد)');
  // The order must match the cells of each row below: overall, technical, tactical, physical,
  // mental, and events under n. Nothing else ties a head to its column. The words are React keys
  // as well, so within one language no two may be alike.
  const heads = [
    pick('OVR', 'عام'),
    pick('Tec', 'فني'),
    pick('Tac', 'تكتيكي'),
    pick('Phy', 'بدني'),
    pick('Ment', 'ذهني'),
    'n',
  ];
  return (
    <ReportSection title={title}>
      <div className="overflow-x-auto">
        <table aria-label={title} className="w-full text-xs tabular-nums">
          <thead>
            <tr className="text-muted-foreground *:px-1.5 *:py-1 *:font-medium">
              <th scope="col" className="text-start">
                {pick('Player', 'اللاعب')}
              </th>
              {heads.map((head) => (
                <th key={head} scope="col" className="text-end">
                  {head}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {players.map((player) => (
              <tr key={player.playerId} className="border-t *:px-1.5 *:py-1 *:text-end">
                <th scope="row" className="max-w-48 font-normal">
                  <NumberedName player={{ name: player.name, number: player.number ?? 0 }} />
                </th>
                <td className="font-bold text-sm">{scoreText(player.overall)}</td>
                <td>{scoreText(player.technical)}</td>
                <td>{scoreText(player.tactical)}</td>
                <td>{scoreText(player.physical)}</td>
                <td>{scoreText(player.mental)}</td>
                <td className="text-muted-foreground">{player.events}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </ReportSection>
  );
}

/**
 * Phase labels and the profile exist in both languages, whereas the label of an event type is a
 * single string, isolated by bdi so that it can't disturb the order of the count beside it. An
 * average is tested against undefined and not for truth, so a decisionAvg of 0 is still shown, and
 * only a phase without one lacks it.
 */
export function PlayerProfile({ focus }: { focus: PlayerFocus }) {
  const pick = usePick();
  const { lang } = useLang();
  return (
    <ReportSection title={pick('Player technical profile', 'الملف الفني للاعب')}>
      <p className="mb-2 text-pretty">{focus.technicalProfile[lang]}</p>
      <div className="grid grid-cols-2 gap-4 text-xs">
        <div>
          <h4 className="mb-1 text-muted-foreground">{pick('Phase breakdown', 'توزيع المراحل')}</h4>
          <ul className="grid gap-0.5">
            {focus.phaseBreakdown.map(({ phase, label, count, sharePct, decisionAvg }) => (
              <li key={phase} className="flex gap-2">
                <span className="flex-1">{label[lang]}</span>
                <span className="text-muted-foreground tabular-nums">
                  {count} · {sharePct}%
                </span>
                {decisionAvg !== undefined && (
                  <bdi dir="ltr" className="tabular-nums">
                    D {tenthText(decisionAvg)}
                  </bdi>
                )}
              </li>
            ))}
          </ul>
        </div>
        <div>
          <h4 className="mb-1 text-muted-foreground">{pick('Event summary', 'ملخص الأحداث')}</h4>
          <ul className="grid gap-0.5">
            {focus.eventTypeSummary.map(({ label, count }) => (
              <li key={label}>
                <bdi>{label}</bdi>: {count}
              </li>
            ))}
          </ul>
        </div>
      </div>
    </ReportSection>
  );
}
