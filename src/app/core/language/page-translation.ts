/**
 * Browsers that translate the page put their own words in the place of its texts. What changes in such a text later
 * would be seen nowhere, and what goes would leave its translation behind: "Work out taxes" stayed on the button that
 * places the order. So each of them gets its place back, and the browser translates it anew.
 */
export function followPageTranslation(): void {
  /** By the element that holds the replaced text meanwhile, since nothing tells of a text that is nowhere. */
  const translations = new WeakMap<Node, Element>();
  const known = new WeakSet<Node>();

  const observer = new MutationObserver((changes) => {
    for (const change of changes) {
      const holder = change.type === 'characterData' ? change.target.parentNode : change.target;
      const translation = holder && translations.get(holder);
      if (!translation) keepReplaced(change);
      else {
        translations.delete(holder);
        if (holder.firstChild) translation.replaceWith(holder.firstChild);
        else translation.remove();
      }
    }
  });

  function keepReplaced({ addedNodes, nextSibling, previousSibling, removedNodes }: MutationRecord): void {
    const [text] = removedNodes;
    if (!(text instanceof Text) || text.parentNode) return;
    // Some translators insert their words first.
    const translation = [...addedNodes, previousSibling, nextSibling].find(
      (node): node is Element => node?.nodeName === 'FONT' && !known.has(node),
    );
    if (!translation) return;
    known.add(translation);
    const holder = document.createElement('span');
    holder.append(text);
    translations.set(holder, translation);
    observer.observe(holder, { characterData: true, childList: true, subtree: true });
  }

  observer.observe(document.body, { childList: true, subtree: true });
}
