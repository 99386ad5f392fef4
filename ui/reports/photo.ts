import { isOnTheWeb, storedPlayerPhoto } from '../session/playerRecord';

const ANSWER_LIMIT_MS = 4000;

/**
 * The address again, or nothing where no picture comes in time: printing waits for every picture of its document, and a
 * server that never answers would cost the whole report.
 */
export function photoThatLoads(address: string): Promise<string> {
  if (!isOnTheWeb(address)) return Promise.resolve(address);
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

/** The photo that this device keeps of a player, ready for a document. */
export const photoOf = (playerId: string): Promise<string> => photoThatLoads(storedPlayerPhoto(playerId));
