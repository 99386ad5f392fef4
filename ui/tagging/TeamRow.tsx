import { ChartNoAxesGantt, List, Redo, Undo, Undo2 } from 'lucide-react';
import { IconButton } from '../core/controls/IconButton';
import { KitBar } from '../core/controls/KitBar';
import { Segmented } from '../core/controls/Segmented';
import { TwoLineName } from '../core/controls/TwoLineName';
import { cx } from '../core/cx';
import type { MatchTeam, TeamSide } from '../core/data/records';
import { useLang, usePick } from '../core/texts/lang';
import { shortTeamNames } from '../model/teamNames';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchPart } from '../session/MatchContext';
import { QualityCheck } from './quality/QualityCheck';
import type { Tagging } from './useTagging';

const ON = 'bg-primary/20 text-primary-text hover:text-primary-text';

/** Longer names take two lines of smaller letters. */
const LONG_NAME = 12;

function TeamName({ name, short, color }: Pick<MatchTeam, 'name' | 'color'> & { short: string }) {
  return (
    <span className="flex min-w-0 flex-1 items-center gap-1.5 text-start">
      <KitBar color={color} className="h-6 w-1.25" />
      <TwoLineName name={name} short={short} longFrom={LONG_NAME} />
    </span>
  );
}

/** Whose events are tagged. All boards follow it. */
function TeamSwitch({ selectTeam }: { selectTeam: (side: TeamSide) => void }) {
  const { t, lang } = useLang();
  const pick = usePick();
  const selectedTeamId = useMatchPart('selectedTeamId');
  const match = useMatchPart('match');
  const { homeTeam, awayTeam } = match;
  const shortNames = shortTeamNames(match, lang);
  const named = (team: MatchTeam, side: TeamSide) => ({
    value: side,
    label: (
      <TeamName
        // Quick matches name their teams "Home" and "Away".
        name={translatePositionWord(team.name, lang) || t(side)}
        short={shortNames[side]}
        color={team.color}
      />
    ),
  });
  return (
    <Segmented
      label={pick('Team', 'الفريق')}
      value={selectedTeamId}
      onChange={selectTeam}
      options={[named(homeTeam, 'home'), named(awayTeam, 'away')]}
      className="h-9 min-w-0 flex-1 shrink *:h-full *:min-w-0 *:basis-0 *:whitespace-normal *:px-1.25 *:data-[state=on]:font-semibold"
    />
  );
}

/** Of the board; the one beside it takes back events. */
function BoardHistory({ boardEdits }: Pick<Tagging, 'boardEdits'>) {
  const pick = usePick();
  const { canUndoEdit, canRedoEdit, undoBoardEdit, redoBoardEdit } = boardEdits;
  return (
    <>
      <IconButton
        size="sm"
        icon={<Undo className="rtl:-scale-x-100" />}
        label={pick(
          'Undo (Ctrl+Z) — take back the last change of the board',
          'تراجع (Ctrl+Z) — إلغاء آخر تعديل في اللوحة',
        )}
        disabled={!canUndoEdit}
        onClick={undoBoardEdit}
      />
      <IconButton
        size="sm"
        icon={<Redo className="rtl:-scale-x-100" />}
        label={pick('Redo (Ctrl+Y) — bring the change back', 'إعادة (Ctrl+Y) — استعادة التعديل')}
        disabled={!canRedoEdit}
        onClick={redoBoardEdit}
      />
    </>
  );
}

export interface TeamRowProps extends Tagging {
  isEditing: boolean;
  showsEvents: boolean;
  onToggleEvents: () => void;
  showsTimeline: boolean;
  onToggleTimeline: () => void;
}

export function TeamRow({
  selectTeam,
  press,
  removeLastEvent,
  boardEdits,
  isEditing,
  showsEvents,
  onToggleEvents,
  showsTimeline,
  onToggleTimeline,
}: TeamRowProps) {
  const hasEvents = useMatchPart('filteredEvents').length > 0;
  const { t } = useLang();
  const pick = usePick();
  return (
    <div className="flex shrink-0 items-center gap-1">
      <TeamSwitch selectTeam={selectTeam} />
      {isEditing && <BoardHistory boardEdits={boardEdits} />}
      <IconButton
        size="sm"
        icon={<Undo2 className="rtl:-scale-x-100" />}
        label={`${t('undo')} (${pick('last event', 'آخر حدث')})`}
        disabled={!hasEvents}
        onClick={removeLastEvent}
      />
      <QualityCheck press={press} />
      <IconButton
        size="sm"
        icon={<List />}
        label={showsEvents ? pick('Show the board', 'عرض اللوحة') : pick('Show the events', 'عرض الأحداث')}
        aria-pressed={showsEvents}
        className={cx(showsEvents && ON)}
        onClick={onToggleEvents}
      />
      <IconButton
        size="sm"
        icon={<ChartNoAxesGantt />}
        label={
          showsTimeline
            ? pick('Hide the large timeline', 'إخفاء الخط الزمني الكبير')
            : pick('Show the large timeline', 'عرض الخط الزمني الكبير')
        }
        aria-pressed={showsTimeline}
        className={cx(showsTimeline && ON)}
        onClick={onToggleTimeline}
      />
    </div>
  );
}
