/*
 * Shows the player's events by side of the game in two ways. `ActionTables` starts from the
 * buttons and has the rows for attack and defence made for it, while `SidesOfPlay` starts from the
 * event types, filters by side and then groups by type. Both draw each side in a report section
 * and say so when a side is empty. The lists are memoized, with the language as a dependency
 * wherever labels are made.
 */
import { useMemo } from 'react';
import type { MatchEvent } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { ReportSection } from '../../figures/reportBlocks';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { eventTypeDistribution } from '../../model/stats/individual2';
import type { PlayerReportData } from '../playerReportData';
import { ActionRows } from './ActionRows';
import { type ActionRow, actionsBySide, isAttackingType, isDefendingType } from './sidesOfActions';

interface ActionTablesProps extends Pick<PlayerReportData, 'events' | 'buttons'> {
  isScouting: boolean;
}

/** How often and how well, in attack and in defence. */
export function ActionTables({ events, buttons, isScouting }: ActionTablesProps) {
  const pick = usePick();
  const { lang } = useLang();
  // The language goes into making the rows, so switching it has to build them again.
  const { attack, defence } = useMemo(
    () => actionsBySide(events, buttons, isScouting, lang),
    [events, buttons, isScouting, lang],
  );
  return (
    <>
      <ActionTable title={pick('Attack Actions', 'جدول الهجوم')} rows={attack} />
      <ActionTable title={pick('Defence Actions', 'جدول الدفاع')} rows={defence} />
    </>
  );
}

/**
 * A side without rows keeps its title and shows a dash, so the other table stays in its place.
 */
const ActionTable = ({ title, rows }: { title: string; rows: readonly ActionRow[] }) => (
  <ReportSection title={title}>
    {rows.length > 0 ? <ActionRows rows={rows} /> : <p className="text-muted-foreground">—</p>}
  </ReportSection>
);

/** Every type of event that the player has, on the side of the game to which it belongs; some belong to both. */
export function SidesOfPlay({ events }: { events: readonly MatchEvent[] }) {
  const pick = usePick();
  // Two separate filters, not a split: a type that passes both tests is listed twice and one that
  // passes neither is left out. The two headings therefore need not add up to `events.length`.
  const attacking = useMemo(() => events.filter(({ type }) => isAttackingType(type)), [events]);
  const defending = useMemo(() => events.filter(({ type }) => isDefendingType(type)), [events]);
  return (
    <>
      <TypeCounts
        title={pick('Attacking', 'الأفعال الهجومية')}
        events={attacking}
        empty={pick('No attacking events.', 'لا توجد أحداث هجومية.')}
      />
      <TypeCounts
        title={pick('Defending', 'الأفعال الدفاعية')}
        events={defending}
        empty={pick('No defending events.', 'لا توجد أحداث دفاعية.')}
      />
    </>
  );
}

interface TypeCountsProps {
  title: string;
  events: readonly MatchEvent[];
  /**
   * Shown in place of the list, below a heading that then counts 0.
   */
  empty: string;
}

function TypeCounts({ title, events, empty }: TypeCountsProps) {
  const { lang } = useLang();
  // The distribution supplies types and labels; the events are picked again by exact type, so the
  // number shown is the length of the list behind the clips. Three events of one type and one of
  // another give 4 in the heading and 3 and 1 below.
  const types = useMemo(
    () =>
      eventTypeDistribution(events, (type) => eventTypeDisplayLabel(type, lang)).map(({ type, label }) => ({
        type,
        label,
        events: events.filter((event) => event.type === type),
      })),
    [events, lang],
  );
  return (
    <ReportSection
      title={
        <>
          {title} <bdi dir="ltr">({events.length})</bdi>
        </>
      }
    >
      {types.length === 0 ? (
        <p className="text-muted-foreground">{empty}</p>
      ) : (
        <ul className="flex flex-wrap gap-x-5 gap-y-1.5">
          {types.map(({ type, label, events: ofType }) => (
            <li key={type}>
              <ClipFigure events={ofType} name={label}>
                <b className="font-semibold tabular-nums">{ofType.length}</b>{' '}
                <bdi className="text-muted-foreground">{label}</bdi>
              </ClipFigure>
            </li>
          ))}
        </ul>
      )}
    </ReportSection>
  );
}
