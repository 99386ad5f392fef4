import { useCallback, useEffect, useRef, useState } from 'react';
import { isDesktop } from './desktop';

/** What the page uses of the verification service's script. */
interface Turnstile {
  render: (
    box: HTMLElement,
    options: {
      sitekey: string;
      theme: 'auto';
      appearance: 'interaction-only';
      callback: (token: string) => void;
      'expired-callback': () => void;
      'error-callback': () => void;
    },
  ) => string;
  reset: (widgetId: string) => void;
  remove: (widgetId: string) => void;
}

declare global {
  interface Window {
    turnstile?: Turnstile;
  }
}

const SCRIPT_ADDRESS =
  import.meta.env.VITE_HUMAN_CHECK_SCRIPT ||
  'https://challenges.cloudflare.com/turnstile/v0/api.js?render=explicit';
const RETRY_MS = 5000;

// A backend that asks for no human check, like the local one, needs no key.
const siteKey = () => window.zvSettings?.humanCheckKey || import.meta.env.VITE_HUMAN_CHECK_KEY || '';

/** Calls back as soon as the service's script is there, however often the network drops it. */
function whenScriptReady(ready: (service: Turnstile) => void) {
  let script: HTMLScriptElement | undefined;
  let retry: ReturnType<typeof setTimeout> | undefined;

  const onLoad = () => window.turnstile && ready(window.turnstile);
  const onError = () => {
    script?.remove();
    retry = setTimeout(start, RETRY_MS);
  };
  function start() {
    if (window.turnstile) return ready(window.turnstile);
    const present = [...document.scripts].find((element) => element.src === SCRIPT_ADDRESS);
    script = present ?? Object.assign(document.createElement('script'), { src: SCRIPT_ADDRESS, async: true });
    script.addEventListener('load', onLoad);
    script.addEventListener('error', onError);
    if (!present) document.head.append(script);
  }
  start();

  return () => {
    clearTimeout(retry);
    script?.removeEventListener('load', onLoad);
    script?.removeEventListener('error', onError);
  };
}

function tell(action: 'reset' | 'remove', widgetId: string | undefined) {
  try {
    if (widgetId !== undefined) window.turnstile?.[action](widgetId);
  } catch {
    // The service may have dropped the widget itself.
  }
}

interface HumanCheck {
  /** Whether requests need a token at all: on the web, where the deployment has a key for it. */
  required: boolean;
  /** Empty until the service is sure of the user. */
  token: string;
  /** Put on the element in which the service may ask the user something. */
  boxRef: React.RefObject<HTMLDivElement | null>;
  /** A token counts once: ask for a new one after every request. */
  reset: () => void;
}

export function useHumanCheck(): HumanCheck {
  const [token, setToken] = useState('');
  const boxRef = useRef<HTMLDivElement>(null);
  const widget = useRef<string | undefined>(undefined);
  const key = isDesktop() ? '' : siteKey();

  useEffect(() => {
    if (!key) return;
    const forget = () => setToken('');
    const stopWaiting = whenScriptReady((service) => {
      if (!boxRef.current || widget.current !== undefined) return;
      widget.current = service.render(boxRef.current, {
        sitekey: key,
        theme: 'auto',
        appearance: 'interaction-only',
        callback: setToken,
        'expired-callback': forget,
        'error-callback': forget,
      });
    });
    return () => {
      stopWaiting();
      tell('remove', widget.current);
      widget.current = undefined;
    };
  }, [key]);

  const reset = useCallback(() => {
    setToken('');
    tell('reset', widget.current);
  }, []);

  return { required: key !== '', token, boxRef, reset };
}
