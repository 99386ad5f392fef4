import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang, usePick } from '../../core/texts/lang';
import {
  HB_ATTACK_RESULTS,
  HB_DEFENSE_RESULTS,
  hbResultLabelForPhase,
} from '../../model/handballLive/liveEvents';
import { GOAL_FRAME } from '../goalFrame';
import { type LiveDesk, useHbLiveTag } from './useLiveDesk';

/** How did it end? */
export function ResultQuestion({ desk }: { desk: LiveDesk }) {
  const { lang } = useLang();
  const pick = usePick();
  const { phase } = useHbLiveTag(desk);
  return (
    <div className="hb-answers">
      <h3>
        {phase === 'attack'
          ? pick('Our attack result', 'نتيجة هجومنا')
          : pick('Opponent attack result (against us)', 'نتيجة هجوم المنافس (علينا)')}
      </h3>
      {(phase === 'attack' ? HB_ATTACK_RESULTS : HB_DEFENSE_RESULTS).map((result) => (
        <button
          key={result}
          type="button"
          data-goal={result === 'goal' ? '' : undefined}
          {...pressHandlers(() => desk.press({ do: 'result', result }))}
        >
          {hbResultLabelForPhase(result, lang === 'ar', phase)}
        </button>
      ))}
    </div>
  );
}

const CORNERS = [
  ['Top left', 'أعلى اليسار'],
  ['Top center', 'أعلى الوسط'],
  ['Top right', 'أعلى اليمين'],
  ['Mid left', 'وسط اليسار'],
  ['Center', 'الوسط'],
  ['Mid right', 'وسط اليمين'],
  ['Bottom left', 'أسفل اليسار'],
  ['Bottom center', 'أسفل الوسط'],
  ['Bottom right', 'أسفل اليمين'],
] as const;

/** Into which corner? */
export function CornerQuestion({ desk, player }: { desk: LiveDesk; player: string }) {
  const { lang } = useLang();
  const pick = usePick();
  const { phase, open } = useHbLiveTag(desk);
  const answer = (corner: number | null) => pressHandlers(() => desk.press({ do: 'corner', corner }));
  return (
    <div className="hb-corners">
      <h3>
        {phase === 'attack'
          ? pick('Where did the ball enter their goal?', 'أين دخلت الكرة مرماهم؟')
          : pick('Where did the ball enter OUR goal?', 'أين دخلت الكرة مرمانا؟')}
      </h3>
      <p>
        {open?.result && hbResultLabelForPhase(open.result, lang === 'ar', phase)}
        {player && ' · '}
        <bdi dir="ltr">{player}</bdi>
      </p>
      <div className="hb-mouth" dir="ltr" style={GOAL_FRAME}>
        {CORNERS.map(([en, ar], corner) => (
          <button key={en} type="button" {...answer(corner)}>
            <span dir="auto">{pick(en, ar)}</span>
          </button>
        ))}
      </div>
      <button type="button" {...answer(null)}>
        {pick('Skip', 'تخطٍّ')}
      </button>
    </div>
  );
}
