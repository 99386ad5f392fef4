/*
 * Asks the two questions of live tagging: where on the court something happened, and which player
 * it was. Touches, chips, names and typed shirt numbers all end in desk.press, and the tag read
 * back from the desk decides what is asked and shown next. Both questions share the court, which
 * takes a new spot in either of them and can set the players around the current one. Digits typed
 * for a shirt belong to the last added event and vanish once another is added. Players under
 * suspension can't be picked from the names and get no chip.
 */
import { Delete } from 'lucide-react';
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { Aim } from '../../core/controls/Aim';
import { usePointKeys } from '../../core/controls/usePointKeys';
import type { Player, TeamSide } from '../../core/data/records';
import { latinDigits } from '../../core/latinDigits';
import { controlReachedByKeys } from '../../core/page/focusByKeys';
import { pressHandlers } from '../../core/page/pressHandlers';
import { isTextField, latinKey } from '../../core/page/shortcutKeys';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import { useSize } from '../../core/useSize';
import { hbResultLabelForPhase } from '../../model/handballLive/liveEvents';
import { hbMatchClock } from '../../model/handballLive/matchClock';
import { activeHbSuspensions, hbSuspensionsOf } from '../../model/handballLive/suspensions';
import { lastNameOf } from '../../model/lastName';
import { courtPercentToMetres, courtPointFromPointer } from '../../model/pitch/pitchPoints';
import { HandballCourtSvg } from '../../model/pitch/SportPitch';
import { useMatchPart } from '../../session/MatchContext';
import { courtView, ringAround } from './courtView';
import { isForEitherSide, sideInPlay, sideOfShirt } from './liveTag';
import { useLiveClock } from './useLiveClock';
import { type LiveDesk, useHbLiveTag } from './useLiveDesk';

export type OnCourt = Readonly<Record<TeamSide, readonly Player[]>>;

interface CourtProps {
  desk: LiveDesk;
  isWhole?: boolean;
  /** Whom the spot is asked about, around it. */
  players?: readonly Player[];
  /**
   * Laid inside the same box as the court, after the chips, such as the hint and the view buttons
   * of the first question.
   */
  children?: ReactNode;
}

/**
 * Players beyond this number get no chip around the spot, but they remain in the list of names.
 */
const MOST_CHIPS = 8;
const WIDE_PX = 500;
const HIGH_PX = 400;

/** The court takes touches in the first two questions: whoever missed the spot touches again. */
function Court({ desk, isWhole = false, players = [], children }: CourtProps) {
  const pick = usePick();
  const { phase, open } = useHbLiveTag(desk);
  const { ref, ...size } = useSize();
  // Stays empty until a spot has been touched; the marker and the ring both depend on it.
  const spot = open && courtPercentToMetres(open.x, open.y);
  // In attack the view is set for the right goal, otherwise for the left one. It also depends on
  // the measured size, so it changes with the layout.
  const view = courtView(size, { goal: phase === 'attack' ? 'right' : 'left', isWhole, spotX: spot?.x });
  // Large chips need room both ways: 600 by 401 pixels gives 52, while 600 by 400 still gives 44.
  const chip = size.width >= WIDE_PX && size.height > HIGH_PX ? 52 : 44;
  const chips = players.slice(0, MOST_CHIPS);
  const touch = (point: { x: number; y: number }) => desk.press({ do: 'touch', ...point });
  // Not led there by itself: Space and the arrows are the video's until somebody goes to the court.
  const { aim, onKeyDown, aimProps } = usePointKeys(touch, open ?? undefined);
  // Leaves out the ref, so the hook never receives the drawing's element; its other props still go
  // onto it.
  const { ref: _, ...aimable } = aimProps;
  const aimed = aim && courtPercentToMetres(aim.x, aim.y);
  // Chips are HTML buttons placed in pixels, while the spot is in metres of the court. With the
  // view starting at 20 m and 25 pixels per metre, a spot at 33 m lies (33 - 20) * 25 = 325 pixels
  // from the left. There is no ring before the box has been measured.
  const ring =
    spot && size.width > 0
      ? ringAround(
          {
            x: (spot.x - view.left) * view.pixelsPerMetre,
            y: (spot.y - view.top) * view.pixelsPerMetre,
          },
          chips.length,
          chip,
          { left: 0, top: 0, ...size },
          view.pixelsPerMetre,
        )
      : null;
  // The box must be rendered even while its width is 0, because it is what gets measured; the
  // court follows once there is a width.
  return (
    <div className="hb-court" ref={ref}>
      {size.width > 0 && (
        <HandballCourtSvg
          idPrefix="hb-live"
          role="img"
          aria-label={pick('Court', 'الملعب')}
          viewBox={`${view.left} ${view.top} ${view.width} ${view.height}`}
          className="outline-none"
          {...pressHandlers<SVGSVGElement>((event) => touch(courtPointFromPointer(event)))}
          onKeyDown={onKeyDown}
          {...aimable}
        >
          {spot && <circle cx={spot.x} cy={spot.y} r="0.4" fill="#fff" stroke="#0b1d36" strokeWidth="0.14" />}
          {aimed && <Aim {...aimed} size={1} />}
        </HandballCourtSvg>
      )}
      {ring?.map(({ x, y }, index) => {
        // Places and chips are paired by index, so the ring must not return more places than the
        // chips it was asked for.
        const player = chips[index]!;
        return (
          <button
            key={player.id}
            type="button"
            className="hb-chip"
            title={player.name}
            style={{ left: x, top: y, '--chip': `${chip}px` } as React.CSSProperties}
            {...pressHandlers(() =>
              desk.press({ do: 'player', playerId: player.id, teamId: sideInPlay(phase) }),
            )}
          >
            {player.number || '–'}
          </button>
        );
      })}
      {children}
    </div>
  );
}

/** Where? */
export function SpotQuestion({ desk }: { desk: LiveDesk }) {
  const pick = usePick();
  const { phase } = useHbLiveTag(desk);
  // Lives just as long as this question: each time it is mounted anew it starts with the half
  // view. The court in the player question isn't told of it.
  const [isWhole, setWhole] = useState(false);
  const views = [
    { label: pick('Half', 'نصف'), whole: false },
    { label: pick('Full', 'كامل'), whole: true },
  ];
  return (
    <div className="hb-field h-full">
      <Court desk={desk} isWhole={isWhole}>
        <div className="hb-over hb-views">
          {views.map(({ label, whole }) => (
            <button
              key={label}
              type="button"
              aria-pressed={isWhole === whole}
              {...pressHandlers(() => setWhole(whole))}
            >
              {label}
            </button>
          ))}
        </div>
        <p className="hb-over hb-hint" dir="auto">
          <b>
            {phase === 'attack'
              ? pick('1. Touch shot spot', '1. المس مكان التسديد')
              : pick('1. Defense end', '1. جهة الدفاع')}
          </b>
          <br />
          {pick('Touch the spot on the court', 'المس المكان في الملعب')}
        </p>
      </Court>
    </div>
  );
}

/** Digits from the keyboard reach the field wherever the focus is, before the player of the video takes them. */
function useDigitKeys(press: (key: string) => void) {
  // The listener below is added once and would keep the function of the first render, in which the
  // shirt is still empty: typing 1 and then 2 would give "2" instead of "12". The ref always leads
  // it to the latest function.
  const latest = useRef(press);
  // Has no dependency list on purpose, so it runs after every render.
  useEffect(() => {
    latest.current = press;
  });
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const { ctrlKey, metaKey, altKey, target } = event;
      const key = latinKey(event);
      // The shirt field is a text field and handles its own keys; without this test a digit typed
      // there would be taken from it. Shortcuts with a modifier and keys pressed while a dialog is
      // open are left alone too.
      if (ctrlKey || metaKey || altKey || isTextField(target) || document.querySelector('[role=dialog]'))
        return;
      if (!/^(?:\d|Backspace|Enter)$/.test(key)) return;
      // Enter on a button reached by keyboard must press that button, not confirm the shirt.
      if (key === 'Enter' && controlReachedByKeys(target)) return;
      event.preventDefault();
      // Prevents handlers further along, and later ones on the document, from acting on the same
      // digit.
      event.stopImmediatePropagation();
      latest.current(key);
    };
    // Listens in the capture phase, so it runs before handlers on the elements inside the
    // document. The removal has to pass the same flag, or the listener would stay.
    document.addEventListener('keydown', onKeyDown, true);
    return () => document.removeEventListener('keydown', onKeyDown, true);
  }, []);
}

const MOST_DIGITS = 3;
/**
 * Named like the keys of a keyboard event, so that the pad and the keyboard can share one handler.
 */
const PAD = ['1', '2', '3', '4', '5', '6', '7', '8', '9', 'Backspace', '0', 'Enter'];

/** The digits of this question. After a 7 m won the next one is about a player as well: it begins without them. */
function useShirt({ session }: LiveDesk) {
  const after = useStore(session, ({ addedIds }) => addedIds.at(-1));
  // The digits are stored with the id that was last when they were typed.
  const [typed, setTyped] = useState({ after, shirt: '' });
  // Digits typed after another event read as empty. This works in the very render that brings the
  // new id, without an effect to clear them: "12" typed after event A is gone as soon as event B
  // is added.
  const shirt = typed.after === after ? typed.shirt : '';
  // Cuts here, so the field, the pad and the keyboard obey the same limit: "1234" becomes "123".
  return [shirt, (next: string) => setTyped({ after, shirt: next.slice(0, MOST_DIGITS) })] as const;
}

/** Who? Of the side in play; in defence also who of us took the ball, and for cards anyone. */
export function PlayerQuestion({ desk, onCourt }: { desk: LiveDesk; onCourt: OnCourt }) {
  const pick = usePick();
  const tag = useHbLiveTag(desk);
  const { phase, pending, open } = tag;
  const [shirt, setShirt] = useShirt(desk);
  // The whole squads, not just those on court, are used to find the side a shirt number belongs
  // to.
  const squads = { home: useMatchPart('homePlayers'), away: useMatchPart('awayPlayers') };
  const suspended = useSuspendedIds(desk);
  const side = sideInPlay(phase);
  // If nobody of this side is known to be on court, the digit pad takes the place of the court,
  // and the field asks for no on-screen keyboard.
  const asked = onCourt[side];
  const isCard = isForEitherSide(pending);
  const team = sideOfShirt(shirt, tag, { squads });
  // Uses the side found for the shirt unless a button names one, as "Us" and "Them" do for cards.
  // Handlers must call it through a function of their own, or their event would arrive as the
  // side.
  const confirm = (teamId = team) => desk.press({ do: 'shirt', shirt, teamId });
  const pressKey = (key: string) => {
    if (key === 'Enter') confirm();
    else if (key === 'Backspace') setShirt(shirt.slice(0, -1));
    else setShirt(shirt + key);
  };
  useDigitKeys(pressKey);
  // A result already chosen opens both lists only if it is a card. Without one, defence shows
  // both, since either their shooter or our player who took the ball may be meant.
  const hasBoth = pending ? isCard : phase === 'defense';
  // The side in play comes first, and its list is the one marked as asked.
  const lists: TeamSide[] = hasBoth ? [side, side === 'home' ? 'away' : 'home'] : [side];
  // The order matters: a result waiting for its player is named first, then a 7m throw, and only
  // then does the phase decide the wording.
  const question = () => {
    if (pending) {
      // Both languages are fetched because pick expects the English and the Arabic text side by
      // side.
      const [en, ar] = [false, true].map((inArabic) => hbResultLabelForPhase(pending, inArabic, phase));
      return pick(`${en}: pick the player`, `${ar}: اختر اللاعب`);
    }
    if (open?.zone === 'seven_m') return pick('7m throw: pick who throws', 'رمية 7م: اختر من يرميها');
    if (phase === 'attack') return pick('Attack: pick our shooter', 'هجوم: اختر مسدّدنا');
    return pick(
      'Defense: pick their shooter or our player for steal',
      'دفاع: اختر مسدّدهم أو لاعبنا لسرقة الكرة',
    );
  };
  return (
    <div className="hb-where">
      <h3 className="hb-ask">{question()}</h3>
      <div className="hb-field">
        <div className="hb-people">
          <div className="hb-shirt">
            <input
              aria-label={pick('Shirt #', 'رقم القميص')}
              placeholder="#"
              inputMode={asked.length > 0 ? 'numeric' : 'none'}
              value={shirt}
              onChange={({ target }) => setShirt(latinDigits(target.value))}
              onKeyDown={({ key }) => key === 'Enter' && confirm()}
            />
            {isCard ? (
              (['home', 'away'] as const).map((one) => (
                <button
                  key={one}
                  type="button"
                  data-side={one}
                  data-default={team === one ? '' : undefined}
                  {...pressHandlers(() => confirm(one))}
                >
                  {one === 'home' ? pick('Us', 'نحن') : pick('Them', 'هم')}
                </button>
              ))
            ) : (
              <button type="button" data-ready={shirt ? '' : undefined} {...pressHandlers(() => confirm())}>
                OK
              </button>
            )}
          </div>
          <div className="hb-names">
            {lists.map(
              (one) =>
                onCourt[one].length > 0 && (
                  <div
                    key={one}
                    data-side={one}
                    data-asked={one === side ? '' : undefined}
                    title={
                      one === side || isCard ? undefined : pick('Steal / our player', 'سرقة الكرة / لاعبنا')
                    }
                  >
                    {onCourt[one].map(({ id, number, name }) => (
                      <button
                        key={id}
                        type="button"
                        title={name}
                        disabled={suspended.has(id)}
                        {...pressHandlers(() => desk.press({ do: 'player', playerId: id, teamId: one }))}
                      >
                        <b>{number || '–'}</b>
                        <span className="truncate" dir="auto">
                          {/* "Lions 7", as new squads are named, says no more than his number. */}
                          {lastNameOf(name) !== String(number) && lastNameOf(name)}
                        </span>
                      </button>
                    ))}
                  </div>
                ),
            )}
          </div>
        </div>
        {asked.length > 0 ? (
          <Court desk={desk} players={asked.filter(({ id }) => !suspended.has(id))} />
        ) : (
          <div className="hb-pad">
            {PAD.map((key) => (
              <button
                key={key}
                type="button"
                data-ok={key === 'Enter' ? '' : undefined}
                aria-label={key === 'Backspace' ? pick('Delete digit', 'حذف رقم') : undefined}
                {...pressHandlers(() => pressKey(key))}
              >
                {key === 'Enter' ? 'OK' : key === 'Backspace' ? <Delete aria-hidden /> : key}
              </button>
            ))}
          </div>
        )}
      </div>
    </div>
  );
}

/**
 * Gives the ids of players who are serving a suspension at the current match clock. They come free
 * again as the clock moves on, without any new event.
 */
function useSuspendedIds(desk: LiveDesk): ReadonlySet<string> {
  const events = useMatchPart('events');
  const { half, seconds } = useLiveClock(desk);
  // Depends on the events alone, so a moving clock does not work the list out again; just the test
  // for active ones below runs on each render.
  const suspensions = useMemo(() => hbSuspensionsOf(events, []), [events]);
  const active = activeHbSuspensions(suspensions, hbMatchClock(half, seconds));
  return new Set(active.map(({ playerId }) => playerId));
}
