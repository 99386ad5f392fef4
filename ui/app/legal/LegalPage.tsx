/*
 * Shows one of the two legal texts in the language of the reader. The route passes the kind, the
 * language comes from the context, and together they pick the document whose sections are laid out
 * in order. Links in the footer lead to both texts, and the contact icons appear there just where
 * the installation has a contact. The page asks for no user, so it also works before sign-in.
 */
import { ArrowLeft } from 'lucide-react';
import { Link } from 'react-router-dom';
import { BrandLogo } from '../../core/controls/brand';
import { HAS_SUPPORT_CONTACT, SupportContactButtons } from '../../core/controls/SupportContactButtons';
import { useLang, usePick } from '../../core/texts/lang';
import { LEGAL_TEXTS, type LegalKind } from './legalTexts';

/**
 * Shared by the link to the app and the two in the footer; the size of the text is left to the
 * places that use it.
 */
const LINK = 'rounded-sm font-medium text-primary-text underline-offset-4 hover:underline';

/** The terms of service or the privacy policy, open to everybody. */
export default function LegalPage({ kind }: { kind: LegalKind }) {
  // The language chooses the document, the direction goes on the article. The arrow of the link
  // back turns round with it, because "back" points right in Arabic.
  const { lang, dir } = useLang();
  // For the short texts of the page itself, English first and Arabic second. The documents hold
  // both languages already and do not need it.
  const pick = usePick();
  // Both lookups hit, since the type of the texts demands every kind in every language. Section
  // titles and paragraphs serve as React keys below, so a title may occur once in a document and a
  // paragraph once in its section.
  const { title, sections } = LEGAL_TEXTS[kind][lang];
  return (
    // Each text begins at its top, also when it was reached from the foot of the other.
    <main key={kind} className="h-full overflow-y-auto bg-background">
      <article dir={dir} className="mx-auto flex max-w-[34rem] flex-col px-6 py-8 text-base leading-relaxed">
        <header className="flex items-center justify-between gap-4">
          <BrandLogo wordmark size="md" />
          <Link to="/" className={`flex items-center gap-1.5 text-sm ${LINK}`}>
            <ArrowLeft className="size-4 rtl:rotate-180" aria-hidden />
            {pick('Back to app', 'العودة للتطبيق')}
          </Link>
        </header>
        <p className="mt-8 rounded-lg border border-amber-500/40 bg-amber-500/10 px-4 py-3 text-sm">
          {pick(
            'This is an operational draft, not a final legal text. It must be reviewed by a lawyer before reliance. Items in [brackets] need final values.',
            'هذه مسودة تشغيلية وليست نصاً قانونياً نهائياً. يجب مراجعتها من محامٍ قبل الاعتماد عليها. الأقواس [ ] تحتاج قيماً نهائية.',
          )}
        </p>
        <h1 className="mt-8 font-semibold text-2xl">{title}</h1>
        <p className="mt-1 text-muted-foreground text-sm">
          {pick('Last updated: December 2026', 'آخر تحديث: ديسمبر 2026')}
        </p>
        {sections.map((section) => (
          <section key={section.title} className="mt-7 flex flex-col gap-2">
            <h2 className="font-semibold text-lg">{section.title}</h2>
            {section.body.map((paragraph) => (
              <p key={paragraph} className="text-pretty">
                {paragraph}
              </p>
            ))}
          </section>
        ))}
        <footer className="mt-10 flex flex-wrap items-center gap-x-5 gap-y-3 border-t pt-5 text-sm">
          {HAS_SUPPORT_CONTACT && (
            <>
              <span className="text-muted-foreground">{pick('Contact us:', 'تواصل معنا:')}</span>
              <SupportContactButtons ar={lang === 'ar'} size="sm" />
            </>
          )}
          <nav className="ms-auto flex gap-5">
            <Link to="/terms" className={LINK}>
              {pick('Terms', 'شروط الاستخدام')}
            </Link>
            <Link to="/privacy" className={LINK}>
              {pick('Privacy', 'الخصوصية')}
            </Link>
          </nav>
        </footer>
      </article>
    </main>
  );
}
