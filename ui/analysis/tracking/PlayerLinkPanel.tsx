/*
 * Renders the settings of one player link: a header with the number of its points, a checkbox for
 * the distances, and buttons to add or remove a player. It keeps no state of its own. What it
 * shows is read from the link and every press goes out through a callback, so a change appears
 * only once the parent passes in a changed link.
 */
import type { ReactNode } from 'react';
import { Button } from '../../core/controls/Button';
import { Checkbox } from '../../core/controls/Checkbox';
import { usePick } from '../../core/texts/lang';
import type { DrawingElement } from '../../drawing/drawingElement';
import { Section } from '../controls/Section';

interface PlayerLinkPanelProps {
  link: DrawingElement;
  /**
   * Gets the wanted state of the checkbox. The tick itself is read from link.showMeters, so the
   * parent has to store the value there.
   */
  onShowMeters: (isOn: boolean) => void;
  onAdd: () => void;
  /** Left out where no player of the link was pressed. */
  onRemove?: () => void;
  /** Shows below the choice of metres while that is on. */
  calibration: ReactNode;
}

/** The players of a link, and what is written between them. */
export function PlayerLinkPanel({ link, onShowMeters, onAdd, onRemove, calibration }: PlayerLinkPanelProps) {
  const pick = usePick();
  // A link without a list of points counts as 0 and reads "0 players"; only exactly 1 takes the
  // singular.
  const count = link.points?.length ?? 0;
  return (
    <Section>
      <header className="flex items-center justify-between text-xs">
        <h3 className="font-semibold">{pick('Player link', 'ربط اللاعبين')}</h3>
        <span className="text-muted-foreground">
          {pick(`${count} ${count === 1 ? 'player' : 'players'}`, `اللاعبون: ${count}`)}
        </span>
      </header>
      <Checkbox
        className="text-xs"
        checked={Boolean(link.showMeters)}
        onChange={onShowMeters}
        label={pick('Show distances (m) and area', 'إظهار المسافات (م) والمساحة')}
      />
      {link.showMeters && calibration}
      <div className="grid grid-cols-2 gap-1.5">
        <Button size="sm" onClick={onAdd}>
          {pick('+ Add player', '+ إضافة لاعب')}
        </Button>
        <Button
          size="sm"
          disabled={!onRemove}
          onClick={onRemove}
          title={pick('Right-click a player ring to remove it', 'انقر بالزر الأيمن على حلقة لاعب لإزالتها')}
        >
          {pick('− Remove this player', '− إزالة هذا اللاعب')}
        </Button>
      </div>
    </Section>
  );
}
