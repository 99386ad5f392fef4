import { readStored } from '../../core/page/storage';

const EMBEDDED = /^data:image\/[A-Za-z0-9.+-]+;base64,/;
const ON_THE_WEB = /^https?:\/\//i;

/** The address of a player's photo, or nothing where it is no picture that a document may load. */
export function acceptedPhoto(address: unknown): string {
  if (typeof address !== 'string') return '';
  return EMBEDDED.test(address) || ON_THE_WEB.test(address) ? address : '';
}

/** What the player's page on this device keeps beside the figures. */
export function storedPhoto(playerId: string): string {
  try {
    const extras = JSON.parse(readStored(`playerReport:${playerId}`) ?? 'null') as {
      photoUrl?: unknown;
    } | null;
    return acceptedPhoto(extras?.photoUrl);
  } catch {
    return '';
  }
}

const ANSWER_LIMIT_MS = 4000;

/**
 * The address again, or nothing where no picture comes in time: printing waits for every picture of its document, and a
 * server that never answers would cost the whole report.
 */
export function photoThatLoads(address: string): Promise<string> {
  if (!ON_THE_WEB.test(address)) return Promise.resolve(address);
  return new Promise((done) => {
    const image = new Image();
    const end = (answer: string) => {
      clearTimeout(timer);
      done(answer);
    };
    const timer = setTimeout(() => {
      image.src = '';
      end('');
    }, ANSWER_LIMIT_MS);
    image.onload = () => end(address);
    image.onerror = () => end('');
    image.src = address;
  });
}
