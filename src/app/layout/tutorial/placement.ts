interface Size {
  width: number;
  height: number;
}

export interface Placement {
  top: number;
  left: number;
  /** The window stands over what it explains, and points down. */
  isAbove: boolean;
  /** Where the arrow points, from the window's left edge. */
  arrow: number;
}

const gap = 16;
const margin = 16;
const cornerToArrow = 24;

const between = (least: number, value: number, most: number): number =>
  Math.max(least, Math.min(value, most));

/** Finds room for the window below the explained element, else above it, always inside the view. */
export function placeBeside(anchor: DOMRect, size: Size, view: Size, isRightToLeft: boolean): Placement {
  const below = anchor.bottom + gap;
  const above = anchor.top - gap - size.height;
  const isAbove = below + size.height + margin > view.height && above >= margin;
  const left = between(
    margin,
    isRightToLeft ? anchor.right - size.width : anchor.left,
    view.width - margin - size.width,
  );
  return {
    top: isAbove ? above : Math.min(below, view.height - margin - size.height),
    left,
    isAbove,
    arrow: between(cornerToArrow, anchor.left + anchor.width / 2 - left, size.width - cornerToArrow),
  };
}
