/*
 * Builds the settings panel of the current tool from a list of option names: each name switches on
 * its control, and what is not listed is not rendered. Values come from the shared drawing session
 * and changes go straight back through its setters, so the panel keeps no state of its own. The
 * three sections for zoom, formation and arrows read the same session themselves and need no
 * props. Labels are written in English and Arabic side by side and chosen at render time.
 */
import { Pause } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { cx } from '../../core/cx';
import { useLang, usePick } from '../../core/texts/lang';
import { ARROW_STYLES, MAGNIFIER_ZOOM_LEVELS } from '../../drawing/tools/analysisTools';
import { useDrawingSession } from '../../session/drawings/DrawingSessionProvider';
import { Dial, percent } from '../controls/Dial';
import { ArrowStylePreview } from './ArrowStylePreview';
import { ColorSwatchRow } from './ColorSwatchRow';

/**
 * Section title shared by the zoom, formation and arrow sections, so that their spacing stays the
 * same.
 */
const Heading = ({ children }: { children: ReactNode }) => (
  <h3 className="mt-3 mb-1 font-semibold text-2xs text-muted-foreground">{children}</h3>
);

/**
 * Whole numbers stay bare and others get one decimal: 2 becomes "2", 1.5 stays "1.5" and 1.75 is
 * shown as "1.8". The result is for display only; the stored zoom is not rounded.
 */
const oneDecimal = (value: number) => (Number.isInteger(value) ? String(value) : value.toFixed(1));

/** How the current tool draws. What can be changed on drawings too changes the selected ones at the same time. */
export function ToolSettingsPopover({ opts, wide }: { opts: readonly string[]; wide?: boolean }) {
  // Takes the English text first and the Arabic text second; both are plain strings, so a swapped
  // pair would not be noticed by the type checker.
  const pick = usePick();
  // Several session functions are passed on as bare references, such as resetToolStyle and
  // setFilled, so they have to work without being called on the session object.
  const session = useDrawingSession();
  // Holds fractions where the opacity dial works in whole percent. The value is rounded on the way
  // in because 0.57 * 100 gives 56.99999999999999, and divided by 100 on the way back, so 57 is
  // stored as 0.57. The dial's range of 10 to 100 therefore means 0.1 to 1.
  const { drawStyle } = session;
  // Option names are compared as plain strings: an unknown name in opts is ignored, and a misspelt
  // one in a call below would still compile and hide its control. 'arrowStyles' also brings the
  // shine colour row, so a tool that lists it does not need 'shine' as well; with 'shine' alone
  // the same row is labelled as the link colour.
  const has = (option: string) => opts.includes(option);
  // These three sections lay out buttons side by side and need the room. The wide prop can only
  // force the wide layout: passing false still gives a wide panel when one of the options is
  // present. The result is also put on data-size, where styles of nested controls can read it
  // through the settings group.
  const isWide = wide || has('arrowStyles') || has('formationMode') || has('zoomLevels');
  return (
    <div data-size={isWide ? 'wide' : 'small'} className={cx('group/settings', isWide ? 'w-64' : 'w-51.5')}>
      <div className="flex items-start gap-2">
        <p className="flex-1 text-2xs text-muted-foreground leading-4">
          {pick('These settings apply to this tool only', 'هذه الإعدادات لهذه الأداة فقط')}
        </p>
        <Button size="sm" variant="ghost" onClick={session.resetToolStyle} className="-mt-1 h-6 px-1.5">
          {pick('Reset', 'استعادة')}
        </Button>
      </div>
      {has('zoomLevels') && <ZoomLevels />}
      {has('formationMode') && <FormationModes />}
      {has('arrowStyles') && <ArrowStyles />}
      {has('color') && (
        <ColorSwatchRow
          label={pick('Color', 'اللون')}
          value={session.activeColor}
          onPick={session.applyColorToSelected}
        />
      )}
      {(has('arrowStyles') || has('shine')) && (
        <ColorSwatchRow
          label={has('arrowStyles') ? pick('Shine color', 'لون اللمعان') : pick('Link color', 'لون الربط')}
          value={session.shineColor}
          onPick={session.setShineColor}
        />
      )}
      <div className="mt-2">
        {has('ringSize') && (
          <Dial
            label={pick('Ring Size', 'حجم الحلقة')}
            value={drawStyle.ringScale}
            onChange={session.applyRingScaleToSelected}
            min={0.5}
            max={2.2}
            step={0.05}
            shown={percent(drawStyle.ringScale)}
          />
        )}
        {has('linkWidth') && (
          <Dial
            label={pick('Connector Width', 'سماكة خطوط الربط')}
            value={drawStyle.linkWidth}
            onChange={session.applyLinkWidthToSelected}
            min={1.5}
            max={14}
            step={0.5}
            shown={`${drawStyle.linkWidth.toFixed(1)}px`}
          />
        )}
        {has('stroke') && (
          <Dial
            label={pick('Stroke / Size', 'سماكة الخط / الحجم')}
            value={drawStyle.strokeWidth}
            onChange={session.applyStrokeWidthToSelected}
            min={1}
            max={18}
            step={1}
            shown={`${drawStyle.strokeWidth}px`}
          />
        )}
        {has('opacity') && (
          <Dial
            label={pick('Opacity', 'الشفافية')}
            value={Math.round(drawStyle.opacity * 100)}
            onChange={(value) => session.applyOpacityToSelected(value / 100)}
            min={10}
            max={100}
            step={1}
            shown={percent(drawStyle.opacity)}
          />
        )}
      </div>
      {has('fill') && (
        <Checkbox
          checked={drawStyle.filled}
          onChange={session.setFilled}
          label={pick('Fill shape', 'تعبئة الشكل')}
          className="text-xs"
        />
      )}
      {has('revealPause') && (
        <div className="mt-2 rounded-md border px-2 pt-1 pb-1.5">
          <Dial
            icon={<Pause className="size-3.5 text-muted-foreground" aria-hidden />}
            label={pick('Pause on draw', 'توقف عند الأنيميشن')}
            value={drawStyle.revealPauseSec}
            onChange={session.setRevealPauseSec}
            min={0.5}
            max={5}
            step={0.1}
            shown={pick(`${drawStyle.revealPauseSec.toFixed(1)}s`, `${drawStyle.revealPauseSec.toFixed(1)}ث`)}
          />
          <p className="text-2xs text-muted-foreground leading-4">
            {pick(
              'Video pauses while the mark sketches in smoothly, then resumes.',
              'يتوقف الفيديو بينما يُرسم العنصر بأنيميشن سلس، ثم يستأنف.',
            )}
          </p>
        </div>
      )}
    </div>
  );
}

/**
 * Offers the fixed magnifier levels as round buttons and repeats the stored zoom below them. That
 * line shows the real value even when it matches none of the buttons. The row is held left to
 * right so the levels keep their order on an Arabic page too.
 */
function ZoomLevels() {
  const pick = usePick();
  const { drawStyle, setMagnifierZoom } = useDrawingSession();
  const zoom = drawStyle.magnifierZoom;
  return (
    <>
      <Heading>{pick('Zoom level', 'درجة التكبير')}</Heading>
      <div dir="ltr" className="flex justify-between">
        {MAGNIFIER_ZOOM_LEVELS.map((level) => {
          // Compared with a tolerance because fractional zooms may not be exactly equal: for level
          // 1.5, a stored 1.505 counts as chosen and 1.52 does not. Levels must lie at least 0.01
          // apart, or two would light up together.
          const isOn = Math.abs(level - zoom) < 0.01;
          return (
            <button
              key={level}
              type="button"
              title={`${level}x`}
              aria-pressed={isOn}
              onClick={() => setMagnifierZoom(level)}
              className={cx(
                'size-9 rounded-full border font-medium text-xs tabular-nums',
                isOn ? 'border-primary bg-primary/20' : 'text-muted-foreground hover:text-foreground',
              )}
            >
              {level}x
            </button>
          );
        })}
      </div>
      <p className="mt-2 flex items-center justify-center gap-2 text-muted-foreground text-xs">
        <bdi className="rounded-full bg-primary/20 px-2 py-0.5 font-semibold text-foreground tabular-nums">
          {oneDecimal(zoom)}x
        </bdi>
        {pick('selected', 'محدد')}
      </p>
    </>
  );
}

/**
 * The mode strings are stored in the tool style and read again when a connect-nodes element is
 * started: 'open' makes unfilled links, and any other value is treated as 'area'. Renaming one
 * here means changing that rule too.
 */
const FORMATION_MODES = [
  {
    mode: 'area',
    en: 'Formation Area',
    ar: 'مساحة التشكيل',
    subEn: 'Closed shape + fill',
    subAr: 'شكل مقفل + مساحة',
  },
  { mode: 'open', en: 'Player Formation', ar: 'تشكيل لاعبين', subEn: 'Open links', subAr: 'ربط مفتوح' },
];

/**
 * Two buttons that behave as one choice: a press stores the mode in the session, and the next
 * render lights the button that matches it.
 */
function FormationModes() {
  const pick = usePick();
  const { drawStyle, setFormationMode } = useDrawingSession();
  return (
    <>
      <Heading>{pick('Formation type', 'نوع التشكيل')}</Heading>
      <div className="grid grid-cols-2 gap-1.5">
        {FORMATION_MODES.map(({ mode, en, ar, subEn, subAr }) => {
          const isOn = drawStyle.formationMode === mode;
          return (
            <button
              key={mode}
              type="button"
              aria-pressed={isOn}
              onClick={() => setFormationMode(mode)}
              className={cx(
                'grid rounded-md border p-2 text-start text-xs',
                isOn ? 'border-primary bg-primary/20' : 'hover:bg-foreground/6',
              )}
            >
              <b className="font-semibold">{pick(en, ar)}</b>
              <span className="text-2xs text-muted-foreground">{pick(subEn, subAr)}</span>
            </button>
          );
        })}
      </div>
    </>
  );
}

/**
 * Shows the arrow variants as a grid of previews with the chosen one spelled out below. The
 * variant is read from the session directly, not from drawStyle like the other settings here.
 */
function ArrowStyles() {
  const { lang } = useLang();
  const pick = usePick();
  const { arrowVariant, setArrowVariant } = useDrawingSession();
  // The styles carry their own texts in both languages, so title and subtitle are picked together.
  // Only 'ar' gives the Arabic pair; any other language falls back to English.
  const texts = ({ titleEn, titleAr, subEn, subAr }: (typeof ARROW_STYLES)[number]) =>
    lang === 'ar' ? { title: titleAr, sub: subAr } : { title: titleEn, sub: subEn };
  // Undefined when the stored variant is not in the list; then no button is lit and the caption is
  // left out.
  const chosen = ARROW_STYLES.find(({ id }) => id === arrowVariant);
  return (
    <>
      <Heading>{pick('Arrow Type', 'نوع السهم')}</Heading>
      <div dir="ltr" className="grid grid-cols-5 gap-0.5">
        {ARROW_STYLES.map((style) => {
          // The tooltip joins both texts, while screen readers get the title alone as the button's
          // name.
          const { title, sub } = texts(style);
          const isOn = style.id === arrowVariant;
          return (
            <button
              key={style.id}
              type="button"
              title={`${title} — ${sub}`}
              aria-label={title}
              aria-pressed={isOn}
              onClick={() => setArrowVariant(style.id)}
              className={cx(
                'grid h-7 place-items-center rounded-sm',
                isOn ? 'bg-primary/20 text-foreground' : 'text-muted-foreground hover:bg-foreground/7',
              )}
            >
              <ArrowStylePreview id={style.id} />
            </button>
          );
        })}
      </div>
      {chosen && (
        <p className="mt-1 text-xs">
          <b className="font-semibold">{texts(chosen).title}</b>{' '}
          <span className="text-muted-foreground">{texts(chosen).sub}</span>
        </p>
      )}
    </>
  );
}
