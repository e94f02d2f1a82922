export interface FloatPlace {
  /** Where it stands as long as there is room for it. */
  side: 'above' | 'below';
  align: 'start' | 'center' | 'end';
}

/** Pixels to the anchor and to the edge of the window. */
const gap = 4;

/**
 * Lays a list or a text with the attribute `popover` over everything else, so that no dialog or table cuts it
 * off. It follows its anchor until the returned function is called.
 */
export function floatAt(anchor: HTMLElement, popup: HTMLElement, place: FloatPlace): () => void {
  // Browsers without popovers leave it where the stylesheet puts it.
  if (!('togglePopover' in popup)) return () => undefined;
  popup.togglePopover(true);
  const follow = () => placeAt(anchor.getBoundingClientRect(), popup, place);
  follow();
  window.addEventListener('scroll', follow, { capture: true, passive: true });
  window.addEventListener('resize', follow);
  return () => {
    window.removeEventListener('scroll', follow, { capture: true });
    window.removeEventListener('resize', follow);
  };
}

function placeAt(anchor: DOMRect, popup: HTMLElement, { side, align }: FloatPlace): void {
  const { clientWidth, clientHeight } = document.documentElement;
  const room = { above: anchor.top - 2 * gap, below: clientHeight - anchor.bottom - 2 * gap };
  popup.style.setProperty('--anchor-width', `${anchor.width}px`);
  popup.style.setProperty('--room', `${Math.max(room.above, room.below)}px`);
  const { offsetWidth, offsetHeight } = popup;
  const roomier = room.above > room.below ? 'above' : 'below';
  const isAbove = (offsetHeight <= room[side] ? side : roomier) === 'above';
  popup.style.top = `${isAbove ? anchor.top - gap - offsetHeight : anchor.bottom + gap}px`;

  const isRightToLeft = getComputedStyle(popup).direction === 'rtl';
  const share = { start: isRightToLeft ? 1 : 0, center: 0.5, end: isRightToLeft ? 0 : 1 }[align];
  const left = anchor.left + share * (anchor.width - offsetWidth);
  popup.style.left = `${Math.max(gap, Math.min(left, clientWidth - offsetWidth - gap))}px`;
}
