/*
 * Lists the teammates a player exchanged passes with, one list for each direction. The links feed
 * two separate calculations: the counts in the section head and the per-teammate tallies that fill
 * the lists. Both lists go through the same Partners component, which draws a bar for each
 * teammate relative to the first entry of its own list.
 */
import { useMemo } from 'react';
import { useLang, usePick } from '../../core/texts/lang';
import { NumberedName } from '../../figures/NumberedName';
import { ReportSection } from '../../figures/reportBlocks';
import { translatePositionWord } from '../../model/uiLabels';
import { type LinkedPlayer, linkTallies } from '../links/linkedActions';
import type { PlayerReportData } from '../playerReportData';
import { passLinkCounts } from './passLinkCounts';

/** Whom a player passed to, and who passed to him. */
export function PassLinks({ links, allPlayers }: Pick<PlayerReportData, 'links' | 'allPlayers'>) {
  const pick = usePick();
  const { made, received } = useMemo(() => passLinkCounts(links), [links]);
  const { passesTo, receivesFrom } = useMemo(() => linkTallies(links, allPlayers), [links, allPlayers]);
  return (
    <ReportSection
      title={pick('Pass links', 'روابط التمرير')}
      extra={
        <>
          {made} {pick('to', 'إلى')} · {received} {pick('from', 'من')}
        </>
      }
    >
      <div className="grid gap-x-8 gap-y-4 sm:grid-cols-2">
        <Partners
          title={pick('Passes To', 'تمريرات إلى')}
          partners={passesTo}
          color="bg-primary"
          empty={pick('No passes to teammates yet.', 'لم يمرر لأي زميل بعد.')}
        />
        <Partners
          title={pick('Receives From', 'يستلم من')}
          partners={receivesFrom}
          color="bg-sky-500"
          empty={pick('No linked received passes yet.', 'لا تمريرات مستلمة مربوطة بعد.')}
        />
      </div>
    </ReportSection>
  );
}

/**
 * The caller supplies already translated texts. The color is a background class for the bars, and
 * empty is the sentence shown in place of entries.
 */
interface PartnersProps {
  title: string;
  partners: readonly LinkedPlayer[];
  color: string;
  empty: string;
}

function Partners({ title, partners, color, empty }: PartnersProps) {
  const { lang } = useLang();
  // Takes the first partner as the longest bar, so the list must arrive with the highest count
  // first; a larger count further down would push its bar past 100%. With counts 8, 4 and 2 the
  // bars are 100%, 50% and 25% wide. The fallback of 1 applies to an empty list, where no bar is
  // drawn. Each list has its own scale, so bar lengths cannot be compared between the two.
  const most = partners[0]?.count ?? 1;
  return (
    <div className="min-w-0">
      <h4 className="mb-1 font-semibold text-muted-foreground text-xs">{title}</h4>
      {partners.length === 0 && <p className="text-muted-foreground text-xs">{empty}</p>}
      <ol className="grid max-h-73.5 overflow-y-auto">
        {partners.map(({ player, count }) => (
          <li
            key={player.id}
            className="grid min-h-7 grid-cols-[minmax(0,1fr)_2.5rem_minmax(2.5rem,30%)_1.75rem] items-center gap-2"
          >
            <NumberedName player={player} />
            <span className="truncate text-2xs text-muted-foreground">
              {player.position ? translatePositionWord(player.position, lang) : '—'}
            </span>
            <span aria-hidden>
              <span
                className={`block h-1.5 rounded-xs ${color}`}
                style={{ width: `${(count / most) * 100}%` }}
              />
            </span>
            <b className="text-end font-semibold tabular-nums">{count}</b>
          </li>
        ))}
      </ol>
    </div>
  );
}
