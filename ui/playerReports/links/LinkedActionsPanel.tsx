/*
 * Shows the events a player was part of, split by his role in them: his own, received or opposed.
 * The links come in ready-made; from them the panel derives the counts, the tallies by other
 * player and the list of clips. The chosen role is its only state and narrows only the clips.
 */
import { Link2 } from 'lucide-react';
import { useMemo, useState } from 'react';
import { Segmented } from '../../core/controls/Segmented';
import type { Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { FactRows, KpiTile, ReportSection } from '../../figures/reportBlocks';
import { LinkedClips } from './LinkedClips';
import { LinkedPlayersList } from './LinkedPlayersList';
import { countLinkRoles, type LinkedEvent, type LinkRole, linkTallies } from './linkedActions';

interface LinkedActionsPanelProps {
  /** Of the player: `linkedEventsOf`. */
  links: readonly LinkedEvent[];
  /** Of both teams. */
  players: readonly Player[];
}

/** All that a player was part of, also when somebody else acted. Nothing when there is none. */
export function LinkedActionsPanel({ links, players }: LinkedActionsPanelProps) {
  const pick = usePick();
  const [shown, setShown] = useState<LinkRole | 'all'>('all');
  // Counted over all links, not over those listed, so the numbers on the tiles and choices stand
  // still while the user switches between roles.
  const { own, received, opposed, related, total } = useMemo(() => countLinkRoles(links), [links]);
  const tallies = useMemo(() => linkTallies(links, players), [links, players]);
  // For 'all' the same array is handed on, without a copy.
  const listed = useMemo(
    () => (shown === 'all' ? links : links.filter(({ role }) => role === shown)),
    [links, shown],
  );
  // Below the hooks, which have to run at each render, also for a player without links.
  if (total === 0) return null;
  // Puts the count into the label, so a role with 0 is seen to be empty before it is chosen. It
  // can still be chosen, and a sentence then replaces the clips.
  const option = (value: LinkRole | 'all', name: string, count: number) => ({
    value,
    label: (
      <>
        {name} <span className="tabular-nums">{count}</span>
      </>
    ),
  });
  // The clips have the chosen role as their key: each switch mounts them anew, so nothing they
  // held for the former list carries over.
  return (
    <ReportSection
      icon={<Link2 />}
      title={pick('Player events & linked actions', 'أحداث اللاعب والمرتبطة به')}
      extra={
        <>
          {own} {pick('own', 'خاص')} · {related} {pick('linked', 'مرتبط')}
        </>
      }
    >
      <div className="grid gap-x-8 gap-y-3 md:grid-cols-[12rem_minmax(0,1fr)]">
        <div>
          <KpiTile size="lead" value={total} label={pick('Involved', 'إجمالي المشاركة')} />
          <FactRows
            rows={[
              [pick('Own actions', 'أفعال خاصة'), own],
              [pick('Received', 'تمريرات مستلمة'), received],
              [pick('Opposed', 'مواجهات ضده'), opposed],
            ]}
          />
        </div>
        <div className="grid grid-cols-3 gap-6">
          <LinkedPlayersList title={pick('Passes to', 'تمرّر إلى')} items={tallies.passesTo} />
          <LinkedPlayersList title={pick('Receives from', 'يستلم من')} items={tallies.receivesFrom} />
          <LinkedPlayersList title={pick('Opposed vs', 'مواجهات مع')} items={tallies.opposedBy} />
        </div>
      </div>
      <Segmented
        size="sm"
        className="mt-3 mb-1"
        label={pick('Links', 'الروابط')}
        value={shown}
        onChange={setShown}
        options={[
          option('all', pick('All', 'الكل'), total),
          option('own', pick('Own', 'أفعاله'), own),
          option('received', pick('Received', 'استلم'), received),
          option('opposed', pick('Opposed', 'مقابل'), opposed),
        ]}
      />
      {listed.length > 0 ? (
        <LinkedClips key={shown} links={listed} players={players} />
      ) : (
        <p className="py-2 text-muted-foreground text-xs">
          {pick('No events in this filter', 'لا أحداث في هذا الفلتر')}
        </p>
      )}
    </ReportSection>
  );
}
