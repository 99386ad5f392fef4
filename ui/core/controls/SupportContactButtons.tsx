/*
 * Offers links to support by WhatsApp and by mail. The contacts are read once, when the module
 * loads, from the settings on `window` and then from the build's environment. The component turns
 * those that are set into icon links.
 */
import { Mail, MessageCircle } from 'lucide-react';
import { cx } from '../cx';
import type { RuntimeSettings } from '../page/desktop';

interface SupportContact {
  email: string;
  /** International form, digits only. */
  whatsapp: string;
}

/**
 * The check of `window` lets the module load where there is none, as in rendering on a server; the
 * lookups then go on to the environment.
 */
const settings: RuntimeSettings = (typeof window !== 'undefined' && window.zvSettings) || {};

/** Settings of the deployment. An empty one removes its button. */
export const SUPPORT_CONTACT: SupportContact = {
  email: settings.supportEmail || import.meta.env?.VITE_SUPPORT_EMAIL || '',
  whatsapp: settings.supportWhatsapp || import.meta.env?.VITE_SUPPORT_WHATSAPP || '',
};

export const HAS_SUPPORT_CONTACT = Boolean(SUPPORT_CONTACT.email || SUPPORT_CONTACT.whatsapp);

function whatsappLink(number: string, text?: string) {
  const address = `https://wa.me/${number}`;
  // Encoding keeps the text in one parameter: "a & b" becomes "a%20%26%20b", where a bare "&"
  // would end it.
  return text ? `${address}?text=${encodeURIComponent(text)}` : address;
}

/**
 * Only the subject is encoded; the address goes in as it is.
 */
export const mailLink = (email: string, subject: string) =>
  `mailto:${email}?subject=${encodeURIComponent(subject)}`;

const SIZES = { sm: 'size-8 [&_svg]:size-4', md: 'size-10 [&_svg]:size-5' };

interface SupportContactButtonsProps {
  ar?: boolean;
  whatsappText?: string;
  emailSubject?: string;
  className?: string;
  size?: keyof typeof SIZES;
}

/** Ways to reach support, or nothing where none is configured. */
export function SupportContactButtons({
  ar = true,
  whatsappText,
  emailSubject = 'Brellik System',
  className,
  size = 'md',
}: SupportContactButtonsProps) {
  const { email, whatsapp } = SUPPORT_CONTACT;
  if (!HAS_SUPPORT_CONTACT) return null;

  // Only a contact that is set becomes an object; the filter drops the others, so the map below
  // can destructure each entry. Web addresses open a new tab, while `mailto:` links do not.
  const links = [
    whatsapp && {
      label: ar ? 'واتساب الدعم' : 'Support WhatsApp',
      address: whatsappLink(whatsapp, whatsappText),
      icon: <MessageCircle aria-hidden />,
    },
    email && {
      label: ar ? 'بريد الدعم' : 'Support email',
      address: mailLink(email, emailSubject),
      icon: <Mail aria-hidden />,
    },
  ].filter((link) => link !== '');

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form controls
    <div
      role="group"
      aria-label={ar ? 'تواصل مع الدعم' : 'Contact support'}
      className={cx('flex', size === 'sm' ? 'gap-1.5' : 'gap-2.5', className)}
    >
      {links.map(({ label, address, icon }) => (
        <a
          key={label}
          href={address}
          title={label}
          aria-label={label}
          {...(address.startsWith('https:') && { target: '_blank', rel: 'noopener noreferrer' })}
          className={cx(
            'inline-flex items-center justify-center rounded-md border bg-secondary text-secondary-foreground transition-colors hover:bg-surface-3',
            SIZES[size],
          )}
        >
          {icon}
        </a>
      ))}
    </div>
  );
}
