/*
 * Renders the scouting findings about one player on a paper-like sheet. The events are condensed
 * into totals, used tags and unused tags, while the scores come in ready as a rating. Tiles and
 * pillars fill one column and the tags the other. With no events at all, one sentence takes the
 * place of both columns.
 */
import { useMemo, useState } from 'react';
import { Button } from '../../core/controls/Button';
import type { Player } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { PaperBrand, PaperSheet } from '../../figures/Paper';
import { inkStyle, KpiTile } from '../../figures/reportBlocks';
import { useMatchLine } from '../../figures/useNamedMatch';
import { percentText, scoreText, tenthText } from '../../model/format';
import { shirtNumberOf } from '../../model/playerLabel';
import { estimateMark, type PlayerRating } from '../../model/ratings/playerRating';
import { ratingColor, recommendationLabel, tierLabel } from '../../model/ratings/scoreBands';
import { PILLAR_KEYS, PILLAR_META, type ScoutingPillars } from '../../model/ratings/scoutingPillars';
import { translateCleanLabel, translatePositionWord } from '../../model/uiLabels';
import { buildScoutingDossier, type DossierInput, type ScoutingDossierData } from './dossierData';
import { TagEncyclopedia } from './TagEncyclopedia';

/**
 * The events are taken as those of this player: the dossier is built without the player, who
 * serves for the heading and as a key.
 */
interface ScoutingDossierProps extends DossierInput {
  player: Player;
  rating: PlayerRating;
}

/** All that scouting found out about a player, on a sheet that looks printed. */
export function ScoutingDossier({
  player,
  events,
  buttons,
  players,
  allEvents,
  rating,
}: ScoutingDossierProps) {
  const pick = usePick();
  const matchLine = useMatchLine();
  // Lists the four inputs one by one, because the object passed to the builder is new on every
  // render and would defeat the memo.
  const dossier = useMemo(
    () => buildScoutingDossier({ events, buttons, players, allEvents }),
    [events, buttons, players, allEvents],
  );
  // TagEncyclopedia is keyed by player id, so it starts afresh for the next player. UnusedTags has
  // no key and stays open or closed as it was. The pillars are left out when the rating has none,
  // while the tiles still show.
  return (
    <PaperSheet
      mark={{ 'data-brellik-scouting-dossier': '1' }}
      start={<PaperBrand caption="SCOUTING · DOSSIER" />}
      title={pick('PROFESSIONAL SCOUTING DOSSIER', 'ملف سكوتينج احترافي')}
      about={matchLine}
      end={<Subject player={player} />}
    >
      {dossier.totals.total === 0 ? (
        // No verdict about somebody whom nobody watched.
        <p className="grid min-h-40 place-items-center rounded-md bg-foreground/[0.045] text-muted-foreground">
          {pick('No scouting events for this player yet.', 'لا أحداث سكوتينج لهذا اللاعب بعد.')}
        </p>
      ) : (
        <div className="grid items-start gap-x-10 gap-y-5 min-[1200px]:grid-cols-[23.75rem_minmax(0,1fr)]">
          <div className="grid gap-5">
            <Tiles totals={dossier.totals} rating={rating} />
            {rating.pillars && <Pillars pillars={rating.pillars} />}
          </div>
          <div className="min-w-0">
            <TagEncyclopedia key={player.id} tags={dossier.usedTags} />
            <UnusedTags tags={dossier.unusedTags} />
          </div>
        </div>
      )}
    </PaperSheet>
  );
}

/**
 * The bdi elements keep shirt number and name from being reordered when Latin and Arabic text meet
 * on one line. The position is left out with its dot when it is not known.
 */
function Subject({ player }: { player: Player }) {
  const { lang } = useLang();
  return (
    <span className="font-semibold">
      <span className="text-[#5b8210]">
        <bdi>{shirtNumberOf(player)}</bdi>.
      </span>{' '}
      <bdi>{player.name}</bdi>
      {player.position && (
        <span className="font-normal"> · {translatePositionWord(player.position, lang)}</span>
      )}
    </span>
  );
}

function Tiles({ totals, rating }: Pick<ScoutingDossierData, 'totals'> & { rating: PlayerRating }) {
  const { lang } = useLang();
  const pick = usePick();
  // A null overall means no verdict: the tier is left out and the recommendation becomes a dash,
  // though actions and other counts are still shown. Minutes of 0 or null give a dash as well, and
  // others are rounded, so 89.6 reads 90. The success rate is tested against null, so a rate of 0
  // is still told. It is already on a scale to 100, as the Arabic text adds just the percent sign.
  const { overall, tier, minutes, pillars } = rating;
  const actions = pick('Actions', 'الأفعال');
  return (
    <div className="grid gap-y-3">
      <div className="flex items-end gap-x-8">
        <DossierTile
          isLead
          label={pick('Overall', 'التقييم')}
          value={scoreText(overall)}
          sub={overall === null ? undefined : tierLabel(tier, lang === 'ar')}
          color={ratingColor(overall ?? 0)}
        />
        <DossierTile
          label={pick('Recommendation', 'التوصية')}
          value={overall === null ? '—' : recommendationLabel(pillars?.recommendation ?? '', lang === 'ar')}
        />
      </div>
      <div className="flex items-end justify-between gap-x-4">
        <DossierTile
          label={pick('Minutes', 'الدقائق') + estimateMark(rating, lang)}
          value={minutes ? String(Math.round(minutes)) : '—'}
        />
        <DossierTile
          label={actions}
          value={String(totals.total)}
          sub={
            totals.rate === null ? undefined : pick(`${percentText(totals.rate)} ok`, `نجاح ${totals.rate}%`)
          }
        />
        <DossierTile label={pick('Located', 'بموقع')} value={String(totals.located)} />
        <DossierTile label={pick('Sub-tagged', 'بتاج فرعي')} value={String(totals.withSubTags)} />
      </div>
    </div>
  );
}

interface DossierTileProps {
  label: string;
  value: string;
  /** What the value means. */
  sub?: string;
  /**
   * Passed on as the accent of the tile; only the overall score sets it here.
   */
  color?: string;
  /**
   * Picks the large size of the tile; others are medium.
   */
  isLead?: boolean;
}

/**
 * The meaning is joined to the label after a middle dot and not set beside the value. Without sub
 * the label stands alone.
 */
export const DossierTile = ({ label, value, sub, color, isLead = false }: DossierTileProps) => (
  <KpiTile
    size={isLead ? 'lead' : 'md'}
    value={value}
    accent={color}
    label={sub ? `${label} · ${sub}` : label}
  />
);

/**
 * One item per pillar, in the order of PILLAR_KEYS. The colour is set once on the list item, and
 * both the figure and the bar take it from there.
 */
function Pillars({ pillars }: { pillars: ScoutingPillars }) {
  const { lang } = useLang();
  return (
    <ul className="grid grid-cols-2 gap-x-8 gap-y-3 min-[1200px]:grid-cols-1">
      {PILLAR_KEYS.map((key) => {
        // Scores are expected from 0 to 10, since the bar is score times ten in percent: 6.5 fills
        // 65%. A higher one would be cut off by the hidden overflow of the track.
        const { score, highlights } = pillars[key];
        // Taking the hints out leaves the names, which are then read by language code.
        const { hintEn, hintAr, ...names } = PILLAR_META[key];
        // Brought into the same shape as a highlight, so both can be read by language. The first
        // highlight is shown, and the hint only steps in when there is none; further highlights do
        // not appear here.
        const hint = { en: hintEn, ar: hintAr };
        return (
          <li key={key} style={inkStyle(ratingColor(score))}>
            <p className="flex items-baseline justify-between gap-2">
              <span className="font-semibold">{names[lang]}</span>
              <b className="font-semibold text-[1.375rem] text-ink tabular-nums">{tenthText(score)}</b>
            </p>
            <p className="h-1 overflow-hidden rounded-full bg-foreground/15" aria-hidden>
              <span className="block h-full rounded-full bg-(--ink)" style={{ width: `${score * 10}%` }} />
            </p>
            <p className="mt-1 line-clamp-2 text-2xs text-muted-foreground">
              {highlights[0]?.[lang] ?? hint[lang]}
            </p>
          </li>
        );
      })}
    </ul>
  );
}

/**
 * Keeps the template tags that were not used behind a button that tells their number, so they do
 * not crowd the sheet.
 */
function UnusedTags({ tags }: { tags: ScoutingDossierData['unusedTags'] }) {
  const { lang } = useLang();
  const pick = usePick();
  const [isOpen, setOpen] = useState(false);
  // Comes after the state hook, as the list may be empty for one player and filled for the next
  // within the same mounted component.
  if (tags.length === 0) return null;
  // The closed list is not rendered at all, and aria-expanded tells assistive technology which
  // state it is in.
  return (
    <>
      <Button
        variant="ghost"
        size="sm"
        className="mt-2 -ms-2 px-2"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {isOpen
          ? pick('Hide unused tags', 'إخفاء التاجات غير المستخدمة')
          : pick(
              `Show ${tags.length} unused template tags`,
              `إظهار ${tags.length} تاج غير مستخدم (قالب السكوتينج)`,
            )}
      </Button>
      {isOpen && (
        <ul className="mt-1 grid grid-cols-2 gap-1.5 sm:grid-cols-4">
          {tags.map(({ key, label }) => (
            <li
              key={key}
              className="truncate rounded-sm border border-dashed px-2 py-1 text-muted-foreground text-xs"
            >
              {translateCleanLabel(label, lang)}
            </li>
          ))}
        </ul>
      )}
    </>
  );
}
