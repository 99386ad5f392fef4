/*
 * Renders the head of a player's report: name, portrait, rating and the facts behind it, and below
 * them the controls for photo, minutes, view, coach mode and download. Data, rating and view mode
 * come in as props, and most choices go back out through callbacks. Photo and minutes take another
 * path: they are written straight to the player's record, and the new values return as props. The
 * small components further down each render one part of the card from the same data and rating.
 */
import { Camera, Download, MonitorPlay } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { Segmented } from '../../core/controls/Segmented';
import { TextInput } from '../../core/controls/TextInput';
import { useFilePicker } from '../../core/controls/useFilePicker';
import type { Language } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { LanguageButtons } from '../../figures/LanguageButtons';
import { PlayerPortrait } from '../../figures/onePage/PlayerPortrait';
import { RatingTile } from '../../figures/RatingTile';
import { KpiTile } from '../../figures/reportBlocks';
import { REPORT_CARD_CLASSES } from '../../figures/reportCard';
import { percentText } from '../../model/format';
import { resultSides } from '../../model/matchResult';
import { shirtNumberOf } from '../../model/playerLabel';
import { roleIn } from '../../model/positionGroups';
import { estimateMark, type PlayerRating } from '../../model/ratings/playerRating';
import { ratingColor, tierLabel } from '../../model/ratings/scoreBands';
import { withNamedTeams } from '../../model/teamNames';
import { translatePositionWord } from '../../model/uiLabels';
import { changePlayerRecord } from '../../session/playerRecord';
import type { PlayerReportData } from '../playerReportData';
import { choosePhoto, removePhoto } from './changePhoto';

/** Compact as the printed report, or with every analysis. */
export type PlayerReportViewMode = 'visual' | 'full';

/**
 * The owner holds the state: the header shows the mode, the photo and the minutes it is given and
 * keeps no copy of them.
 */
interface PlayerReportHeaderProps {
  data: PlayerReportData;
  rating: PlayerRating;
  /**
   * Decides more than the portrait: without a photo the camera sign shows and the button offers to
   * add one; with a photo it offers to change it, and Remove appears beside it.
   */
  photoUrl: string;
  /** As stored; empty while they are estimated. */
  typedMinutes: string;
  viewMode: PlayerReportViewMode;
  onViewMode: (mode: PlayerReportViewMode) => void;
  /** Left out where there is nothing to show. */
  onCoachMode?: () => void;
  /** In which language its PDF is on its way. */
  saving: Language | null;
  onExportPdf: (lang: Language) => void;
  /** Further buttons at the end. */
  children?: ReactNode;
}

/**
 * The outer key is the language of the PDF, the inner one that of the reader: an Arabic reader who
 * points at the English download gets en.ar.
 */
const DOWNLOAD_HINTS = {
  en: { en: 'Download full report EN', ar: 'تنزيل التقرير الكامل EN' },
  ar: { en: 'Download full report AR', ar: 'تنزيل التقرير الكامل AR' },
};

/** Who it is, how good he was, and how far that can be trusted; below it what can be done with the report. */
export function PlayerReportHeader({
  data,
  rating,
  photoUrl,
  typedMinutes,
  viewMode,
  onViewMode,
  onCoachMode,
  saving,
  onExportPdf,
  children,
}: PlayerReportHeaderProps) {
  const pick = usePick();
  const { player } = data;
  // The portrait and the button below open this one picker, so its input is rendered just once.
  // Nobody waits for the promise: choosePhoto itself tells the user when a file cannot be used.
  const [openPicker, input] = useFilePicker('image/*', (file) => void choosePhoto(player.id, file));
  // A rating with pillars makes this a scouting report, any other an individual one. Coach stays
  // in its place without onCoachMode, but disabled. The minutes field has the player's id as its
  // key, so that it starts afresh when another player is shown.
  return (
    <section className={`${REPORT_CARD_CLASSES.card} grid gap-3 px-4 pt-3 pb-3`}>
      <div className="flex items-center gap-4 max-sm:flex-wrap">
        <div className="min-w-0 flex-1 max-sm:basis-full">
          <p className="text-2xs text-muted-foreground">
            {rating.pillars
              ? pick('Scouting report', 'تقرير سكوتينج')
              : pick('Individual report', 'تقرير فردي')}
          </p>
          <h2 className="truncate font-semibold text-2xl leading-8 max-sm:whitespace-normal">
            <bdi>{player.name}</bdi>
          </h2>
          <Subtitle data={data} rating={rating} />
        </div>
        <Hint en="Add / change player photo" ar="إضافة / تغيير صورة اللاعب">
          <button
            type="button"
            aria-label={pick('Add / change player photo', 'إضافة / تغيير صورة اللاعب')}
            onClick={openPicker}
            className="relative rounded-lg"
          >
            <PlayerPortrait player={player} photoUrl={photoUrl} className="size-23 rounded-lg text-[2rem]" />
            {!photoUrl && (
              <Camera className="absolute end-1.5 bottom-1.5 size-4 text-muted-foreground" aria-hidden />
            )}
          </button>
        </Hint>
        <RatingTile size="lg" score={rating.overall} />
      </div>
      <Facts data={data} rating={rating} />
      <div className="flex flex-wrap items-center gap-2 border-t pt-2.5">
        <PlayerPortrait player={player} photoUrl={photoUrl} className="size-7 rounded-sm text-xs" />
        <span className="font-semibold text-xs">{pick('Player photo', 'صورة اللاعب')}</span>
        <PhotoNote />
        <Button size="sm" variant={photoUrl ? 'ghost' : 'secondary'} onClick={openPicker}>
          {photoUrl ? pick('Change', 'تغيير') : pick('Add photo', 'إضافة صورة')}
        </Button>
        {photoUrl && (
          <Button size="sm" variant="ghost" onClick={() => removePhoto(player.id)}>
            {pick('Remove', 'حذف')}
          </Button>
        )}
        {input}
        <span className="ms-auto flex flex-wrap items-center gap-2">
          <MinutesInput key={player.id} playerId={player.id} typed={typedMinutes} minutes={rating.minutes} />
          <Segmented
            size="sm"
            label={pick('View', 'العرض')}
            value={viewMode}
            onChange={onViewMode}
            options={[
              { value: 'visual', label: pick('Visual', 'بصري') },
              { value: 'full', label: pick('Full', 'كامل') },
            ]}
          />
          <Button
            size="sm"
            variant="primary"
            icon={<MonitorPlay />}
            disabled={!onCoachMode}
            onClick={onCoachMode}
          >
            {pick('Coach', 'عرض')}
          </Button>
          <LanguageButtons
            saysPdf
            variant="ghost"
            className="px-2"
            icon={<Download />}
            saving={saving}
            onSave={onExportPdf}
            hints={DOWNLOAD_HINTS}
          />
          {children}
        </span>
      </div>
    </section>
  );
}

function PhotoNote() {
  const pick = usePick();
  const text = pick(
    'Shown clearly on the selected player report and EN / AR export. Saved locally on this device.',
    'تظهر بوضوح في تقرير اللاعب المحدد والتصدير EN / AR. تُحفظ محلياً على هذا الجهاز.',
  );
  // The line is cut off when it is too long, so the title carries the whole text; on narrower
  // screens the note is hidden.
  return (
    <span title={text} className="max-w-58 truncate text-2xs text-muted-foreground max-xl:hidden">
      {text}
    </span>
  );
}

/** One line of what else is to be known: it wraps, and each name keeps its direction. */
function Subtitle({ data: { player, match }, rating }: Pick<PlayerReportHeaderProps, 'data' | 'rating'>) {
  const { lang } = useLang();
  const { homeTeam, awayTeam, date, competition, sport } = withNamedTeams(match, lang);
  // The result comes in three pieces, so that each side's goals can be isolated in their own bdi.
  // As one string, a right-to-left line could reorder them.
  const [home, sign, away] = resultSides(match);
  const { fair, pillars } = rating;
  // A scouting rating brings its role in both languages; otherwise the role of the verdict is
  // named for the sport.
  const role = pillars ? pillars.role[lang] : roleIn(lang, fair.verdict.role, sport);
  // In the order in which they are shown. A part with nothing in it is dropped further down, such
  // as a missing competition, or the role as long as the sample is 0; a missing position shows a
  // dash instead.
  const parts: [key: string, part: ReactNode][] = [
    ['number', shirtNumberOf(player)],
    ['position', player.position ? translatePositionWord(player.position, lang) : '—'],
    ['team', (player.teamId === 'home' ? homeTeam : awayTeam).name],
    ['role', fair.sample > 0 && <b className="font-semibold text-success">{role}</b>],
    [
      'score',
      <>
        <bdi>{homeTeam.name}</bdi> {/* Each side's goals stand beside its name, in both directions. */}
        <bdi>{home}</bdi>
        {sign}
        <bdi>{away}</bdi> <bdi>{awayTeam.name}</bdi>
      </>,
    ],
    ['date', date],
    ['competition', competition],
  ];
  // Filtering comes before numbering, so the line never opens with a dot: if four parts are left,
  // three dots stand between them. The score is not wrapped again, as its pieces already have
  // their own direction.
  return (
    <p className="text-muted-foreground text-xs">
      {parts
        .filter(([, part]) => part)
        .map(([key, part], index) => (
          <span key={key}>
            {index > 0 && ' · '}
            {key === 'score' ? part : <bdi>{part}</bdi>}
          </span>
        ))}
    </p>
  );
}

/**
 * The numbers that explain the rating. Own counts the player's events, while the linked ones are
 * told apart from them in the note, and only when a rate per 90 minutes exists.
 */
function Facts({ data, rating }: Pick<PlayerReportHeaderProps, 'data' | 'rating'>) {
  const { lang } = useLang();
  const pick = usePick();
  const { minutes, overall, tier, fair } = rating;
  // Confidence is a fraction and is multiplied before it is shown, 0.62 as 62; the two rates go to
  // percentText as they are, also when they are null.
  const { successRate, failRate, confidence, capped, eventsPer90, noteEn, noteAr } = fair.fairness;
  // Fixed from left to right, so that a number and its sign keep their order within Arabic text.
  const percent = (value: number | null) => <bdi dir="ltr">{percentText(value)}</bdi>;
  // Unknown minutes show a dash, and without an overall rating the tier has no colour. data-capped
  // is undefined rather than false, because React would write false out as a value: the attribute
  // would be there and the warning colour would apply to every note.
  return (
    <div className="flex flex-wrap items-end gap-x-7 gap-y-2">
      <KpiTile
        label={pick('Mins', 'دقائق') + estimateMark(rating, lang)}
        value={<bdi dir="ltr">{minutes === null ? '—' : `${minutes}'`}</bdi>}
      />
      <KpiTile size="sm" label={pick('Own', 'أفعاله')} value={data.events.length} />
      <KpiTile size="sm" label={pick('Success', 'نجاح')} value={percent(successRate)} />
      <KpiTile size="sm" label={pick('Fail', 'فشل')} value={percent(failRate)} />
      <KpiTile size="sm" label={pick('Conf.', 'ثقة')} value={percent(Math.round(confidence * 100))} />
      <KpiTile
        size="sm"
        label={pick('Tier', 'فئة')}
        value={tierLabel(tier, lang === 'ar')}
        accent={overall === null ? undefined : ratingColor(overall)}
      />
      <p
        className="ms-auto max-w-105 self-center text-muted-foreground text-xs data-[capped]:text-warning"
        data-capped={capped || undefined}
      >
        {pick(noteEn, noteAr)}
        {eventsPer90 !== null && ` · ${pick('linked', 'مرتبط')} ${data.linkCounts.related}`}
      </p>
    </div>
  );
}

/**
 * Both values are needed: the field shows the typed one first and falls back on the other.
 */
interface MinutesInputProps {
  playerId: string;
  typed: string;
  /** Those that count while nothing is typed. */
  minutes: number | null;
}

/**
 * A controlled field: each keystroke goes to the player's record, and the text comes back as
 * `typed`. If the owner did not pass the new value on, the field would not change.
 */
function MinutesInput({ playerId, typed, minutes }: MinutesInputProps) {
  // The mark is never taken back here; it ends when the field is mounted again, which the key
  // given by the header brings about for another player.
  const pick = usePick();
  // Whoever empties the field is about to type: the estimate may not come back under his hands.
  const [isEdited, setEdited] = useState(false);
  // With nothing typed and an estimate of 32 the field first shows 32. Once the user has cleared
  // it, it stays empty, though the estimate is still 32. If minutes are null as well, it is empty
  // from the start.
  return (
    <TextInput
      type="number"
      min={0}
      max={200}
      aria-label={pick('Minutes played', 'دقائق اللعب')}
      title={pick('Minutes played', 'دقائق اللعب')}
      value={isEdited ? typed : typed || (minutes ?? '')}
      onChange={({ currentTarget }) => {
        setEdited(true);
        // Passed on as text, without turning it into a number, so a half-typed value is not
        // rewritten.
        changePlayerRecord(playerId, { minutesPlayed: currentTarget.value });
      }}
      end={<span className="px-1.5">'</span>}
      className="w-17 [&>input]:h-7 [&>input]:pe-5 [&>input]:text-xs [&>input::-webkit-inner-spin-button]:appearance-none"
    />
  );
}
