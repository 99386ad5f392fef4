import { backendClient } from '../data/backendClient';
import { BUILTIN_DISPOSABLE_DOMAINS } from './disposableDomains';

const LIST_ADDRESS = '/disposable-email-domains.txt';
const LONGEST_WAIT_MS = 2500;

let loaded: ReadonlySet<string> | undefined;
let loading: Promise<ReadonlySet<string>> | undefined;

async function fetchDomains(): Promise<ReadonlySet<string>> {
  const answer = await fetch(LIST_ADDRESS, { cache: 'force-cache' });
  if (!answer.ok) throw new Error(`domain list: ${answer.status}`);
  const lines = (await answer.text()).split(/\r?\n/).map((line) => line.trim().toLowerCase());
  return new Set(lines.filter(Boolean));
}

/** The long list of throw-away domains, fetched once for the life of the page; never fails. */
export function loadDisposableDomains(): Promise<ReadonlySet<string>> {
  loading ??= fetchDomains()
    .catch(() => BUILTIN_DISPOSABLE_DOMAINS)
    .then((domains) => {
      loaded = domains;
      return domains;
    });
  return loading;
}

/** The list when it arrives in time, else nothing. */
function domainsWithin(limitMs: number) {
  let timer: ReturnType<typeof setTimeout>;
  const tooLate = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), limitMs);
  });
  return Promise.race([loadDisposableDomains(), tooLate]).finally(() => clearTimeout(timer));
}

async function backendCallsItDisposable(email: string) {
  try {
    const { data, error } = await backendClient.rpc('email_is_disposable', { p_email: email });
    return !error && Boolean(data);
  } catch {
    return false;
  }
}

/** Whether accounts must not be made with this address. In doubt the address is allowed. */
export async function isDisposableEmail(email: string): Promise<boolean> {
  const address = email.trim().toLowerCase();
  const domain = address.includes('@') ? address.slice(address.lastIndexOf('@') + 1) : '';
  if (!domain || BUILTIN_DISPOSABLE_DOMAINS.has(domain) || loaded?.has(domain)) return true;
  const domains = await domainsWithin(LONGEST_WAIT_MS);
  return domains?.has(domain) || backendCallsItDisposable(email);
}
