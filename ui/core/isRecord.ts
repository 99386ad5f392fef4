export type JsonRecord = Record<string, unknown>;

/** Whether parsed JSON is an object with fields, not a list. */
export const isRecord = (value: unknown): value is JsonRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
