/*
 * Shows the current logo and lets the user replace or remove it. A chosen file is checked for
 * size, then read into a data URL and decoded as a trial, and only then handed to the caller. The
 * component keeps no copy of the logo: what it shows is the caller's value. A file that fails
 * either check leaves that value as it was and brings an error notice instead.
 */
import { ImageIcon, Upload, X } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { IconButton } from '../core/controls/IconButton';
import { useFilePicker } from '../core/controls/useFilePicker';
import { toDataUrl } from '../core/files/toDataUrl';
import { type InBothLanguages, usePick } from '../core/texts/lang';
import { showNotice } from '../core/texts/notice';

interface LogoPickerProps {
  /** An image as a data URL. */
  value: string | null;
  /**
   * Gets a data URL that the browser has decoded, or null when the logo is removed.
   */
  onChange: (logo: string | null) => void;
  largestMb: number;
  /** Said when the file is larger. */
  tooLarge: InBothLanguages;
  uploadLabel: string;
  removeLabel: string;
}

export function LogoPicker({
  value,
  onChange,
  largestMb,
  tooLarge,
  uploadLabel,
  removeLabel,
}: LogoPickerProps) {
  const pick = usePick();
  // The function is declared further down, which works because function declarations are hoisted.
  // The returned input has to be rendered below along with the button.
  const [openPicker, input] = useFilePicker('image/*', choose);

  async function choose(file: File) {
    // Checked before the file is read, so a huge one is never turned into a data URL. A limit of 2
    // means 2 × 1024 × 1024 = 2097152 bytes, and a file of exactly that size still passes.
    if (file.size > largestMb * 1024 * 1024) return void showNotice({ kind: 'error', ...tooLarge });
    try {
      onChange(await readImage(file));
    } catch (problem) {
      console.warn('unreadable logo', problem);
      showNotice({
        kind: 'error',
        en: 'Could not read the file',
        ar: 'تعذّر قراءة الملف',
        detail: { en: 'Choose a picture of type PNG or JPG', ar: 'اختر صورة من نوع PNG أو JPG' },
      });
    }
  }

  return (
    <div className="flex items-center gap-2">
      <span className="grid size-10 shrink-0 grid-rows-1 place-items-center overflow-hidden rounded-md border bg-muted text-muted-foreground">
        {value ? (
          <img src={value} alt={pick('Logo', 'الشعار')} className="size-full object-contain p-0.5" />
        ) : (
          <ImageIcon className="size-4" aria-hidden />
        )}
      </span>
      <Button size="sm" icon={<Upload aria-hidden />} onClick={openPicker}>
        {uploadLabel}
      </Button>
      {value && <IconButton size="sm" label={removeLabel} icon={<X />} onClick={() => onChange(null)} />}
      {input}
    </div>
  );
}

/** Fails for what no browser can show: the file dialog lets the user pick anything. */
async function readImage(file: File): Promise<string> {
  const image = new Image();
  image.src = await toDataUrl(file);
  // Rejects when the data is not a picture the browser can decode, which sends the caller into its
  // catch block.
  await image.decode();
  return image.src;
}
