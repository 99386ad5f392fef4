const ENTITIES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** Every text that people typed passes through here on its way into a report document. */
export const escapeHtml = (value: unknown): string =>
  value == null ? '' : String(value).replace(/[&<>"']/g, (character) => ENTITIES[character]!);
