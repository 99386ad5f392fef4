/*
 * Draws a sample tagging screen: a pitch with two markers beside a grid of event buttons. Clock,
 * markers and events are fixed, and `pick` is the only input. The pitch comes from `StripedPitch`,
 * which draws the markers it is given as children on top of its lines.
 */
import { cx } from '../../core/cx';
import { MockChip, MockHeading, MockPanel, type Pick, StripedPitch } from './MockParts';

/**
 * Order matters: the first event is the one drawn in the primary colour. The English word serves
 * as React key.
 */
const EVENTS = [
  ['Pass', 'تمريرة'],
  ['Shot', 'تسديدة'],
  ['Dribble', 'مراوغة'],
  ['Tackle', 'قطع'],
  ['Recovery', 'استعادة'],
  ['Foul', 'خطأ'],
  ['Corner', 'ركنية'],
  ['Chance', 'فرصة'],
] as const;

export function MockTagging({ pick }: { pick: Pick }) {
  // The markers use the pitch's own units, 105 by 60, so they keep their place on the grass at any
  // width. The chip is positioned against the `relative` box around the pitch, and `start-3` moves
  // it to the other side when the direction changes.
  return (
    <>
      <MockHeading title={pick('Tagging workspace', 'واجهة التاغينغ')} text="" />
      <div className="grid gap-4 lg:grid-cols-[1fr_20rem]">
        <MockPanel className="flex flex-col gap-3">
          <div className="flex items-center justify-between">
            <b dir="ltr" className="text-lg tabular-nums">
              00:42:18
            </b>
            <span className="flex items-center gap-1.5 text-muted-foreground text-xs">
              <i className="size-2 rounded-full bg-destructive" />
              {pick('Live tagging', 'تسجيل حي')}
            </span>
          </div>
          <div className="relative">
            <StripedPitch>
              <circle cx="38" cy="24" r="2.2" fill="hsl(var(--primary))" />
              <circle cx="66" cy="38" r="2.2" fill="hsl(var(--foreground))" />
            </StripedPitch>
            <MockChip className="absolute start-3 top-3 bg-popover shadow">
              {pick('Pitch preview', 'معاينة ملعب')}
            </MockChip>
          </div>
        </MockPanel>
        <MockPanel>
          <h3 className="mb-3 font-semibold text-base">{pick('Event buttons', 'أزرار الأحداث')}</h3>
          <div className="grid grid-cols-2 gap-2">
            {EVENTS.map(([en, ar], index) => (
              <button
                key={en}
                type="button"
                className={cx(
                  'h-12 rounded-md font-medium',
                  index === 0 ? 'bg-primary text-primary-foreground' : 'border bg-secondary',
                )}
              >
                {pick(en, ar)}
              </button>
            ))}
          </div>
        </MockPanel>
      </div>
    </>
  );
}
