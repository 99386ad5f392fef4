import { ChartColumn, PenTool, Tag } from 'lucide-react';
import { lazyWithChunkReload } from '../core/page/chunkReload';
import type { WorkspaceTab } from './WorkspaceHeader';

interface View extends WorkspaceTab {
  Screen: ReturnType<typeof lazyWithChunkReload>;
  /** Shown in place of a view that fails. */
  failure: string;
}

/** The views of the open match. Screens outside offer to open a match in any of these, and in no other. */
export const WORKSPACE_VIEWS: readonly View[] = [
  {
    view: 'tag',
    icon: <Tag />,
    hint: { en: 'Tag match events on video.', ar: 'تاج أحداث المباراة على الفيديو.' },
    Screen: lazyWithChunkReload(() => import('../tagging/TagView')),
    failure: 'تعذر فتح واجهة التاج / Tag could not be shown',
  },
  {
    view: 'analysis',
    icon: <PenTool />,
    hint: { en: 'Draw, coach board and presentation tools.', ar: 'رسم وسبورة وعرض تكتيكي.' },
    Screen: lazyWithChunkReload(() => import('../analysis/AnalysisView')),
    failure: 'تعذر فتح واجهة التحليل / Analysis could not be shown',
  },
  {
    view: 'dashboard',
    icon: <ChartColumn />,
    hint: { en: 'Stats and reports.', ar: 'إحصائيات وتقارير.' },
    Screen: lazyWithChunkReload(() => import('../dashboard/DashboardView')),
    failure: 'تعذر فتح لوحة الداشبورد / Dashboard could not be shown',
  },
];
