/*
 * Turns one finished analysis into the HTML of a printable document. A writer is made first for
 * the chosen language; it carries the labels and the functions that escape and isolate text, and
 * the functions for the single blocks take what they need from it. They return strings of HTML,
 * which are put in page order, stripped of the empty ones and wrapped with the styles. Facts and
 * narrative are read separately, so without a narrative the blocks built from facts still appear.
 */
import type { Language } from '../../core/data/records';
import { pagesCss } from '../../core/files/printedPages';
import { counted } from '../../core/texts/counted';
import { escapeHtml as escaped } from '../../core/texts/escapeHtml';
import type {
  AnalysisInsight,
  AnalysisResult,
  BilingualText,
  CriticalDecision,
  MissingInfo,
  PhaseShare,
  PlayerFocus,
  RulesPlayerRating,
} from '../../model/aiFacts/analysisResult';
import { aiSourceDisplayName, localizedEventLabel, subjectTypeLabel } from '../../model/aiFacts/labels';
import { translateRulesText } from '../../model/aiFacts/rulesGlossary';
import { scoreText } from '../../model/format';
import { card } from '../pieces';
import { printedDocument } from '../reportDocument';
import css from './aiAnalysis.css?raw';
import { type AiViewLabels, aiViewLabels } from './aiViewLabels';

interface AiAnalysisDocument {
  result: AnalysisResult;
  exportLang: Language;
  /**
   * Replaces the default escaper; the four text functions of the writer all go through it.
   */
  escapeHtml?: (text: unknown) => string;
}

/**
 * The first ones in the order in which the facts list them; nothing is sorted here.
 */
const PLAYERS_SHOWN = 14;
/**
 * Strengths and weaknesses share this limit.
 */
const TRAITS_SHOWN = 4;

/** How this document writes its texts. */
interface Writer {
  lang: Language;
  labels: AiViewLabels;
  /** Escaped, with its line breaks; "—" where there is none. */
  text: (text: string | null | undefined) => string;
  /**
   * The side of the pair in the document's language, or "—" when the pair or that side is missing.
   */
  both: (text: BilingualText | undefined) => string;
  /** Names and labels, which keep their own direction among other words. */
  own: (text: string | null | undefined) => string;
  /** Scores and rates, which would turn round in Arabic. */
  ltr: (text: string | number) => string;
}

function writerOf(lang: Language, escapeHtml: (text: unknown) => string): Writer {
  // Escaping comes before the line breaks, or the `<br>` itself would be escaped. Only null and
  // undefined become "—"; an empty string stays empty, and callers use that to leave a block out.
  const text = (one: string | null | undefined) => escapeHtml(one ?? '—').replace(/\r?\n/g, '<br>');
  return {
    lang,
    labels: aiViewLabels(lang),
    text,
    both: (one) => text(one?.[lang]),
    own: (one) => `<bdi>${text(one)}</bdi>`,
    ltr: (one) => `<bdi dir="ltr">${escapeHtml(one)}</bdi>`,
  };
}

/**
 * Items go in as HTML, so callers pass text through the writer first. No items still give an empty
 * `<ul>`.
 */
const list = (items: readonly string[]) => `<ul>${items.map((item) => `<li>${item}</li>`).join('')}</ul>`;
/**
 * Name, value and tip are inserted as they come. An empty tip leaves out the attribute, and
 * undefined takes the default, so a phase without a meaning has no title either.
 */
const chip = (name: string, value: string, tip = '') =>
  `<span class="chip"${tip && ` title="${tip}"`}><b>${name}</b> ${value}</span>`;
/**
 * Empty in, empty out. Callers pass `?? ''` for an optional text, because `text(undefined)` would
 * give "—" and keep the paragraph alive.
 */
const paragraph = (html: string) => (html ? `<p>${html}</p>` : '');

/** One analysis as a printable document, for whoever reads the language. */
export function buildAiAnalysisHtml({
  result,
  exportLang,
  escapeHtml = escaped,
}: AiAnalysisDocument): string {
  // Whatever isn't Arabic is written in English, the labels as well as the bilingual texts.
  const lang = exportLang === 'ar' ? 'ar' : 'en';
  const { facts, narrative, llmError } = result;
  const writer = writerOf(lang, escapeHtml);
  const { labels, text, both, own } = writer;
  const { kpis, warnings, phases, players, playerFocus, criticalDecisions } = facts;
  const source = aiSourceDisplayName(facts.source, lang);
  const about = playerFocus ? `${own(playerFocus.name)} · ${own(facts.teamLabel)}` : own(facts.teamLabel);
  // This and the missing info are built ahead of the list, because an empty string decides that
  // their card is left out, heading included.
  const summary = summaryHtml(result, writer);
  const missing = missingInfoHtml(narrative?.missingInfo, warnings, writer);
  // The order here is the order on the page. A block without data comes out as false, null,
  // undefined or an empty string, and `filter(Boolean)` removes it before the join.
  const parts = [
    `<h1>${labels.title} · ${about}</h1>`,
    `<p class="meta">${own(facts.matchLabel)} · ${own(source)}</p>`,
    llmError && `<p class="meta">${text(llmError)}</p>`,
    kpis.length > 0 &&
      `<section class="numbers" aria-label="${labels.kpis}">${kpis.map(({ label, value }) => chip(both(label), own(value))).join('')}</section>`,
    summary && card(labels.executive, summary, 'lead'),
    phases.length > 0 &&
      card(
        labels.phases,
        paragraph(text(narrative?.phaseNarrative ?? '')) +
          phases.map((row) => phaseChip(row, writer)).join(''),
      ),
    narrative?.positionInsights && card(labels.positions, paragraph(text(narrative.positionInsights))),
    narrative &&
      narrative.recommendations.length > 0 &&
      card(labels.recommendations, list(narrative.recommendations.map(text)), 'lead'),
    narrative &&
      narrative.insights.length > 0 &&
      `<section class="whole"><h2>${labels.technicalAnalysis}</h2>${narrative.insights.map((one) => insightBox(one, writer)).join('')}</section>`,
    missing && card(labels.missingInfo, missing),
    playerFocus && focusCard(playerFocus, writer),
    criticalDecisions.length > 0 &&
      `<section class="whole"><h2>${labels.criticalDecisions}</h2>${criticalDecisions.map((one) => decisionBox(one, writer)).join('')}</section>`,
    players.length > 0 &&
      card(
        labels.playerRatings,
        players
          .slice(0, PLAYERS_SHOWN)
          .map((player) => playerRow(player, writer))
          .join(''),
      ),
  ];
  // This document's own styles follow the general page styles, so at equal specificity they win.
  return printedDocument({
    lang,
    title: `${labels.title} — ${playerFocus?.name ?? facts.teamLabel}`,
    css:
      pagesCss({
        upright: true,
        ground: '#0b1220',
        about: [playerFocus?.name, facts.teamLabel].filter(Boolean).join(' · '),
      }) + css,
    html: `<div class="sheet">\n${parts.filter(Boolean).join('\n')}\n</div>`,
  });
}

function phaseChip(
  { label, count, sharePct, positive, negative, meaning }: PhaseShare,
  { lang, labels, both, ltr }: Writer,
): string {
  // Arabic gets words, English gets signs: 3 positive and 1 negative read "3 + / 1 −".
  const signals =
    lang === 'ar'
      ? `${positive} ${labels.positive} / ${negative} ${labels.negative}`
      : `${positive} + / ${negative} −`;
  // A phase with neither kind of signal shows only its count and share. With 12 events, 40%, 3
  // positive and 1 negative, the English chip reads "12 (40%) · 3 + / 1 −".
  const judged = positive || negative ? ` <i>· ${signals}</i>` : '';
  return chip(both(label), `${count} ${ltr(`(${sharePct}%)`)}${judged}`, meaning && both(meaning));
}

function insightBox(
  { subject, fact, technicalReasons = [], interpretation, insight }: AnalysisInsight,
  { lang, labels, text, own }: Writer,
): string {
  // May be undefined or empty when there is no subject or no name; the `|| ''` below keeps the
  // word "undefined" out of the page.
  const about =
    subject?.name && `<p class="meta">${subjectTypeLabel(subject.type, lang)}: ${own(subject.name)}</p>`;
  const reasons =
    technicalReasons.length > 0
      ? `<p><b>${labels.technicalReasons}:</b></p>${list(technicalReasons.map(text))}`
      : '';
  // An empty text takes its label with it. `look` is a raw attribute and needs its leading space.
  const told = (label: string, words: string, look = '') =>
    words && `<p${look}><b>${label}:</b> ${text(words)}</p>`;
  return `<div class="box">${about || ''}${told(labels.fact, fact)}${reasons}${told(labels.interpretation, interpretation)}${told(labels.insight, insight, ' class="strong"')}</div>`;
}

/** What rules found, and what a model made of it. */
function summaryHtml({ facts, narrative }: AnalysisResult, { lang, text }: Writer): string {
  const found = facts.rulesSummary[lang];
  const written = narrative?.executiveSummary;
  // The two are compared as they are, before escaping: a model summary identical to that of the
  // rules is printed once, while a difference of one character prints both.
  return paragraph(text(found)) + (written && written !== found ? paragraph(text(written)) : '');
}

function missingInfoHtml(
  missing: MissingInfo | undefined,
  warnings: readonly string[],
  { labels, text }: Writer,
): string {
  // A list that is missing or empty gives an empty array, which `flatMap` drops, so no label
  // stands without items.
  const boxes = (['missingTags', 'missingContext', 'neededClips', 'openQuestions'] as const).flatMap((key) =>
    missing?.[key].length ? [`<div><b>${labels[key]}</b>${list(missing[key].map(text))}</div>`] : [],
  );
  const four = boxes.length > 0 ? `<div class="four">${boxes.join('')}</div>` : '';
  const gaps = warnings.map((one) => `<p class="warning">${text(one)}</p>`).join('');
  // Warnings come from the facts and can fill this card without any narrative. If note, warnings
  // and boxes are all empty, so is the result, and the caller omits the card.
  return paragraph(text(missing?.sampleSizeNote ?? '')) + gaps + four;
}

function focusCard(focus: PlayerFocus, { lang, labels, both, own, ltr }: Writer): string {
  const phases = focus.phaseBreakdown.map(({ label, count, sharePct }) =>
    chip(both(label), `${count} ${ltr(`(${sharePct}%)`)}`),
  );
  const types = focus.eventTypeSummary.map(({ label, count }) =>
    chip(own(localizedEventLabel(undefined, label, lang)), String(count)),
  );
  // A missing profile still prints a paragraph, because `both` answers "—" for it; only an empty
  // text removes it.
  return card(
    `${labels.playerFocus} · ${own(focus.name)}`,
    `${paragraph(both(focus.technicalProfile))}<div>${phases.join('')}</div><div>${types.join('')}</div>`,
  );
}

function decisionBox(decision: CriticalDecision, { lang, labels, both, own }: Writer): string {
  // Keyed by plain strings, so a verdict that isn't listed is allowed; it is then printed as it
  // came, escaped.
  const verdicts: Record<string, string> = {
    poor: labels.verdictPoor,
    excellent: labels.verdictExcellent,
    mixed: labels.verdictMixed,
    good: labels.verdictGood,
  };
  const { playerName, eventLabel, verdict, note, technicalReasons } = decision;
  const values = (['decision', 'execution', 'impact', 'outcome'] as const).map(
    (key) => `${labels[key]}: ${own(decision[key])}`,
  );
  const head = [
    `<b class="strong">${own(playerName)}</b>`,
    own(localizedEventLabel(undefined, eventLabel, lang)),
    `<i>${verdicts[verdict] ?? own(verdict)}</i>`,
  ];
  // Drops reasons whose text is empty. One that lacks this language has already become "—" and
  // stays.
  const reasons = technicalReasons.map(both).filter(Boolean);
  return `<div class="box"><p>${head.join(' · ')}</p><p class="meta">${values.join(' · ')}</p><p>${both(note)}</p>${list(reasons)}</div>`;
}

function playerRow(player: RulesPlayerRating, { lang, labels, both, own, text }: Writer): string {
  const { number, name, overall, technical, tactical, physical, mental, events, roleHint } = player;
  // Scores come first, then the number of events and the role; an empty role drops out together
  // with its separator.
  const pillars = [
    `${labels.tec} ${scoreText(technical)}`,
    `${labels.tac} ${scoreText(tactical)}`,
    `${labels.phy} ${scoreText(physical)}`,
    `${labels.ment} ${scoreText(mental)}`,
    lang === 'ar' ? `${events} حدث` : counted(events, 'event'),
    both(roleHint),
  ];
  const [strong, weak] = lang === 'ar' ? ['قوة', 'ضعف'] : ['Str', 'Wk'];
  // Cut after joining, so strengths have precedence: three strengths and three weaknesses show
  // three and one, and four strengths leave no room for a weakness.
  const traits = [
    ...player.strengths.map((one) => `${strong}: ${text(translateRulesText(one, lang))}`),
    ...player.weaknesses.map((one) => `${weak}: ${text(translateRulesText(one, lang))}`),
  ].slice(0, TRAITS_SHOWN);
  const line = traits.length > 0 ? `<p class="meta">${traits.join(' · ')}</p>` : '';
  return `<div class="player"><div><b>${number ? `${number} ` : ''}${own(name)}</b><strong>${scoreText(overall)}</strong><span class="meta">${pillars.filter(Boolean).join(' · ')}</span></div>${line}</div>`;
}
