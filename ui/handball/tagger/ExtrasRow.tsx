import { pressHandlers } from '../../core/page/pressHandlers';
import { useLang, usePick } from '../../core/texts/lang';
import { HB_EXTRA_RESULTS, type HbLiveResult, hbResultLabel } from '../../model/handballLive/liveEvents';
import { type LiveDesk, useHbLiveTag } from './useLiveDesk';

/** What can happen at any time: cards, suspensions, a lost ball. */
export function ExtrasRow({ desk }: { desk: LiveDesk }) {
  const { lang } = useLang();
  const pick = usePick();
  const { phase, pending } = useHbLiveTag(desk);
  const inDefense: Partial<Record<HbLiveResult, string>> = {
    seven_m_won: pick('7m against', '7م علينا'),
    turnover: pick('They lost ball', 'فقدوا الكرة'),
  };
  return (
    <div className="hb-extras">
      {HB_EXTRA_RESULTS.map((result) => (
        <button
          key={result}
          type="button"
          data-result={result}
          aria-pressed={pending === result}
          {...pressHandlers(() => desk.press({ do: 'extra', result }))}
        >
          {(phase === 'defense' && inDefense[result]) || hbResultLabel(result, lang === 'ar')}
        </button>
      ))}
    </div>
  );
}
