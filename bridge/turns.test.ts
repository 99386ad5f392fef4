import { expect, test } from 'vitest';
import { encodeInTurns } from './turns';

test('a long text is encoded whole, also where a slice would cut a character in two', async () => {
  const texts = ['', '٤–١ لاعب', `x${'😀'.repeat(600_000)}`, '😀'.repeat(600_000)];
  for (const text of texts) expect(new TextDecoder().decode(await encodeInTurns(text)) === text).toBe(true);
});
