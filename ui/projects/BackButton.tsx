import { ArrowLeft } from 'lucide-react';
import { Button } from '../core/controls/Button';
import { cx } from '../core/cx';

interface BackButtonProps {
  label: string;
  onClick: () => void;
  className?: string;
}

export function BackButton({ label, onClick, className }: BackButtonProps) {
  return (
    <Button
      variant="ghost"
      icon={<ArrowLeft className="rtl:rotate-180" aria-hidden />}
      onClick={onClick}
      className={cx('-ms-2 px-2', className)}
    >
      {/* Some texts bring an arrow of their own, which points the wrong way in Arabic. */}
      {label.replace(/^←\s*/, '')}
    </Button>
  );
}
