import { ArrowLeft, FileDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Link } from 'react-router-dom';
import { Button } from '../../core/controls/Button';
import { BrandLogo } from '../../core/controls/brand';
import { Card } from '../../core/controls/Card';
import type { MatchEvent } from '../../core/data/records';
import { showNotice } from '../../core/texts/notice';
import { wait } from '../../core/wait';
import { eventsInPanelScope } from '../../model/panelScope';
import { computeFairRating } from '../../model/ratings/fairRating';
import { ratingColor } from '../../model/ratings/scoreBands';
import type { TagPanel } from '../../model/tagPanel';
import { exportProPanelReportPdf } from '../../reports/exportReport';
import { buildAllReportsDemo } from './allReportsDemo';

interface DemoReport {
  /** Of its button. */
  caption: string;
  /** Said when it is started. */
  label: string;
  start: () => unknown;
}

const BETWEEN_EXPORTS_MS = 900;

const say = (kind: 'info' | 'success', text: string) => showNotice({ kind, en: text, ar: text });

function buildPage() {
  const { match, homePlayers, events, panels } = buildAllReportsDemo();
  const boards = panels.map((panel) => ({ panel, events: eventsInPanelScope(events, panel.name, panel.id) }));
  const boardOf = (id: string) => boards.find(({ panel }) => panel.id === id) ?? boards[0]!;
  const panelReport = (id: string, kind: string) => () => {
    const { panel, events: own } = boardOf(id);
    exportProPanelReportPdf({
      kind,
      panelLabel: panel.name,
      match,
      events: own,
      buttons: panel.buttons,
      lang: 'en',
    });
  };
  const phases: DemoReport = {
    caption: 'Export Game Phases PDF (EN)',
    label: 'Game Phases report',
    start: panelReport('panel-game-phases', 'phases'),
  };
  const scouting: DemoReport = {
    caption: 'Scouting panel PDF',
    label: 'Scouting panel',
    start: panelReport('panel-scouting', 'custom'),
  };
  const individual = boardOf('panel-individual-2').events;
  const players = homePlayers.map((player) => {
    const own = individual.filter(({ playerId }) => playerId === player.id);
    return { ...player, events: own.length, rating: computeFairRating(own, player.position).overall };
  });
  const all = [
    { ...phases, label: 'Game Phases panel report' },
    { ...scouting, label: 'Scouting panel report' },
  ];
  return { match, events, boards, phases, scouting, players, all };
}

async function runDemoExport({ label, start }: DemoReport, setStatus: (text: string) => void) {
  setStatus(label);
  say('info', `Generating English PDF: ${label}`);
  start();
  await wait(BETWEEN_EXPORTS_MS);
}

function Section({ title, text, children }: { title: string; text: string; children: ReactNode }) {
  return (
    <Card title={title}>
      <p className="text-muted-foreground">{text}</p>
      <div className="mt-3">{children}</div>
    </Card>
  );
}

const BoardCard = ({ panel, events }: { panel: TagPanel; events: MatchEvent[] }) => (
  <div className="rounded-lg border bg-card px-4 py-3">
    <p className="font-semibold">{panel.name}</p>
    <p className="text-muted-foreground text-sm">
      {panel.buttons.length} tag buttons · {events.length} demo events
    </p>
  </div>
);

/** What the printed reports of a fully tagged match look like, open to everybody. All of it is in English. */
export default function DemoAllReportsPage() {
  const [page] = useState(buildPage);
  const [isBusy, setBusy] = useState(false);
  const [status, setStatus] = useState('');
  const { match, events, boards, phases, scouting, players, all } = page;
  const { homeTeam, awayTeam, homeScore, awayScore, date } = match;

  async function exportAll() {
    if (isBusy) return;
    setBusy(true);
    try {
      for (const [index, report] of all.entries()) {
        const label = `${index + 1}/${all.length} ${report.label}`;
        await runDemoExport({ ...report, label }, setStatus);
      }
      say('success', 'All English demo PDFs queued — check your Downloads folder');
      setStatus('All exports queued');
    } finally {
      setBusy(false);
    }
  }

  const button = (report: DemoReport) => (
    <Button icon={<FileDown />} onClick={() => void runDemoExport(report, setStatus)}>
      {report.caption}
    </Button>
  );

  return (
    <main lang="en" dir="ltr" className="h-full overflow-y-auto bg-background">
      <div className="mx-auto flex max-w-5xl flex-col gap-4 px-6 py-6">
        <header className="flex flex-wrap items-end justify-between gap-4">
          <div>
            <div className="mb-4 flex items-center gap-4">
              <BrandLogo wordmark />
              <Link
                to="/"
                className="flex items-center gap-1.5 rounded-sm text-primary-text text-sm underline-offset-4 hover:underline"
              >
                <ArrowLeft className="size-4" aria-hidden />
                Back
              </Link>
            </div>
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
          {boards.map((board) => (
            <BoardCard key={board.panel.id} {...board} />
          ))}
        </div>
        <Section
          title="1) Game Phases (collective)"
          text="Phases, press, transitions and set pieces — as if tagged on the Game Phases board."
        >
          {button(phases)}
        </Section>
        <Section title="2) Individual" text="The fair rating of each home player, from Individual tagging.">
          <ul className="grid gap-2 sm:grid-cols-2 lg:grid-cols-4">
            {players.map(({ id, number, name, position, events: count, rating }) => (
              <li key={id} className="flex items-center gap-3 rounded-md border bg-surface-0 px-3 py-2">
                <div className="min-w-0 flex-1">
                  <p className="truncate font-medium">
                    #{number} {name}
                  </p>
                  <p className="text-muted-foreground text-xs">
                    {position} · {count} events
                  </p>
                </div>
                {/* The colours of the ratings are light: they need a dark ground. */}
                <span
                  className="rounded-md bg-[#0f0f0f] px-2 py-1 font-bold tabular-nums"
                  style={{ color: ratingColor(rating) }}
                >
                  {rating.toFixed(1)}
                </span>
              </li>
            ))}
          </ul>
        </Section>
        <Section title="3) Scouting" text="Panel overview, with the physical figures, from Scouting tags.">
          {button(scouting)}
        </Section>
        <footer className="text-muted-foreground text-sm">
          PDFs download to your browser Downloads folder · English only · Final report layout after tagging
          all three boards.
        </footer>
      </div>
    </main>
  );
}
