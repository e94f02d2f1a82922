/*
 * Checks `placeBeside` with a fixed view and window size, moving only the anchor and the reading
 * direction.
 */
import { placeBeside } from './placement';

describe('placeBeside', () => {
  const view = { width: 1000, height: 800 };
  const size = { width: 300, height: 200 };

  it.each([
    ['below, in line with the start', 100, 50, false, { left: 100, top: 106, isAbove: false, arrow: 30 }],
    [
      'above where there is no room below',
      100,
      700,
      false,
      { left: 100, top: 484, isAbove: true, arrow: 30 },
    ],
    ['inside the view', 930, 50, false, { left: 684, top: 106, isAbove: false, arrow: 276 }],
    [
      'at the right edge from right to left',
      600,
      50,
      true,
      { left: 360, top: 106, isAbove: false, arrow: 270 },
    ],
  ])('stands %s', (_, left, top, isRightToLeft, placement) => {
    // For the anchor at top 700, below would need 756 + 200 + 16 = 972 of 800, so the window goes
    // to 700 - 16 - 200 = 484.
    expect(placeBeside(new DOMRect(left, top, 60, 40), size, view, isRightToLeft)).toEqual(placement);
  });
});
