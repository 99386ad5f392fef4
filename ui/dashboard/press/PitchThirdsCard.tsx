/*
 * Compares the teams by the pitch third that the analyst put on events as a label, not by
 * coordinates. One memoised pass yields the labelled events and the transition counts; the bars
 * are drawn from the first, the completeness figures from the second. The two can differ, because
 * the label count in the corner covers every event with a third, while the percentage and the
 * warning speak of transitions.
 */
import { useMemo } from 'react';
import type { MatchEvent, TeamSide } from '../../core/data/records';
import { counted } from '../../core/texts/counted';
import { usePick } from '../../core/texts/lang';
import { Duel } from '../../figures/Duel';
import { EmptyFigures, ReportSection } from '../../figures/reportBlocks';
import { countGamePhases, type GamePhaseThird, gamePhaseThirdOf } from '../../model/gamePhaseLexicon';
import { normalizeSport } from '../../model/matchSport';
import { percentOrNull } from '../../model/stats/outcomes';
import { useMatchPart } from '../../session/MatchContext';

/**
 * Sets the order of the rows, attack first. The first entry is both the value that labels are
 * compared with and the English caption, so rewording it would leave its row without events.
 */
const THIRDS: readonly [third: GamePhaseThird, ar: string][] = [
  ['Att 3rd', 'Att 3rd · ثلث هجومي'],
  ['Mid 3rd', 'Mid 3rd · ثلث أوسط'],
  ['Def 3rd', 'Def 3rd · ثلث دفاعي'],
];

/** Where the game turned from one team to the other, as far as the analyst labelled it. Handball boards have no such labels. */
export function PitchThirdsCard({ events }: { events: readonly MatchEvent[] }) {
  const pick = usePick();
  const { sport } = useMatchPart('match');
  const { labelled, transitions, transitionsWithThird } = useMemo(
    () => ({
      labelled: events
        .map((event) => ({ event, third: gamePhaseThirdOf(event) }))
        .filter(({ third }) => third),
      ...countGamePhases(events),
    }),
    [events],
  );
  // Stands after the hooks, because React needs them to run in the same order on each render.
  // Handball is hidden just while it has no labels; other sports get the hint on how to tag
  // instead.
  if (labelled.length === 0 && normalizeSport(sport) === 'handball') return null;
  // Null when there is no percentage to give, and the line is then left out. A share of 0 is still
  // shown, hence the strict comparison further down.
  const share = percentOrNull(transitionsWithThird, transitions);
  // With 8 transitions of which 6 carry a third, 2 are missing and the warning appears; at 0 it is
  // dropped.
  const missing = transitions - transitionsWithThird;
  const sideOf = (third: GamePhaseThird, team: TeamSide) => {
    // The rest pattern keeps the event's third under label, so that it does not hide the parameter
    // of the same name. The team is compared as lower-case text, so "Home" counts as home. An
    // event with neither side is in the label count but in no bar.
    const own = labelled.filter(
      ({ event, ...label }) => label.third === third && String(event.teamId).toLowerCase() === team,
    );
    return { value: own.length, events: own.map(({ event }) => event) };
  };
  return (
    <ReportSection
      title={pick('Pitch thirds · Att / Mid / Def 3rd', 'ثلث الملعب · Att / Mid / Def 3rd')}
      subtitle={pick(
        'From Third labels on transitions (Att Trans / Def Trans) — not recovery coordinates',
        'من تسميات Third على التحولات (Att Trans / Def Trans) — ليس من إحداثيات الاستعادة',
      )}
      extra={
        <>
          {pick(counted(labelled.length, 'label'), `${labelled.length} تسمية`)}
          {share !== null && (
            <span className="block text-success">
              {pick(`${share}% transitions labeled`, `${share}% تحولات بتسمية`)}
            </span>
          )}
        </>
      }
    >
      {labelled.length === 0 ? (
        <EmptyFigures title={pick('No third labels yet', 'لا تسميات ثلث بعد')}>
          {pick(
            'After tagging Att Trans or Def Trans, press Att 3rd / Mid 3rd / Def 3rd to locate the transition.',
            'بعد تاج Att Trans أو Def Trans اضغط Att 3rd أو Mid 3rd أو Def 3rd لإضافة مكان التحول.',
          )}
        </EmptyFigures>
      ) : (
        <>
          {THIRDS.map(([third, ar]) => (
            <Duel
              key={third}
              label={pick(third, ar)}
              home={sideOf(third, 'home')}
              away={sideOf(third, 'away')}
            />
          ))}
          {missing > 0 && (
            <p className="mt-2 text-warning text-xs">
              {pick(
                `${missing} of ${transitions} transitions missing a Third label — add Att / Mid / Def 3rd.`,
                `${missing} من ${transitions} تحول بدون تسمية ثلث — أكمل التاج بـ Att / Mid / Def 3rd.`,
              )}
            </p>
          )}
        </>
      )}
    </ReportSection>
  );
}
