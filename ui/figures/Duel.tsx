import type { ReactNode } from 'react';
import { cx } from '../core/cx';
import type { MatchEvent, TeamSide } from '../core/data/records';
import { ClipFigure } from './ClipFigure';
import { TEAM_FILLS } from './charts/chartStyle';

/** What a figure is worth, told by the colour of its text. Bars tell the team and never this. */
export type Tone = 'good' | 'fair' | 'poor';

export const TONE_CLASSES: Record<Tone, string> = {
  good: 'text-success',
  fair: 'text-warning',
  poor: 'text-danger-text',
};

export interface DuelSide {
  /** Null where nothing was tagged that could tell: a dash then, and no bar. */
  value: number | null;
  /** In place of the bare number: "13m 18s", "5.20". */
  text?: ReactNode;
  /** Steps back beside the figure: "68×". */
  note?: ReactNode;
  tone?: Tone;
  /** What the figure counts: a press shows their clips. */
  events?: readonly MatchEvent[];
}

interface DuelProps {
  label: ReactNode;
  home: DuelSide;
  away: DuelSide;
  /** The smaller figure is the better one, and strong. */
  lowerWins?: boolean;
  /** The shares of both below the line: for counts and times, not for rates. */
  bar?: boolean;
}

/** One line to compare the teams: home at the start, the name in the middle, away at the end. */
export function Duel({ label, home, away, lowerWins = false, bar = true }: DuelProps) {
  const wins = (one: DuelSide, other: DuelSide) => {
    if (one.value === null || other.value === null) return one.value !== null;
    return lowerWins ? one.value <= other.value : one.value >= other.value;
  };
  return (
    <div className="py-0.5">
      <div className="grid grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-baseline gap-x-2">
        <DuelFigure side={home} wins={wins(home, away)} name={label} />
        <span className="text-center text-muted-foreground text-xs">{label}</span>
        <DuelFigure side={away} wins={wins(away, home)} name={label} isAway />
      </div>
      {bar && home.value !== null && away.value !== null && (
        <TeamSplit home={home.value} away={away.value} className="mt-1" />
      )}
    </div>
  );
}

interface DuelFigureProps {
  side: DuelSide;
  wins: boolean;
  name: ReactNode;
  isAway?: boolean;
}

function DuelFigure({ side: { value, text, note, tone, events }, wins, name, isAway }: DuelFigureProps) {
  return (
    <span
      className={cx(
        'flex min-w-0 flex-wrap items-baseline gap-x-1.5 tabular-nums',
        isAway && 'flex-row-reverse text-end',
      )}
    >
      <ClipFigure
        events={events}
        name={name}
        className={cx(
          'whitespace-nowrap',
          wins ? 'font-semibold' : 'text-muted-foreground',
          tone && ['font-semibold', TONE_CLASSES[tone]],
        )}
      >
        <bdi>{value === null ? '—' : (text ?? value)}</bdi>
      </ClipFigure>
      {note && <span className="text-2xs text-muted-foreground">{note}</span>}
    </span>
  );
}

interface TeamSplitProps {
  home: number;
  away: number;
  /** For the one comparison that a card is about. */
  big?: boolean;
  /** In place of the colours that the teams have everywhere. */
  fills?: Record<TeamSide, string>;
  className?: string;
}

/** How something is shared between the teams. An empty track when neither has any of it. */
export function TeamSplit({ home, away, big = false, fills = TEAM_FILLS, className }: TeamSplitProps) {
  const all = home + away;
  const part = (count: number, fill: string) =>
    count > 0 && <span style={{ flexGrow: (count / all) * 100, background: fill }} />;
  return (
    <span
      aria-hidden
      className={cx(
        'flex gap-0.5 overflow-hidden rounded-full *:min-w-0.5 *:basis-0 *:rounded-full',
        big ? 'h-2' : 'h-1',
        !(all > 0) && 'bg-foreground/8',
        className,
      )}
    >
      {part(home, fills.home)}
      {part(away, fills.away)}
    </span>
  );
}

interface TeamFace {
  name: string;
  value: ReactNode;
  /** What the figure says: "Very strong press". */
  word?: ReactNode;
  tone?: Tone;
  events?: readonly MatchEvent[];
}

interface TeamFacesProps {
  home: TeamFace;
  away: TeamFace;
  /** What the figures are. */
  label: ReactNode;
}

/** Both teams with the leading figure of a card. */
export function TeamFaces({ home, away, label }: TeamFacesProps) {
  return (
    <div className="mb-1 grid grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-end gap-2">
      <Face face={home} />
      <span className="max-w-20 pb-5 text-center text-2xs text-muted-foreground">{label}</span>
      <Face face={away} isAway />
    </div>
  );
}

interface FaceProps {
  face: TeamFace;
  isAway?: boolean;
}

function Face({ face: { name, value, word, tone, events }, isAway = false }: FaceProps) {
  const ink = tone && TONE_CLASSES[tone];
  return (
    <div className={cx('flex min-w-0 flex-col items-start', isAway && 'items-end text-end')}>
      <TeamName name={name} isAway={isAway} />
      <ClipFigure
        events={events}
        name={<bdi>{name}</bdi>}
        className={cx('font-semibold text-[2rem] tabular-nums leading-[2.375rem] tracking-tight', ink)}
      >
        <bdi dir="ltr">{value}</bdi>
      </ClipFigure>
      {word && <span className={cx('font-semibold text-xs', ink ?? 'text-muted-foreground')}>{word}</span>}
    </div>
  );
}

/** A team with the colour that bars and charts give it, on the side of the line where it stands. */
export function TeamName({ name, isAway = false }: { name: string; isAway?: boolean }) {
  return (
    <span
      className={cx(
        'flex max-w-full items-center gap-1.5 text-muted-foreground text-xs',
        isAway && 'flex-row-reverse',
      )}
    >
      <span className={cx('size-2 shrink-0 rounded-xs', isAway ? 'bg-destructive' : 'bg-primary')} />
      <bdi className="truncate" title={name}>
        {name}
      </bdi>
    </span>
  );
}
