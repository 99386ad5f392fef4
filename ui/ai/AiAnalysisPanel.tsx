/*
 * Holds the choices for an analysis, starts it and shows its report, or a short instruction while
 * there is none. Defaults taken from the tagged events are overlaid with what the user changed,
 * then checked against the present sport and squad. The controls get the checked choices and send
 * back partial changes; a run gets the same choices with the match, its events and its players.
 * The report asks for clips by event id, which open in a modal here.
 */
import { useState } from 'react';
import { useFilePicker } from '../core/controls/useFilePicker';
import type { MatchEvent, TeamSide } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { EventClipModal } from '../figures/EventClipModal';
import { ReportShell } from '../figures/reportBlocks';
import { normalizeSport } from '../model/matchSport';
import { eventsInPanelScope } from '../model/panelScope';
import { aiSourcesForSport } from '../model/sport';
import { actionsOf } from '../model/stats/actions';
import { useKept } from '../session/keptState';
import { useMatchPart } from '../session/MatchContext';
import { AnalysisControls } from './AnalysisControls';
import { AnalysisReport } from './AnalysisReport';
import { importReport } from './import/importReport';
import { type AnalysisChoices, useAnalysis } from './useAnalysis';

const IMPORTED_FILES =
  '.csv,.xlsx,.xls,.pdf,text/csv,application/pdf,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * The side that all actions belong to. Actions of home alone give 'home'; actions of both sides,
 * or none at all, give undefined, and the caller falls back to 'home'.
 */
function onlyTeamOf(events: readonly MatchEvent[]): TeamSide | undefined {
  const [first, ...others] = new Set(actionsOf(events).map(({ teamId }) => teamId));
  return others.length === 0 ? first : undefined;
}

/** Rules count what was tagged, and a language model writes what it means for the coach. */
export default function AiAnalysisPanel() {
  const pick = usePick();
  const match = useMatchPart('match');
  const events = useMatchPart('events');
  const players = useMatchPart('allPlayers');
  const sources = aiSourcesForSport(normalizeSport(match.sport));
  // Worked out once, when the panel mounts: tagging another board later does not move the
  // selection under the user's hands.
  const [first] = useState<AnalysisChoices>(() => ({
    // A board or a team that nobody has tagged would give an empty page.
    source: sources.find((name) => eventsInPanelScope(events, name, undefined).length > 0) ?? sources[0]!,
    scope: 'team',
    teamId: onlyTeamOf(events) ?? 'home',
    playerId: '',
    briefMode: 'coach-brief',
    imported: null,
  }));
  // Holds just the fields the user changed, so an untouched field still follows the defaults of
  // the present match.
  const [changes, setChanges] = useKept<Partial<AnalysisChoices>>('analysis.choices', {});
  const change = (more: Partial<AnalysisChoices>) => setChanges((now) => ({ ...now, ...more }));
  const chosen = { ...first, ...changes };
  const [clip, setClip] = useState<MatchEvent | null>(null);
  const analysis = useAnalysis();
  // The sport of the match can change, and players can leave the squad.
  const isKnown = chosen.source === 'import' || sources.includes(chosen.source);
  // Corrected on each render and not written back: if the sport or the player returns, the user's
  // choice is valid again. A player who left becomes '', which blocks a run for a single player
  // until another is picked.
  const choices = {
    ...chosen,
    source: isKnown ? chosen.source : sources[0]!,
    playerId: players.some(({ id }) => id === chosen.playerId) ? chosen.playerId : '',
  };

  const importer = useFilePicker(IMPORTED_FILES, async (file) => {
    const imported = await importReport(file);
    // The source switches together with the file, so the import is what the next run analyses.
    // Without a result the earlier choices stay.
    if (imported) change({ imported, source: 'import' });
  });

  function playClip(eventId: string) {
    // A report names events by id, and an event may be gone from the match by the time its clip is
    // asked for.
    const event = events.find(({ id }) => id === eventId);
    if (event) return setClip(event);
    showNotice({
      kind: 'info',
      en: 'Clip not found in current match events',
      ar: 'المقطع غير موجود في أحداث المباراة الحالية',
    });
  }

  return (
    <ReportShell>
      <AnalysisControls
        choices={choices}
        sources={sources}
        onChange={change}
        analysis={analysis}
        importer={importer}
        onRun={() => void analysis.runAgent({ ...choices, match, events, players })}
      />
      {analysis.result ? (
        <AnalysisReport
          result={analysis.result}
          isWriting={analysis.isRunning}
          onPlay={playClip}
          onWriteAgain={analysis.writeAgain}
        />
      ) : (
        <p className="mx-auto max-w-prose text-balance px-4 py-16 text-center text-muted-foreground">
          {pick(
            'Pick a report source or import a file, then run the agent. Rules compute facts first; the model writes recommendations.',
            'اختر مصدر التقرير أو استورد ملفاً، ثم شغّل الوكيل. تحسب القواعد الحقائق أولاً، ثم يكتب النموذج التوصيات.',
          )}
        </p>
      )}
      <EventClipModal event={clip} onClose={() => setClip(null)} />
    </ReportShell>
  );
}
