import { isDesktop } from '../page/desktop';
import { announce, onAnnounced } from '../page/windowEvents';
import { backendClient } from './backendClient';
import { runBackgroundSync, sendSoon, signedInUser } from './backgroundSync';

const SAY_EVERY_MS = 60_000;
/** One who has said nothing for so long has left. */
const GONE_AFTER_MS = 150_000;

/** A web page has no store of its own: it reads the backend's rows again. */
const fetchNews = () => (isDesktop() ? void runBackgroundSync() : announce('zv-data-pulled'));

/** The client gives a new channel of a name only once the old one is gone. */
let lastLeft: Promise<unknown> = Promise.resolve();

/**
 * While the match is open on another computer of the account, too, each sends its work at once, and fetches what the other
 * says it has sent.
 */
export function meetOtherComputers(matchId: string): () => void {
  let isLeft = false;
  let leave = () => {};
  void lastLeft.then(signedInUser).then((user) => {
    if (user && !isLeft) leave = join(matchId);
  });
  return () => {
    isLeft = true;
    leave();
  };
}

function join(matchId: string) {
  const channel = backendClient.channel(`open-match-${matchId}`);
  let isJoined = false;
  let endSendingSoon: (() => void) | undefined;
  let gone: ReturnType<typeof setTimeout> | undefined;

  function say(event: 'here' | 'sent') {
    if (isJoined) void channel.send({ type: 'broadcast', event, payload: {} });
  }
  function beAlone() {
    endSendingSoon?.();
    endSendingSoon = undefined;
  }
  function hear(event: string) {
    clearTimeout(gone);
    gone = setTimeout(beAlone, GONE_AFTER_MS);
    if (event === 'sent') fetchNews();
    if (endSendingSoon) return;
    endSendingSoon = sendSoon();
    // He may not know of this one.
    say('here');
  }

  channel
    .on('broadcast', { event: '*' }, ({ event }) => hear(event))
    .subscribe((status) => {
      isJoined = status === 'SUBSCRIBED';
      say('here');
      // What the others said before was not heard.
      if (isJoined) fetchNews();
    });
  const saying = setInterval(() => say('here'), SAY_EVERY_MS);
  const stopListening = onAnnounced('zv-data-sent', () => say('sent'));
  return () => {
    clearInterval(saying);
    clearTimeout(gone);
    stopListening();
    beAlone();
    lastLeft = backendClient.removeChannel(channel);
  };
}
