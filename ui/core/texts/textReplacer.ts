/** Attributes whose texts the user sees or hears. */
const ATTRIBUTES = ['placeholder', 'title', 'aria-label'];

const LEFT_ALONE = '[data-no-text-replace]';
const NOT_A_TEXT =
  'script, style, textarea, input, code, pre, [contenteditable]:not([contenteditable="false"])';

let rules = new Map<string, string>();

/**
 * Of two rules for one text the later one wins. A rewritten text goes through the rules again, so a rule that
 * would lead back to its own start is left out: the page would change for ever.
 */
export function buildReplaceMap(list: readonly { from: string; to: string }[]) {
  const map = new Map<string, string>();
  for (const [from, to] of new Map(list.map((rule) => [rule.from, rule.to]))) {
    let end: string | undefined = to.trim();
    while (end !== undefined && end !== from) end = map.get(end)?.trim();
    if (end !== from) map.set(from, to);
  }
  return map;
}

function replaceText(item: Text) {
  const text = item.data.trim();
  const replacement = text === '' ? undefined : rules.get(text);
  if (replacement === undefined) return;
  if (item.parentElement?.closest(`${NOT_A_TEXT}, ${LEFT_ALONE}`)) return;
  const start = item.data.indexOf(text);
  item.data = item.data.slice(0, start) + replacement + item.data.slice(start + text.length);
}

function replaceAttributes(element: Element) {
  for (const name of ATTRIBUTES) {
    const replacement = rules.get(element.getAttribute(name)?.trim() ?? '');
    if (replacement !== undefined && !element.closest(LEFT_ALONE)) element.setAttribute(name, replacement);
  }
}

function replaceIn(part: Node) {
  if (part instanceof Text) replaceText(part);
  if (!(part instanceof Element) || part.closest(LEFT_ALONE)) return;
  replaceAttributes(part);
  const walker = document.createTreeWalker(part, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const node = walker.currentNode;
    if (node instanceof Text) replaceText(node);
    else replaceAttributes(node as Element);
  }
}

export function setReplaceRules(list: readonly { from: string; to: string }[]) {
  rules = buildReplaceMap(list);
  if (rules.size > 0 && typeof document !== 'undefined' && document.body) replaceIn(document.body);
}

function followChanges(changes: MutationRecord[]) {
  if (rules.size === 0) return;
  for (const { type, target, addedNodes } of changes) {
    if (type === 'characterData') replaceText(target as Text);
    else if (type === 'attributes') replaceAttributes(target as Element);
    else for (const node of addedNodes) replaceIn(node);
  }
}

let started = false;

/** Applies the administrators' replace rules to whatever is drawn, until the page closes. */
export function startUiTextReplacer() {
  if (started || !document.body || typeof MutationObserver === 'undefined') return;
  started = true;
  new MutationObserver(followChanges).observe(document.body, {
    subtree: true,
    childList: true,
    characterData: true,
    attributes: true,
    attributeFilter: ATTRIBUTES,
  });
  if (rules.size > 0) replaceIn(document.body);
}
