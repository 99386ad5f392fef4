/*
 * Draws the bar above the lanes, with a button for marking a clip, one for each layer, and two for
 * the zoom. It keeps no state: what is on comes in through the props, and a press only calls back,
 * so a button changes its look once the owner passes new props.
 */
import { ChartNoAxesGantt, Minus, Plus, Scissors } from 'lucide-react';
import { Button } from '../../core/controls/Button';
import { IconButton } from '../../core/controls/IconButton';
import { cx } from '../../core/cx';
import { usePick } from '../../core/texts/lang';

/**
 * The keys of the layers, which the owner keeps in a set; the words on the buttons are chosen
 * apart from them.
 */
export type TimelineLayer = 'events' | 'panels' | 'players';

/**
 * Halves are exact in binary, so the zoom meets both ends precisely and can be printed without
 * rounding. Steps of 0.1 would soon show 1.2000000000000002.
 */
const ZOOM = { least: 1, most: 5, step: 0.5 };

interface TimelineHeaderProps {
  isMarking: boolean;
  onToggleMarking: () => void;
  layers: ReadonlySet<TimelineLayer>;
  /**
   * Called with the pressed layer whether it is on or off; the owner works out the new set.
   */
  onToggleLayer: (layer: TimelineLayer) => void;
  zoom: number;
  /**
   * Gets the new zoom itself, already kept between least and most, and not the step.
   */
  onZoom: (zoom: number) => void;
}

export function TimelineHeader(props: TimelineHeaderProps) {
  const { isMarking, onToggleMarking, layers, onToggleLayer, zoom, onZoom } = props;
  const pick = usePick();
  // Decides which layers have a button, and in what order. The type does not ask for all of them,
  // so a new layer needs an entry here to be reachable.
  const names: [TimelineLayer, string][] = [
    ['events', pick('Events', 'الأحداث')],
    ['panels', pick('Panels', 'اللوحات')],
    ['players', pick('Players', 'اللاعبون')],
  ];
  const toggle = (isOn: boolean) => cx('h-6.5 px-2', isOn && 'bg-primary/20 text-primary-text');
  return (
    <header className="flex h-8 shrink-0 items-center gap-0.5 px-2">
      <ChartNoAxesGantt className="size-4 shrink-0" aria-hidden />
      <h2 className="ms-1 me-auto min-w-0 truncate font-semibold">
        {pick('Multi-Layer Timeline', 'خط زمني متعدد الطبقات')}
      </h2>
      <Button
        size="sm"
        variant="ghost"
        icon={<Scissors />}
        title={pick('Extract clip', 'استخراج مقطع')}
        aria-pressed={isMarking}
        onClick={onToggleMarking}
        className={toggle(isMarking)}
      >
        {pick('Clip', 'مقطع')}
      </Button>
      {names.map(([layer, name]) => (
        <Button
          key={layer}
          size="sm"
          variant="ghost"
          aria-pressed={layers.has(layer)}
          onClick={() => onToggleLayer(layer)}
          className={toggle(layers.has(layer))}
        >
          {name}
        </Button>
      ))}
      <IconButton
        size="sm"
        label={pick('Zoom out', 'تصغير')}
        icon={<Minus />}
        disabled={zoom <= ZOOM.least}
        onClick={() => onZoom(Math.max(ZOOM.least, zoom - ZOOM.step))}
      />
      <span dir="ltr" className="w-7 text-center tabular-nums">
        {zoom}x
      </span>
      <IconButton
        size="sm"
        label={pick('Zoom in', 'تكبير')}
        icon={<Plus />}
        disabled={zoom >= ZOOM.most}
        onClick={() => onZoom(Math.min(ZOOM.most, zoom + ZOOM.step))}
      />
    </header>
  );
}
