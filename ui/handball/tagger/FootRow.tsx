import { Activity, ArrowLeftRight, ClipboardList, Ellipsis, Flag, Undo2 } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Popover } from '../../core/controls/Popover';
import { Segmented } from '../../core/controls/Segmented';
import { leaveKeysFree, pressHandlers } from '../../core/page/pressHandlers';
import { useStore } from '../../core/store';
import { useLang, usePick } from '../../core/texts/lang';
import { eventDisplayName } from '../../model/eventName';
import { translatePositionWord } from '../../model/uiLabels';
import { useMatchPart } from '../../session/MatchContext';
import { ATTACK_SYSTEMS, DEFENSE_SYSTEMS } from './liveTag';
import { useLiveClock } from './useLiveClock';
import { type LiveDesk, useHbLiveTag } from './useLiveDesk';

interface FootRowProps {
  desk: LiveDesk;
  onOpenTimeout: () => void;
  onOpenCoach: () => void;
  onOpenLineup: () => void;
}

/** Back one event, and the ways to what the coach needs. */
export function FootRow({ desk, onOpenTimeout, onOpenCoach, onOpenLineup }: FootRowProps) {
  const { lang } = useLang();
  const pick = usePick();
  const addedIds = useStore(desk.session, (now) => now.addedIds);
  const events = useMatchPart('events');
  const last = events.findLast(
    ({ id }) => id === addedIds.findLast((added) => events.some((one) => one.id === added)),
  );
  const tools = [
    {
      icon: <ClipboardList aria-hidden />,
      label: pick('Timeout', 'مستقطع'),
      hint: pick('Timeout talk card', 'بطاقة الوقت المستقطع'),
      open: onOpenTimeout,
    },
    { icon: <Activity aria-hidden />, label: pick('Coach', 'المدرب'), open: onOpenCoach },
    { icon: <ArrowLeftRight aria-hidden />, label: pick('Subs', 'التبديل'), open: onOpenLineup },
  ];
  return (
    <div className="hb-foot">
      <button type="button" className="hb-undo" {...pressHandlers(desk.undo)}>
        <Undo2 className="rtl:-scale-x-100" aria-hidden />
        <span>
          {pick('Undo', 'تراجع')}
          {last && (
            <small>
              {pick('Last:', 'الأخير:')} {eventDisplayName(last, lang)}
            </small>
          )}
        </span>
      </button>
      {tools.map(({ icon, label, hint, open }) => (
        <button
          key={label}
          type="button"
          className="hb-tool"
          title={hint}
          onMouseDown={leaveKeysFree}
          onClick={open}
        >
          {icon}
          {label}
        </button>
      ))}
      <MoreMenu desk={desk} onOpenLineup={onOpenLineup} />
    </div>
  );
}

function MoreMenu({ desk, onOpenLineup }: Pick<FootRowProps, 'desk' | 'onOpenLineup'>) {
  const { lang } = useLang();
  const pick = usePick();
  const [isOpen, setOpen] = useState(false);
  const { phase, systems } = useHbLiveTag(desk);
  const { half } = useLiveClock(desk);
  const { homeTeam, awayTeam } = useMatchPart('match');
  const [attacker, defender] = phase === 'attack' ? [homeTeam, awayTeam] : [awayTeam, homeTeam];
  const { attackSystem, defenseSystem } = systems[phase];
  const close = (run: () => void) => () => {
    setOpen(false);
    run();
  };
  const choices = [
    {
      team: attacker.name,
      label: pick('Attack system', 'نظام الهجوم'),
      value: attackSystem,
      options: ATTACK_SYSTEMS,
      choose: (system: string) => desk.press({ do: 'systems', systems: { attackSystem: system } }),
    },
    {
      team: defender.name,
      label: pick('Defense system', 'نظام الدفاع'),
      value: defenseSystem,
      options: DEFENSE_SYSTEMS,
      choose: (system: string) => desk.press({ do: 'systems', systems: { defenseSystem: system } }),
    },
  ];
  const entry = 'h-11 w-full justify-start px-2.5 text-foreground';
  return (
    <Popover
      open={isOpen}
      onOpenChange={setOpen}
      align="end"
      side="top"
      className="w-75 p-1.5"
      // On the first entry, Enter would end the half.
      onOpenAutoFocus={(event) => event.preventDefault()}
      // Back on the button, the next Space would open the menu again instead of starting the video.
      onCloseAutoFocus={(event) => event.preventDefault()}
      trigger={
        <button type="button" className="hb-tool">
          <Ellipsis aria-hidden />
          {pick('More', 'المزيد')}
        </button>
      }
    >
      <Button variant="ghost" icon={<Flag />} className={entry} onClick={close(desk.endHalf)}>
        {half === 1 ? pick('End first half', 'إنهاء الشوط الأول') : pick('End match', 'إنهاء المباراة')}
      </Button>
      <Button variant="ghost" icon={<ArrowLeftRight />} className={entry} onClick={close(onOpenLineup)}>
        {pick('Substitutions (7 on court)', 'التبديلات (7 في الملعب)')}
      </Button>
      <hr className="mx-1 my-1 border-t" />
      {choices.map(({ team, label, value, options, choose }) => (
        <div key={label} className="grid gap-1 px-2.5 py-1.5 text-xs">
          <p className="truncate">
            <bdi className="font-semibold">{translatePositionWord(team, lang)}</bdi>{' '}
            <span className="text-muted-foreground">{label}</span>
          </p>
          <Segmented
            label={label}
            className="[direction:ltr] [&>button]:h-9"
            value={value}
            onChange={choose}
            options={options.map((system) => ({ value: system as string, label: system }))}
          />
        </div>
      ))}
    </Popover>
  );
}
