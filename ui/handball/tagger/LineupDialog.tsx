import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Dialog } from '../../core/controls/Dialog';
import { Name } from '../../core/controls/Name';
import { cx } from '../../core/cx';
import type { TeamSide } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import { HB_ON_COURT, type HbLineup } from '../../model/handballLive/lineups';
import { translatePositionWord } from '../../model/uiLabels';
import { useMatchPart } from '../../session/MatchContext';

const SIDES = {
  home: 'aria-pressed:border-[#14b8a6] aria-pressed:bg-[#14b8a6]/18',
  away: 'aria-pressed:border-[#f97316] aria-pressed:bg-[#f97316]/18',
};

interface LineupDialogProps {
  lineup: HbLineup;
  /** Hears of the changes together: they count from one moment on. */
  onClose: (changed?: HbLineup) => void;
}

/** Who is on court. */
export function LineupDialog({ lineup, onClose }: LineupDialogProps) {
  const pick = usePick();
  const [chosen, setChosen] = useState(lineup);
  const toggle = (side: TeamSide, id: string) => {
    const ids = chosen[side];
    const isOn = ids.includes(id);
    if (!isOn && ids.length >= HB_ON_COURT) {
      showNotice({ kind: 'error', en: 'Max 7 on court', ar: '7 لاعبين في الملعب كحد أقصى', id: 'hb-live' });
      return;
    }
    setChosen({ ...chosen, [side]: isOn ? ids.filter((one) => one !== id) : [...ids, id] });
  };
  const close = () => onClose(chosen === lineup ? undefined : chosen);
  return (
    <Dialog
      open
      size="lg"
      onClose={close}
      title={pick('Seven on court', 'السبعة في الملعب')}
      description={pick(
        'Pick 7 per team including GK. Subs drive minutes and +/-.',
        'اختر 7 لكل فريق مع الحارس. التبديلات تحدد الدقائق و+/-.',
      )}
      footer={
        <Button variant="primary" data-first-focus onClick={() => onClose(chosen)}>
          {pick('Done', 'تم')}
        </Button>
      }
    >
      <div className="grid grid-cols-1 gap-4 sm:grid-cols-2">
        <Side side="home" ids={chosen.home} onToggle={toggle} />
        <Side side="away" ids={chosen.away} onToggle={toggle} />
      </div>
    </Dialog>
  );
}

interface SideProps {
  side: TeamSide;
  ids: readonly string[];
  onToggle: (side: TeamSide, id: string) => void;
}

function Side({ side, ids, onToggle }: SideProps) {
  const { lang } = useLang();
  const pick = usePick();
  const match = useMatchPart('match');
  const squad = useMatchPart(side === 'home' ? 'homePlayers' : 'awayPlayers');
  return (
    <section className="min-w-0">
      <h3 className="mb-2 font-semibold text-sm">
        <bdi>{translatePositionWord(match[`${side}Team`].name, lang)}</bdi>{' '}
        <bdi dir="ltr" className="tabular-nums">
          ({ids.length}/{HB_ON_COURT})
        </bdi>
      </h3>
      {squad.length === 0 && (
        <p className="text-muted-foreground text-sm">
          {pick(
            'No squad: type their shirt numbers while tagging.',
            'لا توجد تشكيلة: اكتب أرقام القمصان أثناء التاج.',
          )}
        </p>
      )}
      <div className="grid grid-cols-2 gap-1">
        {squad.map(({ id, number, name }) => (
          <button
            key={id}
            type="button"
            aria-pressed={ids.includes(id)}
            onClick={() => onToggle(side, id)}
            className={cx(
              'flex h-10 min-w-0 items-center gap-2 rounded-md border px-2 text-muted-foreground text-sm hover:bg-foreground/5 aria-pressed:text-foreground',
              SIDES[side],
            )}
          >
            <bdi dir="ltr" className="min-w-6.5 font-semibold tabular-nums">
              #{number || '?'}
            </bdi>
            <Name className="min-w-0">{name}</Name>
          </button>
        ))}
      </div>
    </section>
  );
}
