/*
 * Switches the interface language through useLang, either as a pill with both choices in sight or
 * as one icon button that flips to the other.
 */
import { Languages } from 'lucide-react';
import { useLang } from '../texts/lang';
import { IconButton } from './IconButton';
import { Segmented } from './Segmented';

const LABEL = 'Language / اللغة';

/**
 * The const assertion keeps the values as 'en' and 'ar' instead of string, so Segmented hands
 * setLang a language.
 */
const CHOICES = [
  { value: 'en', label: 'EN' },
  { value: 'ar', label: 'ع' },
] as const;

interface LanguageSwitcherProps {
  variant?: 'pill' | 'icon';
  className?: string;
}

export function LanguageSwitcher({ variant = 'pill', className }: LanguageSwitcherProps) {
  const { lang, setLang } = useLang();
  if (variant === 'icon') {
    const other = lang === 'en' ? 'ar' : 'en';
    return (
      <IconButton label={LABEL} icon={<Languages />} onClick={() => setLang(other)} className={className} />
    );
  }
  return <Segmented label={LABEL} value={lang} onChange={setLang} options={CHOICES} className={className} />;
}
