/*
 * Shows a ready-made link with a button that copies it and, unless it leads to this very computer,
 * a WhatsApp button that opens a prepared message. The message is composed in the sender's
 * language from the kind and name of what is shared and ends with the link.
 */
import { Check, Copy, MessageCircle } from 'lucide-react';
import { useState } from 'react';
import { IconButton } from '../../core/controls/IconButton';
import { isolated } from '../../core/texts/direction';
import { usePick } from '../../core/texts/lang';
import { showNotice } from '../../core/texts/notice';
import type { SharedTarget } from '../shareApi';

/**
 * The check for window lets this module load where there is none; the default address is then
 * used.
 */
const settings = typeof window === 'undefined' ? undefined : window.zvSettings;
const WHATSAPP_SHARE = settings?.whatsappShare || 'https://wa.me/';

/** A local backend is reached from this computer alone. */
export const isOnlyHere = (link: string) =>
  ['127.0.0.1', 'localhost', '[::1]'].includes(new URL(link).hostname);

interface ShareLinkProps {
  link: string;
  kind: SharedTarget['kind'];
  name?: string;
}

export function ShareLink({ link, kind, name }: ShareLinkProps) {
  const pick = usePick();
  // Holds the copied link, not a flag: when the scope changes and with it the link, the check mark
  // turns back into the copy icon without a reset.
  const [copiedLink, setCopiedLink] = useState('');
  // If the clipboard refuses, neither the icon nor a notice changes; the link can still be
  // selected by hand.
  const copy = () =>
    navigator.clipboard.writeText(link).then(
      () => {
        setCopiedLink(link);
        showNotice({ kind: 'success', en: 'Link copied', ar: 'تم نسخ الرابط' });
      },
      () => {},
    );
  const arabicKind = kind === 'match' ? 'المباراة' : 'المشروع';
  const message = [
    pick(
      `${name || 'A match'} was shared with you on Brellik System — events + reports + analyst-selected clips (no full camera stream).`,
      `تمت مشاركة ${arabicKind}${name ? ` «${isolated(name)}»` : ''} معك على Brellik System — أحداث + تقارير + مقاطع يختارها المحلل (بدون بث كامل للكاميرا).`,
    ),
    pick('Open the link and sign in with your email:', 'افتح الرابط وسجّل الدخول ببريدك:'),
    link,
  ].join('\n');
  // URLSearchParams writes spaces as "+", which are turned into "%20" here. A real plus is already
  // "%2B" by then, so "A + B" becomes "A%20%2B%20B".
  return (
    <>
      <div
        dir="ltr"
        className="flex h-8 min-w-56 flex-1 items-center gap-1 rounded-md border border-input-line bg-input-surface ps-2.5 pe-0.5 max-sm:h-10"
      >
        <span title={link} className="min-w-0 flex-1 select-text truncate font-mono text-xs">
          {link}
        </span>
        <IconButton
          size="sm"
          label={pick('Copy', 'نسخ')}
          icon={copiedLink === link ? <Check className="text-success" /> : <Copy />}
          onClick={() => void copy()}
          className="max-sm:h-9.5 max-sm:w-11"
        />
      </div>
      {!isOnlyHere(link) && (
        <a
          href={`${WHATSAPP_SHARE}?${new URLSearchParams({ text: message }).toString().replaceAll('+', '%20')}`}
          target="_blank"
          rel="noreferrer"
          className="flex h-8 items-center gap-2 rounded-md border bg-secondary px-3 font-medium hover:bg-surface-3 max-sm:h-10 [&_svg]:size-4"
        >
          <MessageCircle aria-hidden />
          WhatsApp
        </a>
      )}
    </>
  );
}
