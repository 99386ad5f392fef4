/** "1 clip", "2 clips": for English texts only. Arabic ones put the number behind its noun. */
export const counted = (count: number, noun: string, plural = `${noun}s`) =>
  `${count} ${count === 1 ? noun : plural}`;
