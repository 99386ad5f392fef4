/*
 * Shows the caption of a button, translated to the current language, as a small chip in the
 * colours of that button.
 */
import { cx } from '../../core/cx';
import { useLang } from '../../core/texts/lang';
import type { TagButtonConfig } from '../../model/tagPanel';
import { translateLabel } from '../../model/uiLabels';
import { namedTone } from './buttonTone';

interface ButtonNameProps {
  /**
   * Just these three fields are needed, so a pending recording can be passed as well as a whole
   * button.
   */
  button: Pick<TagButtonConfig, 'label' | 'color' | 'textColor'>;
  className?: string;
}

/** Names a button in its own colours, wherever its press is asked about. */
export function ButtonName({ button, className }: ButtonNameProps) {
  const { lang } = useLang();
  const { fill, text } = namedTone(button);
  return (
    <span
      className={cx('truncate rounded-sm px-1.5 py-0.5 font-semibold text-xs', className)}
      style={{ backgroundColor: fill, color: text }}
    >
      {translateLabel(button.label, lang)}
    </span>
  );
}
