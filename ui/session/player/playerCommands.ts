/*
 * A constant table that gives the player's commands their keys and, for some, a label and a help
 * text in English and Arabic. Keys have the form that handlePlayerKey looks up: letters in lower
 * case, with "Shift+" in front where Shift must be held, so fullscreen is "Shift+f" and not "F".
 */
import type { KeyCommand } from '../../core/controls/keyCommands';

const THROUGH_EVENTS = { en: 'Navigate events', ar: 'تنقل بين الأحداث' };
const BACK_AND_FORWARD = { en: 'Back / forward 5 s', ar: 'للخلف / للأمام 5 ثوانٍ' };

/** All that the player's keys do; `usePlayerKeys` has the deeds. */
export const PLAYER_COMMANDS = {
  playPause: {
    keys: [' ', 'k'],
    label: { en: 'Play/Pause', ar: 'تشغيل/إيقاف مؤقت' },
    help: { en: 'Play / Pause video', ar: 'تشغيل / إيقاف الفيديو' },
  },
  previousEvent: { keys: ['Shift+ArrowLeft'], help: THROUGH_EVENTS },
  nextEvent: { keys: ['Shift+ArrowRight'], help: THROUGH_EVENTS },
  back: { keys: ['ArrowLeft'], label: { en: 'Back 5s', ar: 'رجوع 5ث' }, help: BACK_AND_FORWARD },
  forward: { keys: ['ArrowRight'], label: { en: 'Forward 5s', ar: 'تقديم 5ث' }, help: BACK_AND_FORWARD },
  farBack: { keys: ['j'] },
  farForward: { keys: ['l'] },
  previousFrame: { keys: [','], label: { en: 'Previous frame', ar: 'الإطار السابق' } },
  nextFrame: { keys: ['.'], label: { en: 'Next frame', ar: 'الإطار التالي' } },
  previousClip: { keys: ['['], label: { en: 'Previous clip', ar: 'المقطع السابق' } },
  nextClip: { keys: [']'], label: { en: 'Next clip', ar: 'المقطع التالي' } },
  setIn: { keys: ['i'] },
  setOut: { keys: ['o'] },
  fullscreen: { keys: ['Shift+f'], label: { en: 'Fullscreen', ar: 'ملء الشاشة' } },
} as const satisfies Record<string, KeyCommand>;

/**
 * `satisfies` checks the entries without widening their names to string, so a misspelt command
 * fails to compile.
 */
export type PlayerCommand = keyof typeof PLAYER_COMMANDS;
