/*
 * Lists the chains of events that findAttackSequences finds for one team, each with the time and
 * label of its end and its steps in order. A map from player id to player supplies the shirt
 * number of every step. The number of touches is a ClipFigure that holds the whole chain. Where no
 * chain is found, the section is absent altogether.
 */
import { Fragment, useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { ReportSection } from '../../figures/reportBlocks';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { shirtNumberOf } from '../../model/playerLabel';
import { findAttackSequences } from '../../model/stats/attackSequences';
import { eventTimeText } from '../../model/stats/matchTime';
import { translateLabel } from '../../model/uiLabels';
import type { ReportedTeam } from './reportedTeam';

/**
 * Lies outside the component and never changes, so the memo below need not name it.
 */
const WINDOW_SECONDS = 14;

/** What led to the shots and crosses of the whole match. Nothing where that was not tagged. */
export function AttackSequencesSection({ team: { events, players, side } }: { team: ReportedTeam }) {
  const { lang } = useLang();
  const pick = usePick();
  // Infinity leaves the number of chains open. That is why the list scrolls within a limited
  // height and its rows use `content-visibility`, which spares the browser those out of sight. The
  // search runs again whenever `events` is another array, even one with the same content.
  const sequences = useMemo(
    () => findAttackSequences(events, side, WINDOW_SECONDS, Number.POSITIVE_INFINITY),
    [events, side],
  );
  // A step whose player is not in the squad finds nothing here, and shirtNumberOf is given a dot
  // to fall back on.
  const byId = useMemo(() => new Map(players.map((player) => [player.id, player])), [players]);
  // Has to stay below the hooks: React needs the same ones in the same order on every render, with
  // or without chains.
  if (sequences.length === 0) return null;
  return (
    <ReportSection
      title={pick('Attack Sequences (pre-shot)', 'تسلسل اللعب (قبل التسديدة)')}
      extra={sequences.length}
      className="@container"
    >
      <ol className="-mx-2 grid max-h-90 gap-x-6 gap-y-2 overflow-y-auto px-2 @4xl:grid-cols-2">
        {sequences.map(({ end, chain, label }) => (
          <li key={end.id} className="[contain-intrinsic-size:auto_3rem] [content-visibility:auto]">
            <p className="flex items-baseline gap-2">
              <bdi dir="ltr" className="text-muted-foreground tabular-nums">
                {eventTimeText(end)}
              </bdi>
              <b className="font-semibold">{translateLabel(label, lang)}</b>
              <ClipFigure
                events={chain}
                name={translateLabel(label, lang)}
                className="text-muted-foreground text-xs"
              >
                {pick(`${chain.length} touches`, `${chain.length} لمسات`)}
              </ClipFigure>
            </p>
            <p className="mt-1 flex flex-wrap items-center gap-1 text-xs">
              {chain.map((event, index) => (
                <Fragment key={event.id}>
                  {index > 0 && (
                    <span className="text-muted-foreground rtl:-scale-x-100" aria-hidden>
                      →
                    </span>
                  )}
                  <span className="rounded-sm bg-foreground/7 px-1.5 py-0.5">
                    <b className="font-semibold tabular-nums">
                      {shirtNumberOf(byId.get(event.playerId), '·')}
                    </b>{' '}
                    {eventTypeDisplayLabel(event.type, lang)}
                  </span>
                </Fragment>
              ))}
            </p>
          </li>
        ))}
      </ol>
    </ReportSection>
  );
}
