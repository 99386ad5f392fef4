/*
 * Builds the starting boards for football and handball out of data tables. Rows become buttons
 * through createTagButton, a layout step adds positions and canvas size, and a panel builder wraps
 * the result with id, kind and groups. Most boards use layoutButtonGrid, which fills equal cells
 * in order; football phases take positions from their rows, and handball phases compute them per
 * group. No state is kept between calls, so the builders can run in any order, and each call makes
 * new panel objects.
 */
import {
  GAME_PHASES_GROUPS,
  GAME_PHASES_LABEL_TARGETS,
  GAME_PHASES_OUTCOME_PARENT_IDS,
  GAME_PHASES_ROWS,
  INDIVIDUAL_GROUPS,
  INDIVIDUAL_ROWS,
  type IndividualGroup,
  type IndividualRow,
  SCOUTING_COLORS,
  SCOUTING_GROUPS,
  SCOUTING_TYPES,
} from './data/footballBoards';
import {
  HANDBALL_INDIVIDUAL_GROUPS,
  HANDBALL_INDIVIDUAL_ROWS,
  HANDBALL_LIVE_ROWS,
  HANDBALL_PHASES_GROUPS,
  HANDBALL_PHASES_ROWS,
  HANDBALL_PHASES_SUB_TAGS,
} from './data/handballBoards';
import { eventTypeEntry } from './eventTypes';
import { readableTextColor } from './format';
import { HANDBALL_PANEL_NAMES } from './knownBoards';
import { factorySubTagGroups } from './subTagGroups';
import { createTagButton, type TagButtonConfig, type TagGroup, type TagPanel } from './tagPanel';

/**
 * A constant because the phase rows carry their own coordinates; it has to be large enough for the
 * outermost button.
 */
export const GAME_PHASES_CANVAS = { width: 460, height: 392 };

/** Seconds. Buttons that users add to a phase board start with the same. */
export const GAME_PHASES_PRE_DURATION = 3;

/**
 * The Record type asks for a fill for each IndividualGroup, so a new group doesn't compile until
 * it has one here.
 */
export const INDIVIDUAL_GROUP_FILLS: Record<IndividualGroup, { fill: string }> = {
  attack: { fill: '#AEE51A' },
  defense: { fill: '#6366F1' },
  gk: { fill: '#1D4ED8' },
};

/**
 * The colour is the fourth item of a row, after label and group, so the pattern skips two items.
 */
export const INDIVIDUAL_TYPE_COLORS: ReadonlyMap<string, string> = new Map(
  INDIVIDUAL_ROWS.map(([eventType, , , color]) => [eventType, color]),
);

/**
 * One level deep: a field set on a copy doesn't reach the source table, but an object nested in a
 * group would still be shared.
 */
export const copyGroups = (groups: readonly TagGroup[]): TagGroup[] => groups.map((group) => ({ ...group }));

/** Pixels; every button gets the same size. */
export interface ButtonGrid {
  w: number;
  h: number;
  columns: number;
  gap: number;
  margin: number;
}

export interface LaidOutButtons {
  buttons: TagButtonConfig[];
  canvasWidth: number;
  canvasHeight: number;
}

/**
 * Fills the cells from left to right and then down, in the order of the array. The given buttons
 * stay unchanged; the copies lose any position or size they had. `columns` must be at least 1, as
 * it is a divisor.
 */
export function layoutButtonGrid(
  buttons: TagButtonConfig[],
  { w, h, columns, gap, margin }: ButtonGrid,
): LaidOutButtons {
  // Rounds up for a part-full last row: 9 buttons in 4 columns take 3 rows, and button 5 (index 5)
  // lands in column 1 of row 1, counted from 0.
  const rows = Math.ceil(buttons.length / columns);
  return {
    buttons: buttons.map((button, index) => ({
      ...button,
      x: margin + (index % columns) * (w + gap),
      y: margin + Math.floor(index / columns) * (h + gap),
      width: w,
      height: h,
    })),
    canvasWidth: 2 * margin + columns * w + (columns - 1) * gap,
    canvasHeight: 2 * margin + rows * h + (rows - 1) * gap,
  };
}

/**
 * A run of spaces or signs shrinks to one hyphen: 'Build - Up' gives 'build-up'. Captions that
 * differ only in such characters or in letter case get the same slug and so the same id.
 */
export const slug = (label: string) => label.toLowerCase().replace(/[^a-z0-9]+/g, '-');

const LABEL_CATEGORIES = { third: 'Third', outcome: 'Outcome', side: 'Side' };

export function buildGamePhasesButtons(): TagButtonConfig[] {
  return GAME_PHASES_ROWS.map(([label, role, group, [x, y, width, height], color, textColor]) => {
    // Id and event type both come from the caption, so a new caption means a new id and a new
    // type. Ids listed in the data, such as GAME_PHASES_OUTCOME_PARENT_IDS, must be kept in step.
    const id = `gp-${slug(label)}`;
    const look: Partial<TagButtonConfig> = {
      id,
      label,
      eventType: `phase-${slug(label)}`,
      groupId: `grp-gp-${group}`,
      color,
      textColor: textColor ?? readableTextColor(color),
      x,
      y,
      width,
      height,
      fontSize: 11,
      fontWeight: 700,
      locationMode: 'none',
      postDuration: 0,
    };
    // Label roles get no lead time and no exclusion group; they point at the buttons they describe
    // through labelTargets. Only 'side' is drawn as a triangle.
    if (role === 'third' || role === 'outcome' || role === 'side') {
      return createTagButton({
        ...look,
        mode: 'label',
        preDuration: 0,
        subCategory: LABEL_CATEGORIES[role],
        labelTargets: [...GAME_PHASES_LABEL_TARGETS[role]],
        ...(role === 'side' && { shape: 'triangle' }),
      });
    }
    // What is left are recording buttons. Those with the same role share an exclusion group, and
    // the spread adds nothing when the id isn't a listed parent, since spreading `false` is a
    // no-op.
    return createTagButton({
      ...look,
      mode: 'manual',
      preDuration: GAME_PHASES_PRE_DURATION,
      exclusionGroup: role,
      ...(GAME_PHASES_OUTCOME_PARENT_IDS.includes(id) && {
        useCustomSubTags: true,
        customSubTagGroups: [{ category: 'Outcome', values: ['Success', 'Unsuccess'] }],
      }),
    });
  });
}

/** The buttons of a board on which each press starts or ends a player's recording. */
const playerButtons = (rows: IndividualRow[], groupPrefix: string, idPrefix: string) =>
  rows.map(([eventType, label, group, color, demands]) =>
    createTagButton({
      id: `${idPrefix}${eventType}`,
      label,
      eventType,
      groupId: `${groupPrefix}${group}`,
      color,
      mode: 'manual',
      postDuration: 0,
      ...demands,
    }),
  );

export function buildIndividualButtons(): LaidOutButtons {
  // Spread first, so the text colour and look set here override the values from playerButtons,
  // including those that a row's demands may bring. Only 'ball-recovery' is given its factory
  // sub-tags as custom groups.
  const buttons = playerButtons(INDIVIDUAL_ROWS, 'grp-ind-', 'ind2-').map((button) => ({
    ...button,
    textColor: readableTextColor(button.color),
    shape: 'float3d',
    fontWeight: 800,
    fontSize: 11,
    ...(button.eventType === 'ball-recovery' && {
      useCustomSubTags: true,
      customSubTagGroups: factorySubTagGroups('ball-recovery'),
    }),
  }));
  // The width comes to 2 * 12 + 4 * 88 + 3 * 10 = 406 pixels, whatever the number of buttons.
  return layoutButtonGrid(buttons, { w: 88, h: 52, columns: 4, gap: 10, margin: 12 });
}

// These two captions name their sub-tags as well.
const SCOUTING_LABELS: Readonly<Record<string, string>> = {
  offside: 'Offside [Offside]',
  'fifty-fifty': '( 50/50) [ Loose  - won ]',
};

/**
 * Takes the types already split by group, and a prefix that keeps the ids of one board apart from
 * those of another. A type listed twice on a board would get the same id twice.
 */
export function buildScoutingButtons(
  types: Readonly<Record<IndividualGroup, readonly string[]>>,
  { idPrefix, ...grid }: ButtonGrid & { idPrefix: string },
): LaidOutButtons {
  const buttonsOf = (group: IndividualGroup) => {
    const colors = SCOUTING_COLORS[group];
    return types[group].map((eventType, index) => {
      // Undefined for a type outside the catalogue; the caption then falls back to the type itself
      // and the shortcut to an empty string.
      const entry = eventTypeEntry(eventType);
      // The index counts within the group. With 2 colours, the third and later buttons all repeat
      // the second; an empty colour list gives an empty string.
      const color = colors[index] ?? colors.at(-1) ?? '';
      return createTagButton({
        id: `${idPrefix}${eventType}`,
        label: SCOUTING_LABELS[eventType] ?? entry?.label ?? eventType,
        shortcut: entry?.shortcut ?? '',
        eventType,
        groupId: `grp-ind-${group}`,
        color,
        textColor: readableTextColor(color),
        fontSize: 10,
        locationMode: ['pass', 'shot', 'cross'].includes(eventType) ? 'double' : 'single',
        requiresReceiver: eventType === 'pass',
      });
    });
  };
  // One grid for all three groups: 5 attack types in 4 columns leave the first defense button in
  // the second cell of the second row.
  return layoutButtonGrid([...buttonsOf('attack'), ...buttonsOf('defense'), ...buttonsOf('gk')], grid);
}

export function buildGamePhasesPanel(): TagPanel {
  return {
    id: 'panel-game-phases',
    name: 'Game Phases',
    buttons: buildGamePhasesButtons(),
    groups: copyGroups(GAME_PHASES_GROUPS),
    passwordProtected: false,
    kind: 'phases',
    layout: 'free',
    canvasWidth: GAME_PHASES_CANVAS.width,
    canvasHeight: GAME_PHASES_CANVAS.height,
  };
}

export function buildIndividualPanel(): TagPanel {
  // The buttons and the canvas size arrive together through the spread, so they can't drift apart
  // when rows are added.
  return {
    id: 'panel-individual-2',
    name: 'Individual',
    ...buildIndividualButtons(),
    groups: copyGroups(INDIVIDUAL_GROUPS),
    passwordProtected: false,
    kind: 'individual',
    flowMode: 'record-first',
    layout: 'grid',
    sport: 'football',
  };
}

const SCOUTING_GRID = { w: 78, h: 36, columns: 4, gap: 6, margin: 8 };

export function buildScoutingPanel(): TagPanel {
  return {
    id: 'panel-scouting',
    name: 'Scouting',
    ...buildScoutingButtons(SCOUTING_TYPES, { idPrefix: 'sco-', ...SCOUTING_GRID }),
    groups: copyGroups(SCOUTING_GROUPS),
    passwordProtected: false,
    kind: 'individual',
    flowMode: 'detailed',
    layout: 'grid',
  };
}

/** The boards that a football user starts with, new on every call. */
export const createFootballFactoryPanels = (): TagPanel[] => [
  buildGamePhasesPanel(),
  buildIndividualPanel(),
  buildScoutingPanel(),
];

export function buildHandballIndividualButtons(): LaidOutButtons {
  // 'grp-hb-' plus the row's group must equal an id in HANDBALL_INDIVIDUAL_GROUPS for the button
  // to belong to a group of this board.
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
  // Row n starts at 10 + n * (42 + 10 + 22), so rows 0, 1 and 2 are at y 10, 84 and 158.
  const [width, height, gap, heading] = [128, 42, 10, 22];
  // Goes through the groups, not the data rows: the groups set the order from top to bottom, a
  // group without buttons still takes up its row, and a button with an unknown key is dropped.
  const rows = HANDBALL_PHASES_GROUPS.map((group) =>
    HANDBALL_PHASES_ROWS.filter(([, , , key]) => group.id === `grp-hb-ph-${key}`),
  );
  const buttons = rows.flatMap((row, rowIndex) =>
    row.map(([id, label, eventType, group, color], index) => {
      // Found by the button's id. No entry means an empty custom list; an entry is copied with its
      // values, so changing one board leaves the table and other boards alone.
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
  // The widest row sets the canvas width: with 3 buttons it is 20 + 3 * 128 + 2 * 10 = 424. The
  // height depends on the number of groups alone.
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
  // The event type makes the id, as in 'live-' plus type, so a type should occur once. No group id
  // is set, which goes with the panel's empty group list.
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
  // The grid supplies starting positions and a width of 20 + 4 * 88 + 3 * 8 = 396, though the
  // layout is marked 'free'.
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
