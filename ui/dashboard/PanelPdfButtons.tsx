import { useState } from 'react';
import { Button } from '../core/controls/Button';
import type { Language, MatchEvent } from '../core/data/records';
import { usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';
import { usePlayedMinutes } from '../figures/useRatedBoard';
import type { TagPanel } from '../model/tagPanel';
import { translateLabel } from '../model/uiLabels';
import { exportScoutingPanelPdf } from '../reports/exportReport';
import { useMatchPart } from '../session/MatchContext';
import { useOneOfSeveralVideos } from '../session/videos/useOneOfSeveralVideos';
import type { DashboardButton } from './dashboardPanels';

interface PanelPdfButtonsProps {
  panel: Pick<TagPanel, 'name'>;
  /** Those of the board. */
  events: readonly MatchEvent[];
  buttons: readonly DashboardButton[];
}

const LANGUAGES = [
  { lang: 'en', short: 'EN', en: 'Tables as PDF, in English', ar: 'الجداول كملف PDF بالإنجليزية' },
  { lang: 'ar', short: 'AR', en: 'Tables as PDF, in Arabic', ar: 'الجداول كملف PDF بالعربية' },
] as const;

/** Saves the tables of a board as a PDF, in the language of the one who will read it. */
export function PanelPdfButtons({ panel, events, buttons }: PanelPdfButtonsProps) {
  const pick = usePick();
  const match = useMatchPart('match');
  const allMatchEvents = useMatchPart('events');
  const players = useMatchPart('allPlayers');
  const videoLabel = useOneOfSeveralVideos()?.label;
  const minutesOf = usePlayedMinutes();
  const [saving, setSaving] = useState<Language | null>(null);

  async function exportPanelPdf(lang: Language) {
    setSaving(lang);
    try {
      const result = await exportScoutingPanelPdf({
        match,
        events,
        allMatchEvents,
        videoLabel,
        players,
        minutesOf,
        lang,
        panelLabel: translateLabel(panel.name, lang),
        panelButtons: buttons,
        panelHasLocation: buttons.some(({ locationMode }) => locationMode && locationMode !== 'none'),
      });
      if (result !== 'cancelled') {
        const [en, ar] = [translateLabel(panel.name, 'en'), translateLabel(panel.name, 'ar')];
        showNotice({ kind: 'success', en: `${en} PDF exported`, ar: `تم تصدير تقرير ${ar}` });
      }
    } catch (error) {
      console.error('board not exported', error);
      showNotice({
        kind: 'error',
        en: 'The report could not be exported',
        ar: 'تعذّر تصدير التقرير',
        quote: (error as Error).message,
      });
    } finally {
      setSaving(null);
    }
  }

  return (
    <fieldset className="flex items-center gap-0.5">
      <legend className="float-start me-1 text-muted-foreground text-xs">PDF</legend>
      {LANGUAGES.map(({ lang, short, en, ar }) => {
        const isSaving = saving === lang;
        const name = isSaving ? pick('Saving PDF…', 'جارٍ حفظ PDF…') : pick(en, ar);
        return (
          <Button
            key={lang}
            size="sm"
            variant="ghost"
            title={name}
            aria-label={name}
            busy={isSaving}
            aria-disabled={saving !== null || undefined}
            onClick={saving ? undefined : () => void exportPanelPdf(lang)}
          >
            {short}
          </Button>
        );
      })}
    </fieldset>
  );
}
