/*
 * Turns a player's pillar ratings into one card of HTML and sets it as a single report sheet. The
 * pillars are first resolved in one pass to names, colours, hints and highlights in the reader's
 * language, and both the small cards and the list beside the radar are written from that result. A
 * sample of zero switches the card to an unrated look, with dashes for the scores and neither tier
 * nor advice.
 */
import { escapeHtml } from '../../core/texts/escapeHtml';
import { textFor } from '../../core/texts/lang';
import { tenthText } from '../../model/format';
import { ratingColor, recommendationLabel, tierLabel } from '../../model/ratings/scoreBands';
import { PILLAR_KEYS, PILLAR_META, type ScoutingPillars } from '../../model/ratings/scoutingPillars';
import { type Card, cardSheet } from '../cards';
import { ltr, type PageHead, picture } from '../pieces';

interface PillarsSheet {
  pillars: ScoutingPillars;
  /** A picture, or nothing. */
  radarPng: string;
  isAr: boolean;
}

function pillarsCard({ pillars, radarPng, isAr }: PillarsSheet): Card {
  const pick = (en: string, ar: string) => textFor(isAr ? 'ar' : 'en', en, ar);
  const lang = isAr ? 'ar' : 'en';
  const { overall, sample, tier, role, weights, recommendation, recommendationColor, summary } = pillars;
  // The scores are numbers even when nothing was tagged, so the sample, not the score, decides
  // whether a figure may be shown.
  const isRated = sample > 0;
  const scoreOf = (score: number) => (isRated ? tenthText(score) : '—');
  // Weights are fractions of one, so 0.3 becomes 30. Each is rounded by itself, in the order of
  // PILLAR_KEYS, so the printed shares need not add up to exactly 100.
  const shares = PILLAR_KEYS.map((key) => Math.round(weights[key] * 100)).join('/');
  // Without a colour no style attribute is written, and the look class alone decides how the badge
  // appears.
  const badge = (html: string, look: string, color?: string) =>
    `<span class="p-badge ${look}"${color ? ` style="--band:${color}"` : ''}>${html}</span>`;
  const described = PILLAR_KEYS.map((key) => {
    const meta = PILLAR_META[key];
    const { score, highlights } = pillars[key];
    const hint = isAr ? meta.hintAr : meta.hintEn;
    return {
      name: meta[lang],
      color: meta.color,
      hint,
      score,
      highlights: highlights.map((text) => text[lang]),
    };
  });
  // A score out of ten becomes a width in percent: 7.3 fills 73%. There is room for one line of
  // text, so the first highlight replaces the general hint when there is one.
  const cards = described.map(
    ({ name, score, hint, highlights }) =>
      `<div class="p4c" style="--band:${ratingColor(score)}"><div class="t"><span>${name}</span><span class="sc">${scoreOf(score)}</span></div>` +
      `<div class="bar"><div class="fill" style="width:${Math.round(score * 10)}%"></div></div>` +
      `<div class="h">${escapeHtml(highlights[0] ?? hint)}</div></div>`,
  );
  // Unlike the cards, the list keeps the hint and adds all the highlights after it.
  const items = described.map(
    ({ name, color, hint, highlights }) =>
      `<li style="--pillar:${color}"><b>${name}</b> — <span class="hint">${escapeHtml(hint)}</span>` +
      `${highlights.length > 0 ? `<span class="hi">${escapeHtml(highlights.join(' · '))}</span>` : ''}</li>`,
  );
  // An empty span stands in for a missing radar, so that the list remains the second child of its
  // row.
  return {
    chip: pick('Four-pillar rating · Scouting', 'تقييم رباعي · سكوتينج'),
    html: `<div class="p-head"><h2>${pick('Player rating · Four pillars', 'تقييم اللاعب · أربعة مقاييس')}</h2><span class="p-sub">${pick('Scouting panel buttons', 'من أزرار لوحة سكوتينج')}</span></div>
      <div class="p-hero" style="--band:${ratingColor(overall)}">
        <div class="p-ovr"><span class="n">${scoreOf(overall)}</span>${isRated ? `<span class="u">${ltr('/ 10')}</span>` : ''}</div>
        <div>
          <div class="p-badges">
            ${isRated ? badge(tierLabel(tier, isAr), 'tier') : ''}
            ${badge(`${role[lang]} · ${ltr(shares)}`, 'role')}
            ${isRated ? badge(recommendationLabel(recommendation, isAr), 'advice', recommendationColor) : ''}
          </div>
          <p class="p-summary">${escapeHtml(summary[lang])}</p>
        </div>
      </div>
      <div class="p4">${cards.join('')}</div>
      <div class="g2p">${picture(radarPng, '', 'radar') || '<span></span>'}<ul class="p-list">${items.join('')}</ul></div>`,
    foot: pick('Tactical · Technical · Physical · Psychological', 'تكتيكي · تقني · بدني · نفسي'),
  };
}

/** A player on four pillars, on one page of his scouting report. */
export const scoutingPillarsSheet = (page: PillarsSheet, head: PageHead) =>
  cardSheet(pillarsCard(page), head);
