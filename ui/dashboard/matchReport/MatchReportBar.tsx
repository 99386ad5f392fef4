/*
 * Renders the toolbar of the match report: who is shown on screen, the way into the presentation,
 * and the exports in two languages. The viewed side and the exported side are separate values held
 * by the parent; the bar only reports a choice through onView and onExportTeam. The remaining
 * props go to useMatchReportExports, which hands back the save functions and their progress for
 * the two groups of language buttons. The second group appears only if the bulkExport feature is
 * visible.
 */
import { MonitorPlay, Shield } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { Segmented } from '../../core/controls/Segmented';
import { Select } from '../../core/controls/Select';
import type { TeamSide } from '../../core/data/records';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { isolated } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { LanguageButtons } from '../../figures/LanguageButtons';
import { PlayerSelect } from '../../figures/PlayerSelect';
import { useNamedMatch } from '../../figures/useNamedMatch';
import type { ReportedTeam } from './reportedTeam';
import { type MatchReportExport, useMatchReportExports } from './useMatchReportExports';

/**
 * Props that the component does not take out by name are gathered in `report` and passed to the
 * export hook. A new prop meant for the bar alone has to be destructured there, or it travels on
 * to the hook as well.
 */
interface MatchReportBarProps extends MatchReportExport {
  /**
   * The side on screen. It can differ from team.side, which the export select shows.
   */
  viewed: TeamSide;
  onView: (side: TeamSide) => void;
  /** The team whose reports are exported. */
  team: ReportedTeam;
  /**
   * Changes only whose reports are saved; the view is left to onView.
   */
  onExportTeam: (side: TeamSide) => void;
  /**
   * Falls back to an empty string, so PlayerSelect gets a string even while nobody is chosen.
   */
  selectedPlayerId?: string;
  /**
   * Without this handler the player picker is not rendered at all, whatever selectedPlayerId
   * holds.
   */
  onSelectPlayer?: (playerId: string) => void;
  /** Left out where there is nothing to show. */
  onCoachMode?: () => void;
}

/** Whom the report is about, and how it leaves the screen. */
export function MatchReportBar({
  viewed,
  onView,
  onExportTeam,
  selectedPlayerId = '',
  onSelectPlayer,
  onCoachMode,
  ...report
}: MatchReportBarProps) {
  const pick = usePick();
  const { visible } = useFeatureVisibility();
  const { homeTeam, awayTeam } = useNamedMatch();
  // Both exports work from the team inside `report`, so they follow the export select and not the
  // viewed side. Match and player exports have a saving state each, which lets the two button
  // groups show their progress independently.
  const { savingMatch, exportMatchReport, savingPlayers, exportPlayerReports } =
    useMatchReportExports(report);
  // Read from `report` instead of being destructured above, because the hook needs the team there
  // too.
  const { team } = report;
  // The hints are plain strings that mix Latin and Arabic, where no <bdi> can wrap the name, so
  // the name is prepared for that in the text itself. It belongs to the exported team; inside the
  // two option maps below, `name` is a different variable, the plain name of that option.
  const name = isolated(team.name);
  // Shared by the view switch and the export select, so both list home before away. `as const`
  // keeps the values as the literals 'home' and 'away'; widened to string they would no longer fit
  // callbacks that take a TeamSide.
  const teamOptions = [
    { value: 'home' as const, name: homeTeam.name },
    { value: 'away' as const, name: awayTeam.name },
  ];
  return (
    <div className="flex items-center gap-2 max-[1000px]:flex-wrap">
      <Shield className="size-4 shrink-0 max-xl:hidden" aria-hidden />
      <h2 className="whitespace-nowrap font-semibold text-sm">Match Report</h2>
      {onSelectPlayer && (
        <PlayerSelect
          leadsToPlayer
          value={selectedPlayerId}
          onChange={onSelectPlayer}
          className="w-41 min-w-20 shrink"
        />
      )}
      <Segmented
        size="sm"
        label={pick('Team', 'الفريق')}
        value={viewed}
        onChange={onView}
        className="min-w-0 shrink max-sm:w-full"
        options={teamOptions.map(({ value, name }) => ({
          value,
          label: (
            <bdi title={name} className="max-w-25 truncate max-[1000px]:max-w-36 xl:max-w-40">
              {name}
            </bdi>
          ),
        }))}
      />
      <Button
        variant="primary"
        size="sm"
        icon={<MonitorPlay />}
        disabled={!onCoachMode}
        onClick={onCoachMode}
        className="ms-auto shrink-0 max-[1000px]:ms-0"
      >
        {pick('Coach Mode', 'وضع العرض')}
      </Button>
      <span className="flex min-w-0 items-center gap-1 text-muted-foreground text-xs">
        <span className="whitespace-nowrap max-xl:sr-only">{pick('Export for', 'تصدير لـ')}</span>
        <Select
          size="sm"
          className="w-33 min-w-18 shrink max-[1000px]:w-44"
          value={team.side}
          onChange={onExportTeam}
          label={pick('Select one team to export', 'اختر فريقاً واحداً للتصدير')}
          title={pick('Select one team to export', 'اختر فريقاً واحداً للتصدير')}
          options={teamOptions.map(({ value, name }) => ({
            value,
            // Cut by itself, a name loses its end whatever the direction of the page.
            label: <bdi className="block truncate">{name}</bdi>,
          }))}
        />
        <LanguageButtons
          variant="ghost"
          className="px-1.5 xl:px-2"
          saving={savingMatch}
          onSave={exportMatchReport}
          hints={{
            en: { en: `Match Report EN — ${name}`, ar: `Match Report EN — ${name}` },
            ar: { en: `Match Report عربي — ${name}`, ar: `Match Report عربي — ${name}` },
          }}
        />
      </span>
      {visible('bulkExport') && (
        <span className="flex shrink-0 items-center gap-1 border-s ps-2 text-muted-foreground text-xs max-sm:border-0 max-sm:ps-0">
          <LanguageButtons
            variant="ghost"
            className="px-1.5 xl:px-2"
            legend={pick('All players', 'كل اللاعبين')}
            saving={savingPlayers}
            onSave={exportPlayerReports}
            hints={{
              en: { en: `All player reports EN — ${name}`, ar: `تقارير كل اللاعبين EN — ${name}` },
              ar: { en: `All player reports AR — ${name}`, ar: `تقارير كل اللاعبين عربي — ${name}` },
            }}
          />
        </span>
      )}
    </div>
  );
}
