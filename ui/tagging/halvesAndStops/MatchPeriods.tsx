import { useState } from 'react';
import { useStore } from '../../core/store';
import { usePick } from '../../core/texts/lang';
import { noticeInLine } from '../../core/texts/notice';
import { HALF_OPTIONS } from '../../model/stats/halfMarkers';
import {
  isHalfStarted,
  matchFilmWith,
  matchTimeAt,
  minutesOfHalf,
  secondOfMinute,
} from '../../model/stats/matchFilm';
import { useMatchOperations, useMatchPart } from '../../session/MatchContext';
import { useVideoStore } from '../../session/videos/VideoSourceProvider';
import { halfMissing, periodMissing } from '../press/pressNotices';
import type { NewEvent } from '../press/pressStep';
import type { Tagging } from '../useTagging';
import { MatchBar } from './MatchBar';
import { type PeriodPlace, stoppageEvent, substitutionEvent } from './periodEvents';
import { StoppageDialog } from './StoppageDialog';
import { SubstitutionDialog } from './SubstitutionDialog';

interface OpenForm {
  dialog: 'substitution' | 'stoppage';
  videoId: string;
  /** As it was proposed. */
  minute: number;
  error?: string;
}

/** Halves, and on boards of players the substitutions and stoppages. */
export function MatchPeriods({ tagging, startOnly }: { tagging: Tagging; startOnly: boolean }) {
  const pick = usePick();
  const { getCurrentTime, getEvents } = useMatchOperations();
  const sources = useVideoStore();
  const { sport } = useMatchPart('match');
  const players = useMatchPart('allPlayers');
  const homePlayers = useMatchPart('homePlayers');
  const awayPlayers = useMatchPart('awayPlayers');
  const selectedTeamId = useMatchPart('selectedTeamId');
  // As long as the notice says so.
  const isHalfMissed = useStore(
    noticeInLine,
    (notice) => notice?.en === halfMissing.en || notice?.en === periodMissing.en,
  );
  const { board, currentHalf: half, isHalfInDoubt, startHalf, press, addNewEvent } = tagging;
  const [open, setOpen] = useState<OpenForm | null>(null);
  if (!board) return null;

  const filmWith = (videoId: string) =>
    matchFilmWith(videoId, getEvents(), sources.state.get().videos, sport);
  const ask = (dialog: OpenForm['dialog']) => {
    const videoId = press.desk.claimVideo();
    if (!videoId) return;
    const { minute } = matchTimeAt(filmWith(videoId), { videoId, second: getCurrentTime() });
    setOpen({ dialog, videoId, minute });
  };
  /** A minute that the user has changed places the event there, in the half that was played then. */
  const save = (minute: number, eventAt: (place: PeriodPlace) => NewEvent): boolean => {
    if (!open || minute === open.minute) return addNewEvent(eventAt({ board, half }));
    const { videoId } = open;
    const film = filmWith(videoId);
    const length = Math.max(film.videos.get(videoId)!.end, getCurrentTime());
    const second = secondOfMinute(film, videoId, minute, length);
    if (second === undefined) {
      const isOfSecond = minute > minutesOfHalf(1, sport);
      const error =
        isOfSecond && !isHalfStarted(film, 2)
          ? pick(
              'The 2nd Half has not started yet: go to its kick-off and choose it at “Start”',
              'لم يبدأ الشوط الثاني بعد: انتقل إلى بدايته واختره من «Start»',
            )
          : pick(`This video has no minute ${minute}`, `لا توجد الدقيقة ${minute} في هذا الفيديو`);
      setOpen({ ...open, error });
      return false;
    }
    const played = HALF_OPTIONS[matchTimeAt(film, { videoId, second }).half - 1];
    return addNewEvent(eventAt({ board, half: played, timestamp: second }));
  };
  const dialogProps = {
    onClose: () => setOpen(null),
    currentMinute: open?.minute ?? 0,
    minuteError: open?.error,
  };
  return (
    <>
      <MatchBar
        startOnly={startOnly}
        currentHalf={half}
        isHalfMissed={isHalfMissed}
        isHalfInDoubt={isHalfInDoubt}
        onSetHalf={startHalf}
        onOpenSubstitution={() => ask('substitution')}
        onOpenStoppage={() => ask('stoppage')}
      />
      <SubstitutionDialog
        {...dialogProps}
        open={open?.dialog === 'substitution'}
        homePlayers={homePlayers}
        awayPlayers={awayPlayers}
        selectedTeamId={selectedTeamId}
        onSubmit={(substitution) =>
          save(substitution.minute, (place) => substitutionEvent(substitution, { ...place, players }))
        }
      />
      <StoppageDialog
        {...dialogProps}
        open={open?.dialog === 'stoppage'}
        onSubmit={(stoppage) => save(stoppage.minute, (place) => stoppageEvent(stoppage, place))}
      />
    </>
  );
}
