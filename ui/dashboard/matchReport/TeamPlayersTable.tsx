/*
 * Lists a team's players with their overall rating, the four pillar scores, event counts and most
 * frequent types. teamPlayerRows joins the squad with the rated board, and the columns merely
 * format what a row holds. Choosing a player is left to the parent, which passes the selected id
 * back in for the highlight.
 */
import { useMemo } from 'react';
import { type Column, Table } from '../../core/controls/Table';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { ClipFigure } from '../../figures/ClipFigure';
import { NumberedName } from '../../figures/NumberedName';
import { RatingChip } from '../../figures/RatingChip';
import { ReportSection } from '../../figures/reportBlocks';
import { eventTypeDisplayLabel } from '../../model/eventName';
import { tenthText } from '../../model/format';
import type { RatedBoard } from '../../model/ratings/playerRating';
import type { PillarKey } from '../../model/ratings/scoutingPillars';
import type { ReportedTeam } from './reportedTeam';
import { type TeamPlayerRatingRow, teamPlayerRows } from './teamPlayerRows';

interface TeamPlayersTableProps {
  team: ReportedTeam;
  /** On which players are scouted. */
  board: RatedBoard;
  /**
   * Matched against the row key, so it has to be a player id.
   */
  selectedPlayerId?: string;
  /**
   * Without it the rows get no click handler and the table is for reading only.
   */
  onSelectPlayer?: (playerId: string) => void;
}

/** From here on a score is weak. */
const POOR_SCORE = 5;

/** Every player of a team who was tagged, with his rating. A press on one chooses him. Nothing of a team without squad. */
export function TeamPlayersTable({
  team: { players },
  board,
  selectedPlayerId,
  onSelectPlayer,
}: TeamPlayersTableProps) {
  const { lang } = useLang();
  const pick = usePick();
  // Worked out again only when the squad or the board is a new object; choosing a player does not
  // rebuild the rows.
  const rows = useMemo(() => teamPlayerRows(players, board), [players, board]);
  if (rows.length === 0) return null;
  const title = pick('Team Players + Rating', 'لاعبو الفريق + التقييم');
  // Makes one pillar column, so the four of them share alignment, format and warning colour. PEI
  // is not made this way, because it is printed as it comes and is never coloured as weak.
  const pillar = (key: PillarKey, name: string): Column<TeamPlayerRatingRow> => ({
    key,
    title: name,
    align: 'end',
    // The comparison is strict and uses the score itself, before tenthText formats it: 4.9 is
    // coloured, 5 is not.
    cell: ({ pillars }) => (
      <span className={cx(pillars[key].score < POOR_SCORE && 'text-danger-text')}>
        {tenthText(pillars[key].score)}
      </span>
    ),
  });
  return (
    <ReportSection title={title}>
      <Table
        label={title}
        className="-mx-3 rounded-none border-0"
        rows={rows}
        rowKey={({ player }) => player.id}
        selectedKey={selectedPlayerId}
        onRowClick={onSelectPlayer && (({ player }) => onSelectPlayer(player.id))}
        columns={[
          {
            key: 'player',
            title: <span className="ms-6.5">{pick('Player', 'اللاعب')}</span>,
            cell: ({ player }) => <NumberedName player={player} className="max-w-64" />,
          },
          {
            key: 'position',
            title: pick('Pos', 'مركز'),
            // `||` replaces an empty position with the dash as well as a missing one.
            cell: ({ player }) => <bdi className="text-muted-foreground">{player.position || '—'}</bdi>,
            // Has to use the same test as the cell above, since the dash is content and does not
            // show by itself that the position is missing.
            isBlank: ({ player }) => !player.position,
          },
          {
            key: 'rating',
            title: pick('Rating', 'تقييم'),
            align: 'end',
            cell: ({ overall }) => <RatingChip score={overall} />,
          },
          pillar('technical', pick('Tec', 'تقني')),
          pillar('tactical', pick('Tac', 'تكتيك')),
          pillar('physical', pick('Phy', 'بدني')),
          pillar('psychological', pick('Psy', 'نفسي')),
          { key: 'pei', title: pick('PEI', 'تحمل'), align: 'end', cell: ({ pillars }) => pillars.pei },
          {
            key: 'events',
            title: pick('Events', 'أحداث'),
            align: 'end',
            // Figure and clips come from the same list, so the number matches the events handed to
            // ClipFigure.
            cell: ({ player, events }) => (
              <ClipFigure events={events} name={<bdi>{player.name}</bdi>} className="font-semibold">
                {events.length}
              </ClipFigure>
            ),
          },
          { key: 'located', title: pick('Loc', 'بموقع'), align: 'end', cell: ({ located }) => located },
          {
            key: 'top',
            title: <span className="max-xl:hidden">{pick('Top types', 'أبرز الأنواع')}</span>,
            // Header and cell are both hidden below the xl width by a class of their own, so the
            // two classes have to change together.
            cell: ({ top }) => {
              // One line such as "Pass 12 · Shot 3", in the order of `top`. It is built once for
              // two uses: the visible text is cut at its maximum width, and the title holds it in
              // full.
              const text = top
                .map(({ type, count }) => `${eventTypeDisplayLabel(type, lang)} ${count}`)
                .join(' · ');
              return (
                <span
                  title={text}
                  className="block max-w-100 truncate text-muted-foreground text-xs max-xl:hidden"
                >
                  {text}
                </span>
              );
            },
          },
        ]}
      />
    </ReportSection>
  );
}
