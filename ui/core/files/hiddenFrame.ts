/**
 * A frame for a document that the user does not see. No script of the document runs there, which would have the
 * rights of the application; laying out, printing and capturing work from outside.
 */
export function openHiddenFrame(html: string, style: Partial<CSSStyleDeclaration>) {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  frame.setAttribute('aria-hidden', 'true');
  frame.tabIndex = -1;
  Object.assign(frame.style, { position: 'fixed', border: '0', opacity: '0', pointerEvents: 'none' }, style);
  document.body.append(frame);
  const { contentDocument, contentWindow } = frame;
  if (!contentDocument || !contentWindow) {
    frame.remove();
    throw new Error('the frame offers no document');
  }
  contentDocument.open();
  contentDocument.write(html);
  contentDocument.close();
  return { frame, document: contentDocument, window: contentWindow };
}
