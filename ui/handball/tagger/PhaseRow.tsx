import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang, usePick } from '../../core/texts/lang';
import { HB_FLAG_LABELS, hbResultLabelForPhase, hbZoneLabel } from '../../model/handballLive/liveEvents';
import type { HbTaggerStep } from './liveTag';
import { type LiveDesk, useHbLiveTag } from './useLiveDesk';

/** Who attacks, and what is special about the next shot. */
export function PhaseRow({ desk }: { desk: LiveDesk }) {
  const { lang } = useLang();
  const pick = usePick();
  const tag = useHbLiveTag(desk);
  const phases = { attack: pick('Attack', 'هجوم'), defense: pick('Defense', 'دفاع') };
  return (
    <div className="hb-phases">
      {(['attack', 'defense'] as const).map((phase) => (
        <button
          key={phase}
          type="button"
          data-phase={phase}
          aria-pressed={tag.phase === phase}
          {...pressHandlers(() => desk.press({ do: 'phase', phase }))}
        >
          {phases[phase]}
        </button>
      ))}
      {(['fastBreak', 'emptyGoal'] as const).map((flag) => (
        <button
          key={flag}
          type="button"
          data-flag={flag}
          aria-pressed={tag[flag]}
          {...pressHandlers(() => desk.press({ do: 'flag', flag }))}
        >
          {HB_FLAG_LABELS[flag][lang]}
        </button>
      ))}
    </div>
  );
}

const STEPS: HbTaggerStep[] = ['spot', 'player', 'result', 'corner'];

/** The four questions, with their answers so far. An answer leads back to its question. */
export function Steps({ desk, player }: { desk: LiveDesk; player: string }) {
  const { lang } = useLang();
  const pick = usePick();
  const { step, open, phase } = useHbLiveTag(desk);
  const names = {
    spot: pick('Zone', 'المنطقة'),
    player: pick('Player', 'اللاعب'),
    result: pick('Result', 'النتيجة'),
    corner: pick('Goal', 'المرمى'),
  };
  const answers: Partial<Record<HbTaggerStep, string>> = {
    spot: open?.zone && hbZoneLabel(open.zone, lang === 'ar'),
    player,
    result: open?.result && hbResultLabelForPhase(open.result, lang === 'ar', phase),
  };
  const now = STEPS.indexOf(step);
  return (
    <ol className="hb-steps">
      {STEPS.map((one, index) => (
        <li key={one} aria-current={one === step ? 'step' : undefined}>
          <i>{index + 1}</i>
          {index < now ? (
            <button type="button" {...pressHandlers(() => desk.goBack(one))}>
              <bdi>{answers[one] || names[one]}</bdi>
            </button>
          ) : (
            <span className="truncate">{names[one]}</span>
          )}
        </li>
      ))}
    </ol>
  );
}
