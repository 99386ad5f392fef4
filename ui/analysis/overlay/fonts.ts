/** What texts on the picture can be written in. */
export const DRAWING_FONTS: readonly { id: string; label: string; value: string }[] = [
  { id: 'inter', label: 'Inter', value: 'Inter, system-ui, sans-serif' },
  { id: 'arial', label: 'Arial', value: 'Arial, Helvetica, sans-serif' },
  { id: 'impact', label: 'Impact', value: 'Impact, Haettenschweiler, sans-serif' },
  { id: 'roboto', label: 'Roboto', value: 'Roboto, system-ui, sans-serif' },
  { id: 'mono', label: 'Mono', value: 'ui-monospace, Consolas, monospace' },
];
