import { expect, test } from 'vitest';
import { isBrowserKey } from './browserKeys';

const NONE = { ctrlKey: false, metaKey: false, altKey: false, shiftKey: false };
const ctrl = { ctrlKey: true };
const cmd = { metaKey: true };
const option = { altKey: true };
const key = (key: string, keyCode = 0) => ({ key, keyCode });

test.each([
  { press: { ...key('r', 82), ...ctrl }, elsewhere: true, mac: false },
  { press: { ...key('ق', 82), ...cmd }, elsewhere: false, mac: true },
  { press: { ...key('h', 72), ...ctrl }, elsewhere: true, mac: false },
  { press: { ...key('h', 72), ...cmd }, elsewhere: false, mac: false },
  { press: { ...key('ArrowLeft', 37), ...option }, elsewhere: true, mac: false },
  { press: { ...key('ArrowLeft', 37), ...cmd }, elsewhere: false, mac: true },
  { press: { ...key('ArrowLeft', 37), ...cmd }, isInText: true, elsewhere: false, mac: false },
  { press: { ...key('ج', 219), ...cmd }, isInText: true, elsewhere: false, mac: true },
  { press: key('r', 82), elsewhere: false, mac: false },
])('taken from the browser: $press, in text $isInText', ({ press, isInText = false, elsewhere, mac }) => {
  const event = { ...NONE, ...press };
  expect([isBrowserKey(event, false, isInText), isBrowserKey(event, true, isInText)]).toEqual([
    elsewhere,
    mac,
  ]);
});
