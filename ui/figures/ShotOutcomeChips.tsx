/*
 * Sums up how shots ended as a row of small chips, each with a glyph, a name and a count. Shots
 * are picked from the events, matched to an outcome once and grouped in the order of SHOWN. Each
 * chip hands its own shots to ClipFigure.
 */
import { useMemo } from 'react';
import type { MatchEvent } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { isShot, MARKER_SHAPE_GLYPHS, SHOT_OUTCOME_LEGEND, shotOutcomeOf } from '../model/stats/shots';
import { ClipFigure } from './ClipFigure';
import { inkStyle } from './reportBlocks';

/**
 * The order here is the order of the chips. The legend's shapes become text glyphs, and an entry
 * for shots of unknown outcome is put last.
 */
const SHOWN = [
  ...SHOT_OUTCOME_LEGEND.map(({ shape, ...outcome }) => ({ ...outcome, glyph: MARKER_SHAPE_GLYPHS[shape] })),
  { id: 'Unknown', en: 'Unknown', ar: 'غير محدد', color: '#9CA3AF', glyph: '○' },
];

/** How the shots ended. Nothing where there was none. */
export function ShotOutcomeChips({ events }: { events: readonly MatchEvent[] }) {
  const { lang } = useLang();
  const pick = usePick();
  // Each shot is paired with its outcome first, so shotOutcomeOf runs once a shot and not once for
  // every outcome. Groups without shots are dropped afterwards.
  const { total, outcomes } = useMemo(() => {
    const shots = events.filter(isShot).map((shot) => [shot, shotOutcomeOf(shot)] as const);
    return {
      total: shots.length,
      outcomes: SHOWN.map((outcome) => ({
        ...outcome,
        shots: shots.filter(([, id]) => id === outcome.id).map(([shot]) => shot),
      })).filter(({ shots }) => shots.length > 0),
    };
  }, [events]);
  if (total === 0) return null;
  return (
    <div className="mt-3 flex flex-wrap items-baseline gap-x-3.5 gap-y-1 text-xs">
      <span className="text-muted-foreground">
        {pick('Shot outcomes', 'نتائج التسديدات')} <span className="tabular-nums">{total}</span>
      </span>
      {outcomes.map(({ id, color, glyph, shots, ...names }) => (
        <ClipFigure key={id} events={shots} name={names[lang]}>
          <span className="text-ink" style={inkStyle(color)} aria-hidden>
            {glyph}
          </span>{' '}
          {names[lang]} <b className="font-semibold tabular-nums">{shots.length}</b>
        </ClipFigure>
      ))}
    </div>
  );
}
