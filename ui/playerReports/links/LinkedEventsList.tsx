/*
 * Shows the links in which somebody else acted, as a section with their number and a limited list
 * of clips.
 */
import type { Player } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { ReportSection } from '../../figures/reportBlocks';
import { LinkedClips } from './LinkedClips';
import type { LinkedEvent } from './linkedActions';

/**
 * Limits the rows, not the number in the heading: of 45 links the heading says 45 and the first 30
 * are listed, which are the earliest when the links come in the order of time.
 */
const MOST_ROWS = 30;

/** What others did with or against the player. Nothing when nobody did. */
export function LinkedEventsList({
  links,
  players,
}: {
  links: readonly LinkedEvent[];
  players: readonly Player[];
}) {
  const pick = usePick();
  const others = links.filter(({ role }) => role !== 'own');
  if (others.length === 0) return null;
  return (
    <ReportSection
      compact
      title={pick('Linked events (receive / opposed)', 'أحداث مرتبطة (استلام / مواجهات)')}
      extra={others.length}
    >
      <LinkedClips links={others.slice(0, MOST_ROWS)} players={players} />
    </ReportSection>
  );
}
