import { CircleHelp, Keyboard, Search, X } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { Button } from '../../core/controls/Button';
import { Hint } from '../../core/controls/Hint';
import { HAS_SUPPORT_CONTACT, SupportContactButtons } from '../../core/controls/SupportContactButtons';
import { TextInput } from '../../core/controls/TextInput';
import { useFeatureVisibility } from '../../core/platform/featureVisibility';
import { useLang, usePick } from '../../core/texts/lang';
import { matchSport } from '../../model/matchSport';
import { useHomeSport } from '../../projects/home/useHomeSport';
import { HelpSectionCard, Questions, Shortcuts, WithNames } from './HelpParts';
import { HELP_SECTIONS, INTRODUCTION, QUESTIONS } from './helpSections';
import { searchHelp, shownItem, shownItems, shownSections } from './searchHelp';

export interface HelpPageProps {
  /** The match behind it, whose sport the help then speaks of. */
  openMatch: string | null;
  onBack: () => void;
}

/** The guide, beside whatever the user is at. */
export default function HelpPage({ openMatch, onBack }: HelpPageProps) {
  const { lang } = useLang();
  const pick = usePick();
  const visibility = useFeatureVisibility();
  const home = useHomeSport();
  const sport = openMatch ? matchSport(openMatch) : home.sport;
  const access = useMemo(() => ({ ...visibility, sport }), [visibility, sport]);
  const [search, setSearch] = useState('');
  const [active, setActive] = useState('quickstart');
  const scroller = useRef<HTMLDivElement>(null);

  const sections = useMemo(() => shownSections(HELP_SECTIONS, access, lang), [access, lang]);
  const found = searchHelp(sections, search);
  const introduction = shownItem(INTRODUCTION, lang);
  const isSearching = search.trim() !== '';

  function show(id: string) {
    setActive(id);
    requestAnimationFrame(() =>
      scroller.current?.querySelector(`#${id}`)?.scrollIntoView({ behavior: 'smooth', block: 'start' }),
    );
  }

  const entries = [
    ...sections,
    { id: 'shortcuts', icon: Keyboard, title: pick('Shortcuts', 'اختصارات') },
    { id: 'faq', icon: CircleHelp, title: 'FAQ' },
  ];
  return (
    <>
      <header className="flex h-12 shrink-0 items-center gap-2 border-b px-3">
        <Hint en="Close help" ar="إغلاق المساعدة" side="bottom">
          <Button
            variant="ghost"
            icon={<X />}
            aria-label={pick('Close', 'إغلاق')}
            onClick={onBack}
            className="size-8 px-0"
          />
        </Hint>
        <h2 className="font-semibold text-lg">{pick('Help', 'المساعدة')}</h2>
      </header>
      <div ref={scroller} className="min-h-0 flex-1 overflow-y-auto px-5 pb-6">
        <div className="max-w-2xl py-5">
          <h3 className="font-semibold text-xl">{introduction.title}</h3>
          <p className="mt-1 mb-4 text-muted-foreground">
            <WithNames text={introduction.text} />
          </p>
          <TextInput
            type="search"
            icon={<Search />}
            value={search}
            onChange={(event) => setSearch(event.target.value)}
            placeholder={pick('Search…', 'ابحث…')}
            aria-label={pick('Search…', 'ابحث…')}
          />
        </div>
        <div className="flex items-start gap-6">
          <nav className="sticky top-4 flex w-52 shrink-0 flex-col gap-0.5 max-md:hidden">
            {entries.map(({ id, icon: Icon, title }) => (
              <button
                key={id}
                type="button"
                aria-current={id === active ? 'true' : undefined}
                onClick={() => show(id)}
                className="flex min-h-8 items-center gap-2.5 rounded-md px-2.5 py-1 text-start font-medium text-muted-foreground hover:bg-foreground/6 hover:text-foreground aria-current:bg-primary/14 aria-current:text-foreground [&_svg]:size-4 [&_svg]:shrink-0"
              >
                <Icon aria-hidden />
                {title}
              </button>
            ))}
          </nav>
          <div className="flex min-w-0 flex-1 flex-col gap-4">
            {found.map((section) => (
              <HelpSectionCard key={section.id} section={section} />
            ))}
            {found.length === 0 && (
              <p className="py-10 text-center text-muted-foreground">
                {pick('No results.', 'لا توجد نتائج.')}
              </p>
            )}
            {!isSearching && (
              <>
                <Shortcuts sport={sport} />
                <Questions questions={shownItems(QUESTIONS, access, lang)} />
              </>
            )}
            <footer className="flex flex-wrap items-center justify-between gap-3 px-1 text-muted-foreground text-xs">
              {pick(
                'Rest the pointer on any option for a short tip.',
                'ضع المؤشر على أي خيار لترى تلميحاً قصيراً.',
              )}
              {HAS_SUPPORT_CONTACT &&
                ` ${pick('The icons here reach support.', 'والرموز هنا توصلك بالدعم.')}`}
              <SupportContactButtons ar={lang === 'ar'} size="sm" />
            </footer>
          </div>
        </div>
      </div>
    </>
  );
}
