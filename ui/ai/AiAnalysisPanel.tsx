import { useState } from 'react';
import type { MatchEvent } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { EventClipModal } from '../figures/EventClipModal';
import { ReportShell } from '../figures/reportBlocks';
import { eventsInPanelScope } from '../model/panelScope';
import { useMatchPart } from '../session/MatchContext';
import { AnalysisControls } from './AnalysisControls';
import { AnalysisReport } from './AnalysisReport';
import { analysisSources } from './analysisSources';
import { type AnalysisChoices, useAnalysis } from './useAnalysis';

/** Rules count what was tagged, and a language model writes what it means for the coach. */
export default function AiAnalysisPanel() {
  const pick = usePick();
  const match = useMatchPart('match');
  const events = useMatchPart('events');
  const players = useMatchPart('allPlayers');
  const sources = analysisSources(match.sport);
  const [chosen, setChosen] = useState<AnalysisChoices>(() => ({
    // A board that nobody has used would give an empty page.
    source: sources.find((name) => eventsInPanelScope(events, name, undefined).length > 0) ?? sources[0]!,
    scope: 'team',
    teamId: 'home',
    playerId: '',
    briefMode: 'coach-brief',
    imported: null,
  }));
  const [clip, setClip] = useState<MatchEvent | null>(null);
  const analysis = useAnalysis();
  // The sport of the match can change.
  const isKnown = chosen.source === 'import' || sources.includes(chosen.source);
  const choices = isKnown ? chosen : { ...chosen, source: sources[0]! };

  function playClip(eventId: string) {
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
        onChange={(change) => setChosen({ ...choices, ...change })}
        analysis={analysis}
        onRun={() => void analysis.runAgent({ ...choices, match, events, players })}
      />
      {analysis.result ? (
        <AnalysisReport result={analysis.result} isWriting={analysis.isRunning} onPlay={playClip} />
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
