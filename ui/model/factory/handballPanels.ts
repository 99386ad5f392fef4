/*
 * Turns the handball data tables into the three boards a user starts with. The individual and live
 * boards go through layoutButtonGrid, while the phase board computes its own positions because its
 * rows follow the groups. Board names come from HANDBALL_PANEL_NAMES, and the groups and phase
 * sub-tag values are copied for every board.
 */
import {
  HANDBALL_INDIVIDUAL_GROUPS,
  HANDBALL_INDIVIDUAL_ROWS,
  HANDBALL_LIVE_ROWS,
  HANDBALL_PHASES_GROUPS,
  HANDBALL_PHASES_ROWS,
  HANDBALL_PHASES_SUB_TAGS,
} from '../data/handballBoards';
import { HANDBALL_PANEL_NAMES } from '../knownBoards';
import { createTagButton, type TagPanel } from '../tagPanel';
import { copyGroups, type LaidOutButtons, layoutButtonGrid, playerButtons } from './boardParts';

export function buildHandballIndividualButtons(): LaidOutButtons {
  // The group id is the prefix plus the side of play, for example 'grp-hb-attack', and has to
  // match an id in HANDBALL_INDIVIDUAL_GROUPS.
  const buttons = playerButtons(HANDBALL_INDIVIDUAL_ROWS, 'grp-hb-', 'def-').map((button) => ({
    ...button,
    fontSize: 10,
  }));
  return layoutButtonGrid(buttons, { w: 78, h: 36, columns: 4, gap: 6, margin: 8 });
}

export function buildHandballIndividualPanel(): TagPanel {
  return {
    id: 'panel-handball-individual',
    name: HANDBALL_PANEL_NAMES.individual,
    ...buildHandballIndividualButtons(),
    groups: copyGroups(HANDBALL_INDIVIDUAL_GROUPS),
    passwordProtected: false,
    kind: 'individual',
    flowMode: 'quick',
    layout: 'grid',
    sport: 'handball',
  };
}

/** One row of buttons for each group, with room for the group's heading between the rows. */
export function buildHandballPhasesPanel(): TagPanel {
  // A row starts 42 + 10 + 22 = 74 pixels below the one before it: the first at y 10, the second
  // at 84.
  const [width, height, gap, heading] = [128, 42, 10, 22];
  // The order of the groups sets the order of the rows. A data row whose key fits no group gets no
  // button.
  const rows = HANDBALL_PHASES_GROUPS.map((group) =>
    HANDBALL_PHASES_ROWS.filter(([, , , key]) => group.id === `grp-hb-ph-${key}`),
  );
  const buttons = rows.flatMap((row, rowIndex) =>
    row.map(([id, label, eventType, group, color], index) => {
      // Looked up by button id. A button without an entry gets an empty list while
      // useCustomSubTags stays true; otherwise the values are copied, so boards don't share the
      // array.
      const subTags = HANDBALL_PHASES_SUB_TAGS[id];
      return createTagButton({
        id,
        label,
        eventType,
        groupId: `grp-hb-ph-${group}`,
        color,
        mode: 'manual',
        preDuration: 0,
        postDuration: 0,
        exclusionGroup: 'hb-phase',
        x: gap + index * (width + gap),
        y: gap + rowIndex * (height + gap + heading),
        width,
        height,
        fontWeight: 700,
        fontSize: label.length > 14 ? 10 : 11,
        locationMode: 'none',
        useCustomSubTags: true,
        customSubTagGroups: subTags ? [{ ...subTags, values: [...subTags.values] }] : [],
      });
    }),
  );
  // The longest row sets the canvas width: 4 buttons need 20 + 4 * 128 + 3 * 10 = 562. At least
  // one group is needed, as Math.max of nothing is -Infinity.
  const columns = Math.max(...rows.map((row) => row.length));
  return {
    id: 'panel-handball-phases',
    name: HANDBALL_PANEL_NAMES.phases,
    buttons,
    groups: copyGroups(HANDBALL_PHASES_GROUPS),
    passwordProtected: false,
    kind: 'phases',
    layout: 'grid',
    canvasWidth: 2 * gap + columns * width + (columns - 1) * gap,
    canvasHeight: 2 * gap + rows.length * (height + gap + heading),
    sport: 'handball',
  };
}

export function buildHandballLivePanel(): TagPanel {
  const buttons = HANDBALL_LIVE_ROWS.map(([eventType, label, color]) =>
    createTagButton({
      id: `live-${eventType}`,
      label,
      eventType,
      color,
      fontWeight: 700,
      fontSize: 11,
      locationMode: 'none',
    }),
  );
  // The buttons name no group, so the group list is empty. The grid only gives the starting
  // places; the layout itself is 'free'.
  return {
    id: 'panel-handball-live',
    name: HANDBALL_PANEL_NAMES.live,
    ...layoutButtonGrid(buttons, { w: 88, h: 44, columns: 4, gap: 8, margin: 10 }),
    groups: [],
    passwordProtected: false,
    kind: 'custom',
    layout: 'free',
    sport: 'handball',
  };
}

/** The boards that a handball user starts with, new on every call. */
export const createHandballFactoryPanels = (): TagPanel[] => [
  buildHandballIndividualPanel(),
  buildHandballPhasesPanel(),
  buildHandballLivePanel(),
];
