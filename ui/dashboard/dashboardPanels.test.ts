/*
 * Checks how boards are sorted into kinds, which buttons reports count and which boards get a tab.
 * The boards are made by laying a few fields over a default football board, so a case names just
 * the fields it depends on.
 */
import { expect, test } from 'vitest';
import { createDefaultPanelsForSport } from '../model/coreBoards';
import { createTagButton, type TagPanel } from '../model/tagPanel';
import { dashboardPanelKind } from './dashboardPanelKind';
import { dashboardPanelButtons, preparePanels } from './dashboardPanels';

/**
 * Kind and flow mode are cleared before the fields are laid over, so a case without them tests
 * what follows from the name and not what the default board stores.
 */
const board = (fields: Partial<TagPanel>): TagPanel => ({
  ...createDefaultPanelsForSport('football')[0]!,
  kind: undefined,
  flowMode: undefined,
  ...fields,
});

test.each<[Partial<TagPanel>, string]>([
  [{ id: 'own', name: 'Handball Live', kind: 'individual' }, 'handball-live'],
  [{ id: 'own', name: 'Set pieces', kind: 'phases' }, 'phases'],
  [{ id: 'own', name: 'Teams Stats' }, 'team'],
  [{ id: 'own', name: 'Individual', kind: 'individual' }, 'individual-v2'],
  [{ id: 'own', name: 'Backs', kind: 'individual', flowMode: 'location-first' }, 'individual-v2'],
  [{ id: 'own', name: 'Match Scouting', kind: 'individual' }, 'individual-scouting'],
  [{ id: 'own', name: 'Backs', kind: 'individual', flowMode: 'detailed' }, 'individual-scouting'],
  [{ id: 'own', name: 'Backs', kind: 'individual', flowMode: 'quick' }, 'individual-quick'],
  [{ id: 'own', name: 'Scout notes' }, 'custom'],
])('%o shows %s', (fields, kind) => {
  expect(dashboardPanelKind(board(fields))).toBe(kind);
});

test('buttons without a name, out of use or for the events of others made none; of two with one name the first counts', () => {
  const buttons = ['Pass', ' pass ', '  ', 'Shot', 'Old', 'Success', 'Left foot'].map((label, index) =>
    createTagButton({
      id: `b${index}`,
      label,
      disabled: label === 'Old',
      mode: label === 'Success' ? 'label' : 'auto',
      type: label === 'Left foot' ? 'descriptor' : 'category',
    }),
  );
  // " pass " is trimmed to the name of b0 and dropped, b2 is blank, b4 is disabled, b5 has the
  // mode "label" and b6 is a descriptor.
  expect(dashboardPanelButtons({ buttons }).map(({ id }) => id)).toEqual(['b0', 'b3']);
});

test('removed boards and those of the other sport get no tab', () => {
  const own = board({ id: 'own', name: 'Corners', kind: 'custom', sport: 'football' });
  const shared = [
    own,
    { ...own, id: 'old', name: 'Advanced' },
    ...createDefaultPanelsForSport('handball'),
    { ...own, id: 'panel-phases', name: 'Phases' },
  ];
  // A null list leaves names undefined, which fails both checks below instead of passing as a list
  // without unwanted boards.
  const names = preparePanels(shared, 'football')?.map(({ name }) => name);
  expect(names).toContain('Corners');
  expect(names?.filter((name) => /Advanced|Handball|^Phases/.test(name))).toEqual([]);
});
