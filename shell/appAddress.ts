/** Whether an address belongs to the application, whose pages alone may use the bridge. */
export const isAppUrl = (target: string, appOrigin: string): boolean =>
  originOf(target) === originOf(appOrigin);

/** What may be handed to the system's own browser or mail program. */
export const isSafeExternalUrl = (target: string): boolean =>
  URL.canParse(target) && ['https:', 'mailto:'].includes(new URL(target).protocol);

/** "null" is the origin of every page without an address of its own, so it equals nothing. */
function originOf(address: string): string | symbol {
  const origin = URL.canParse(address) ? new URL(address).origin : 'null';
  return origin === 'null' ? Symbol() : origin;
}
