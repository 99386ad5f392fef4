/*
 * Draws a sample start screen: two cards for the workspaces, then a list of matches. The cards are
 * put together on each render, since their words depend on `pick`, while the matches come from the
 * `FIXTURES` that the dashboard's heading uses too. There is no state here; the sport switch is
 * plain text with its first choice painted as selected.
 */
import { PenTool, Tag } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { FIXTURES, fixtureTitle, MockChip, MockHeading, MockPanel, type Pick } from './MockParts';

export function MockHome({ pick }: { pick: Pick }) {
  // Built inside the component because `pick` is known only here. The words are already in one
  // language when the cards are mapped, so the JSX below needs no `pick` for them.
  const cards = [
    {
      icon: <Tag />,
      title: pick('Tagging', 'واجهة التاج'),
      text: pick('Code match events on video', 'سجّل أحداث المباراة على الفيديو'),
      action: pick('Start tagging', 'ابدأ التاج'),
    },
    {
      icon: <PenTool />,
      title: pick('Analysis', 'واجهة التحليل'),
      text: pick('Telestration and clip presentation', 'رسم تكتيكي، وعرض المقاطع'),
      action: pick('Start analysis', 'ابدأ التحليل'),
    },
  ];
  // Cards are keyed by their translated title, so the titles must differ in both languages, and a
  // change of language mounts the cards anew. Matches are keyed by date, so two fixtures on one
  // day would clash. The date has its own `dir="ltr"`, which keeps the day before the month when
  // the page runs from right to left.
  return (
    <>
      <MockHeading
        title={pick('Start a new analysis', 'ابدأ تحليلاً جديداً')}
        text={pick('Pick a workspace and load your video', 'اختر الواجهة وارفع الفيديو')}
      >
        <div className="flex rounded-md border bg-surface-0 p-0.5">
          <span className="rounded-sm bg-primary px-3 py-1 font-medium text-primary-foreground">
            {pick('Football', 'كرة قدم')}
          </span>
          <span className="px-3 py-1 text-muted-foreground">{pick('Handball', 'كرة يد')}</span>
        </div>
      </MockHeading>
      <div className="grid gap-4 sm:grid-cols-2">
        {cards.map(({ icon, title, text, action }) => (
          <MockPanel key={title} className="flex flex-col items-start gap-1">
            <span className="mb-2 rounded-md bg-primary/15 p-2 text-primary-text [&_svg]:size-5">{icon}</span>
            <h3 className="font-semibold text-lg">{title}</h3>
            <p className="mb-3 text-muted-foreground">{text}</p>
            <Button variant="primary">{action}</Button>
          </MockPanel>
        ))}
      </div>
      <MockPanel>
        <header className="mb-2 flex items-center justify-between">
          <h3 className="font-semibold text-base">{pick('Recent matches', 'المباريات الأخيرة')}</h3>
          <Button variant="ghost">{pick('View all', 'عرض الكل')}</Button>
        </header>
        <ul className="divide-y">
          {FIXTURES.map((fixture) => (
            <li key={fixture.date} className="flex items-center gap-2 py-2.5">
              <span className="min-w-0 flex-1 truncate font-medium">{fixtureTitle(fixture, pick)}</span>
              <span dir="ltr" className="me-2 text-muted-foreground text-xs">
                {fixture.date}
              </span>
              <MockChip>{pick('Tag', 'تاج')}</MockChip>
              <MockChip>{pick('Analysis', 'تحليل')}</MockChip>
            </li>
          ))}
        </ul>
      </MockPanel>
    </>
  );
}
