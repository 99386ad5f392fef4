import { useRef } from 'react';
import { Segmented } from '../core/controls/Segmented';
import { usePick } from '../core/texts/lang';
import { useKept } from '../session/keptState';

/** The match, a sheet for each player, or everything about one of them. */
export type PanelReportTab = 'match' | 'players' | 'player';

export function useReportTabs(onSelectPlayer: (playerId: string) => void) {
  const [tab, setTab] = useKept<PanelReportTab>('dashboard.report', 'match');
  /** The line in which the tabs stand. */
  const bar = useRef<HTMLDivElement>(null);
  const openPlayer = (playerId: string) => {
    onSelectPlayer(playerId);
    if (!playerId) return;
    setTab('player');
    // He may have been chosen far below, and is read from the beginning.
    bar.current?.scrollIntoView({ block: 'nearest' });
  };
  return { tab, setTab, bar, openPlayer };
}

interface ReportTabsProps {
  tab: PanelReportTab;
  onChange: (tab: PanelReportTab) => void;
}

export function ReportTabs({ tab, onChange }: ReportTabsProps) {
  const pick = usePick();
  return (
    <Segmented
      size="sm"
      label={pick('Report', 'التقرير')}
      value={tab}
      onChange={onChange}
      options={[
        { value: 'match', label: pick('Match report', 'تقرير المباراة') },
        { value: 'players', label: pick('Players report', 'تقرير اللاعبين') },
        { value: 'player', label: pick('Player report', 'تقرير لاعب') },
      ]}
    />
  );
}
