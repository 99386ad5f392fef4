const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[1-8][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

export const newUuid = (): string => crypto.randomUUID();

/** The trimmed value when it is a UUID; texts such as "null" and ids of other forms give null. */
export function asUuidOrNull(value: unknown): string | null {
  const text = String(value ?? '').trim();
  return UUID.test(text) ? text : null;
}

/** Also where the page is not served securely and the platform hides its UUID source. */
export function newLocalId(prefix: string): string {
  if (typeof crypto !== 'undefined' && 'randomUUID' in crypto) return newUuid();
  const random = Array.from({ length: 8 }, () => Math.floor(Math.random() * 36).toString(36)).join('');
  return `${prefix}-${Date.now()}-${random}`;
}
