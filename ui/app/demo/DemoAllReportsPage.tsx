/*
 * Shows a demo match with its tagging boards and offers its reports as PDF exports, one at a time
 * or all in a row. The match, the reports and the players come from one set of demo data, and the
 * buttons, the player cards and the full run all go through runDemoExport. That function puts the
 * report's label in the status line, announces it, starts the export and then pauses. The page
 * itself builds no PDF.
 */
import { FileDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Link } from 'react-router-dom';
import { Button } from '../../core/controls/Button';
import { Card } from '../../core/controls/Card';
import { wait } from '../../core/wait';
import { type DemoReport, demoReports } from './allReports';
import { DemoPage, say } from './demoParts';
import { PlayerCard, playerCardGrid } from './PlayerCard';

/**
 * The pause follows every export, the last one included, so a run over 10 reports takes at least 9
 * seconds.
 */
const BETWEEN_EXPORTS_MS = 900;

/**
 * The label is set before start, so the status already names the report while start runs. Nothing
 * start may return is awaited: the pause spaces the exports out but does not tell when one is
 * finished.
 */
async function runDemoExport({ label, start }: DemoReport, setStatus: (text: string) => void) {
  setStatus(label);
  say('info', `Generating English PDF: ${label}`);
  start();
  await wait(BETWEEN_EXPORTS_MS);
}

const Section = ({ title, text, children }: { title: string; text: string; children: ReactNode }) => (
  <Card title={title}>
    <p className="text-muted-foreground">{text}</p>
    <div className="mt-3 flex flex-wrap gap-2">{children}</div>
  </Card>
);

/** What the printed reports of a fully tagged match look like, open to everybody. All of it is in English. */
export default function DemoAllReportsPage() {
  // Kept in state so that later renders, such as those for each new status, go on using the set
  // from the first one.
  const [page] = useState(demoReports);
  const [isBusy, setBusy] = useState(false);
  const [status, setStatus] = useState('');
  const { match, events, boards, phasesReport, individualReports, scoutingReports, players, all } = page;
  const { homeTeam, awayTeam, homeScore, awayScore, date } = match;

  async function exportAll() {
    // Stops a second full run from mixing with the first. Single exports do not look at isBusy and
    // stay possible meanwhile.
    if (isBusy) return;
    setBusy(true);
    try {
      // One after the other on purpose: starting them together would lose the pause between them.
      // If a start throws, the loop ends there and the success message is not shown.
      for (const report of all) await runDemoExport(report, setStatus);
      say('success', 'All English demo PDFs queued — check your Downloads folder');
      // Replaces the label of the last report, which would otherwise stay in the status line as it
      // does after a single export.
      setStatus('All exports queued');
    } finally {
      // Runs after a failure too, so the button does not stay busy and exportAll can be tried
      // again.
      setBusy(false);
    }
  }

  const run = (report: DemoReport) => void runDemoExport(report, setStatus);
  // The caption doubles as the key, so captions must differ within each list that is mapped
  // through this. map also passes an index, which is ignored.
  const button = (report: DemoReport) => (
    <Button key={report.caption} icon={<FileDown />} onClick={() => run(report)}>
      {report.caption}
    </Button>
  );

  return (
    <DemoPage>
      <header className="flex flex-wrap items-end justify-between gap-4">
        <div>
          <p className="text-muted-foreground text-sm">Demo · Full board tagging</p>
          <h1 className="font-semibold text-2xl">English PDF reports — all panels</h1>
          <p className="mt-1 text-muted-foreground">
            {homeTeam.name} {homeScore}-{awayScore} {awayTeam.name} · {date} · {events.length} tagged events
          </p>
        </div>
        <div className="flex flex-col items-end gap-1.5">
          <Button variant="primary" size="lg" icon={<FileDown />} busy={isBusy} onClick={exportAll}>
            Export all English PDFs ({all.length})
          </Button>
          <p aria-live="polite" className="min-h-5 text-muted-foreground text-sm">
            {status}
          </p>
        </div>
      </header>
      <div className="grid gap-3 sm:grid-cols-3">
        {boards.map(({ panel, events: own }) => (
          <div key={panel.id} className="rounded-lg border bg-card px-4 py-3">
            <p className="font-semibold">{panel.name}</p>
            <p className="text-muted-foreground text-sm">
              {panel.buttons.length} tag buttons · {own.length} demo events
            </p>
          </div>
        ))}
      </div>
      <Section
        title="1) Game Phases (collective)"
        text="Phases, press, transitions and set pieces — as if tagged on the Game Phases board."
      >
        {button(phasesReport)}
      </Section>
      <Section
        title="2) Individual"
        text="Match sheet, player sheet, combined squad, and visual one-pagers from Individual tagging."
      >
        {individualReports.map(button)}
        <div className={`${playerCardGrid} mt-2 w-full`}>
          {players.map(({ player, count, rating, report }) => (
            <PlayerCard
              key={player.id}
              player={player}
              rating={rating}
              tagged={`${count} events`}
              onClick={() => run(report)}
            />
          ))}
        </div>
      </Section>
      <Section
        title="3) Scouting"
        text="Panel overview plus player scouting dossier (pillars / physical) from Scouting tags."
      >
        {scoutingReports.map(button)}
      </Section>
      <footer className="text-muted-foreground text-sm">
        PDFs download to your browser Downloads folder · English only · Final report layout after tagging all
        three boards. Also available:{' '}
        <Link to="/demo-individual-reports" className="text-primary-text underline-offset-4 hover:underline">
          /demo-individual-reports
        </Link>
      </footer>
    </DemoPage>
  );
}
