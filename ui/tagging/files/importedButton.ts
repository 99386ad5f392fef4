import { isRecord, type JsonRecord } from '../../core/isRecord';
import { uniqueMs } from '../../core/uniqueMs';
import type { TagButtonConfig } from '../../model/tagPanel';

import type { Size } from '../free/boardGeometry';
import { SMALLEST_BUTTON } from '../free/scaleBoard';
import {
  colorOf,
  firstText,
  numberIn,
  numberOf,
  oneOf,
  pictureOf,
  recordsOf,
  textOf,
  textsOf,
} from './importedFields';

const FONT = { min: 7, max: 48 };
const LONGEST_CLIP_PART_S = 60;

/**
 * A button rebuilt field by field. What the file leaves out stays unset: views have their own defaults for it. Numbers
 * go into the range that the tools of a board can reach.
 */
export function normalizeImportedButton(button: JsonRecord, index: number, canvas: Size): TagButtonConfig {
  const label = firstText(button.label, button.name, button.title) ?? `Button ${index + 1}`;
  const size = isRecord(button.size) ? button.size : {};
  const seconds = (value: unknown) => numberIn(value, 0, LONGEST_CLIP_PART_S);
  const rebuilt: Partial<TagButtonConfig> = {
    id: textOf(button.id) || `btn-import-${uniqueMs().toString(36)}-${index}`,
    label,
    type: oneOf(button.type, ['descriptor']) ?? 'category',
    mode: oneOf(button.mode, ['manual', 'label', 'auto']) ?? 'manual',
    color: colorOf(button.color),
    textColor: colorOf(button.textColor),
    shape: textOf(button.shape),
    size: { w: numberOf(size.w) ?? 1, h: numberOf(size.h) ?? 1 },
    shortcut: textOf(button.shortcut) ?? '',
    eventType:
      textOf(button.eventType) ?? textOf(button.event_type) ?? label.toLowerCase().replace(/\s+/g, '-'),
    showLabel: button.showLabel !== false,
    transparent: Boolean(button.transparent),
    preDuration: seconds(button.preDuration) ?? 3,
    postDuration: seconds(button.postDuration) ?? 0,
    pointsValue: numberOf(button.pointsValue) ?? 0,
    autoDescriptors: textsOf(button.autoDescriptors),
    linkedCompanions: textsOf(button.linkedCompanions),
    linkedMainCompanions: textsOf(button.linkedMainCompanions),
    linkedConflicts: textsOf(button.linkedConflicts),
    linkedTriggers: textsOf(button.linkedTriggers),
    labelTargets: textsOf(button.labelTargets),
    clickCount: 0,
    totalDuration: 0,
    groupId: textOf(button.groupId),
    x: numberIn(button.x, 0, canvas.width - SMALLEST_BUTTON.width),
    y: numberIn(button.y, 0, canvas.height - SMALLEST_BUTTON.height),
    width: numberIn(button.width, SMALLEST_BUTTON.width, canvas.width),
    height: numberIn(button.height, SMALLEST_BUTTON.height, canvas.height),
    fontSize: numberIn(button.fontSize, FONT.min, FONT.max),
    fontWeight: numberIn(button.fontWeight, 1, 1000),
    fontFamily: textOf(button.fontFamily),
    fontStyle: oneOf(button.fontStyle, ['italic', 'normal']),
    locationMode: oneOf(button.locationMode, ['none', 'single', 'double']),
    requiresReceiver: Boolean(button.requiresReceiver),
    requiresGoalMouth: Boolean(button.requiresGoalMouth),
    useCustomSubTags: Boolean(button.useCustomSubTags),
    disabled: Boolean(button.disabled),
    customSubTagGroups: Array.isArray(button.customSubTagGroups)
      ? recordsOf(button.customSubTagGroups).map(({ category, values }) => ({
          category: textOf(category) ?? 'Type',
          values: textsOf(values),
        }))
      : undefined,
    teamOverride: oneOf(button.teamOverride, ['home', 'away']),
    imageUrl: pictureOf(button.imageUrl),
    exclusionGroup: textOf(button.exclusionGroup),
    subCategory: textOf(button.subCategory),
    fixedSubTags: Array.isArray(button.fixedSubTags)
      ? recordsOf(button.fixedSubTags)
          .map(({ category, value }) => ({
            category: textOf(category) ?? 'Type',
            value: textOf(value) ?? '',
          }))
          .filter(({ value }) => value !== '')
      : undefined,
  };
  return rebuilt as TagButtonConfig;
}
