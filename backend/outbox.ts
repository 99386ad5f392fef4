import { randomUUID } from 'node:crypto';
import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';

export interface Mail {
  to: string;
  subject: string;
  text: string;
}

/** The local backend sends nothing: each mail becomes a text file in `folder`. */
export function putIntoOutbox(folder: string, { to, subject, text }: Mail) {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const time = new Date().toISOString().replaceAll(':', '-');
  const file = path.join(folder, `${time} ${randomUUID().slice(0, 8)}.txt`);
  writeFileSync(file, `To: ${to}\nSubject: ${subject}\n\n${text}\n`, { mode: 0o600 });
}
