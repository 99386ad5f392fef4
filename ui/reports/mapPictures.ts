import type { Language, MatchEvent, Player } from '../core/data/records';
import { type ActionMapOptions, actionMapNotes, renderActionMap } from '../model/images/actionMap';
import { GOAL_MOUTH_KINDS, renderGoalMouth } from '../model/images/goalMouth';
import {
  OUTCOME_FILL_COLORS,
  OUTCOME_NAMES,
  REPORT_OUTCOME_FILL_COLORS,
} from '../model/images/outcomeColors';
import type { OutcomeClass } from '../model/stats/outcomes';
import { legendSwatch, picture } from './pieces';

interface ActionMap extends ActionMapOptions {
  lang: Language;
  /** Outcomes that the page explains elsewhere. */
  explained?: readonly OutcomeClass[];
}

/** A picture of actions over what its colours say and its first and last minute. */
export function actionMapHtml(
  events: readonly MatchEvent[],
  players: readonly Pick<Player, 'id' | 'number'>[],
  { lang, explained = [], ...options }: ActionMap,
  emptyText = '',
): string {
  const { outcomes, first, last } = actionMapNotes(events, options);
  const colors = options.reportLight ? REPORT_OUTCOME_FILL_COLORS : OUTCOME_FILL_COLORS;
  const legend = outcomes
    .filter((outcome) => !explained.includes(outcome))
    .map((outcome) => legendSwatch(colors[outcome], OUTCOME_NAMES[outcome][lang]));
  return `${picture(renderActionMap(events, players, options), emptyText)}
<div class="map-notes" dir="ltr"><span class="first">${first}</span>${legend.join('')}<span class="last">${last}</span></div>`;
}

/** The goal with where the balls went, over what its colours say; empty when no event tells. */
export function goalMouthHtml(
  events: readonly MatchEvent[],
  { lang, ...options }: { width: number; height: number; title?: string; lang: Language },
): string {
  const mouth = renderGoalMouth(events, options);
  const legend = GOAL_MOUTH_KINDS.map(({ color, ...names }) => legendSwatch(color, names[lang]));
  return mouth && `${picture(mouth)}<div class="map-notes">${legend.join('')}</div>`;
}
