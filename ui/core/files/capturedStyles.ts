/**
 * Builds one flat list of CSS property names, put together once when the module loads by spreading
 * short arrays into it. Properties that exist once for each edge come from a pattern, whose star
 * is replaced by top, right, bottom and left in turn: 'border-*-width' gives border-top-width,
 * border-right-width, border-bottom-width and border-left-width. Five such patterns add twenty
 * names. Replacing with a plain string changes the first star only, so a pattern may hold just
 * one. The names are in the hyphenated spelling of CSS, not the camel case of style objects, and a
 * property that is missing here has to be added by hand.
 */
const sides = (pattern: string) =>
  ['top', 'right', 'bottom', 'left'].map((side) => pattern.replace('*', side));

/**
 * The properties that a captured part of the screen can have. All that the browser knows are four times as many, and
 * comparing them takes most of the time of a capture.
 */
export const CAPTURED_STYLES: string[] = [
  // Where things stand.
  ...['display', 'position', 'top', 'right', 'bottom', 'left', 'float', 'clear', 'z-index', 'order'],
  ...['box-sizing', 'width', 'height', 'min-width', 'min-height', 'max-width', 'max-height', 'aspect-ratio'],
  ...[...sides('margin-*'), ...sides('padding-*')],
  ...['overflow-x', 'overflow-y', 'visibility', 'content-visibility', 'vertical-align', 'object-fit'],
  ...['flex-grow', 'flex-shrink', 'flex-basis', 'flex-direction', 'flex-wrap', 'row-gap', 'column-gap'],
  ...['align-content', 'align-items', 'align-self', 'justify-content', 'justify-items', 'justify-self'],
  ...['grid-template-columns', 'grid-template-rows', 'grid-auto-flow', 'grid-auto-columns', 'grid-auto-rows'],
  ...['grid-column-start', 'grid-column-end', 'grid-row-start', 'grid-row-end'],
  ...['column-count', 'column-width', 'column-span', 'break-inside'],
  ...['transform', 'transform-origin', 'translate', 'rotate', 'scale'],
  ...['table-layout', 'border-collapse', 'border-spacing', 'caption-side'],
  // How they look.
  ...['color', 'opacity', 'filter', 'box-shadow', 'clip-path', 'mix-blend-mode'],
  ...['background-color', 'background-image', 'background-position', 'background-size', 'background-repeat'],
  ...['background-clip', '-webkit-text-fill-color'],
  ...[...sides('border-*-width'), ...sides('border-*-style'), ...sides('border-*-color')],
  ...['border-top-left-radius', 'border-top-right-radius'],
  ...['border-bottom-left-radius', 'border-bottom-right-radius'],
  // Letters.
  ...['font-family', 'font-size', 'font-weight', 'font-style', 'font-variant-numeric', 'letter-spacing'],
  ...['line-height', 'direction', 'unicode-bidi', 'text-align', 'text-indent', 'text-transform'],
  ...['text-decoration-line', 'text-decoration-color', 'text-overflow', 'text-shadow', 'text-wrap-mode'],
  ...['text-wrap-style', 'white-space-collapse', 'overflow-wrap', 'word-break', 'list-style-type', 'content'],
  // Drawings.
  ...['fill', 'fill-opacity', 'stroke', 'stroke-opacity', 'stroke-width', 'stroke-dasharray'],
  ...['stroke-linecap', 'stroke-linejoin', 'text-anchor', 'dominant-baseline'],
];
