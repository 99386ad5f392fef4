import { ChevronRight } from 'lucide-react';
import type { Sport } from '../../core/data/records';
import { useLang, usePick } from '../../core/texts/lang';
import { isForSport, type ShownItem, type ShownSection } from './searchHelp';
import { SHORTCUTS } from './shortcuts';

const CARD = 'scroll-mt-4 rounded-lg border bg-card p-4';

const NAME = /([“«][^”»]*[”»])/;

/** The names of buttons stand out from their sentence. */
export const WithNames = ({ text }: { text: string }) =>
  text.split(NAME).map((part, index) =>
    index % 2 === 0 ? (
      part
    ) : (
      <b key={index} className="font-medium text-foreground">
        {part}
      </b>
    ),
  );

export function HelpSectionCard({ section }: { section: ShownSection }) {
  const { id, icon: Icon, title, text, items } = section;
  return (
    <section id={id} className={CARD}>
      <header className="mb-3 flex items-center gap-3">
        <span className="rounded-md bg-primary/15 p-2 text-primary-text [&_svg]:size-4.5">
          <Icon aria-hidden />
        </span>
        <div>
          <h3 className="font-semibold text-base">{title}</h3>
          <p className="text-muted-foreground text-xs">
            <WithNames text={text} />
          </p>
        </div>
      </header>
      <ul className="grid gap-2 sm:grid-cols-2">
        {items.map((item) => (
          <li key={item.title} className="rounded-md bg-surface-2 p-3">
            <h4 className="font-medium">{item.title}</h4>
            <p className="mt-0.5 text-muted-foreground text-xs leading-relaxed">
              <WithNames text={item.text} />
            </p>
          </li>
        ))}
      </ul>
    </section>
  );
}

export function Shortcuts({ sport }: { sport: Sport }) {
  const { lang } = useLang();
  const pick = usePick();
  return (
    <section id="shortcuts" className={CARD}>
      <h3 className="mb-2 font-semibold text-base">{pick('Keyboard shortcuts', 'اختصارات لوحة المفاتيح')}</h3>
      <ul className="divide-y">
        {SHORTCUTS.filter((shortcut) => isForSport(shortcut, sport)).map(({ keys, text }) => (
          <li key={text.en} className="flex items-center justify-between gap-3 py-2">
            {text[lang]}
            <span dir="ltr" className="flex shrink-0 gap-1">
              {keys.map((key) => (
                <kbd key={key} className="rounded-sm border bg-surface-2 px-1.5 py-0.5 font-sans text-xs">
                  {key}
                </kbd>
              ))}
            </span>
          </li>
        ))}
      </ul>
    </section>
  );
}

export function Questions({ questions }: { questions: readonly ShownItem[] }) {
  const pick = usePick();
  return (
    <section id="faq" className={CARD}>
      <h3 className="mb-2 font-semibold text-base">{pick('Quick FAQ', 'أسئلة سريعة')}</h3>
      <div className="divide-y">
        {questions.map(({ title, text }) => (
          <details key={title} className="group py-2">
            <summary className="flex cursor-pointer list-none items-center gap-1.5 rounded-sm font-medium">
              <ChevronRight
                className="size-3.5 shrink-0 text-primary-text transition-transform group-open:rotate-90 rtl:rotate-180 rtl:group-open:rotate-90"
                aria-hidden
              />
              {title}
            </summary>
            <p className="mt-1 ps-5 text-muted-foreground leading-relaxed">
              <WithNames text={text} />
            </p>
          </details>
        ))}
      </div>
    </section>
  );
}
