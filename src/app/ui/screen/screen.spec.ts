/*
 * Checks what both services answer at and around their breakpoints. Each service is taken before
 * the resize, so the answers come through its listener.
 */
import { TestBed } from '@angular/core/testing';
import { ScreenDimensionService } from './screen-dimension-service';
import { WideScreenDimensionService } from './wide-screen-dimension-service';

function resizeTo(width: number): void {
  // The width is set before the event, since the listener reads `innerWidth` as it runs.
  vi.stubGlobal('innerWidth', width);
  window.dispatchEvent(new Event('resize'));
}

afterEach(() => vi.unstubAllGlobals());

// 990 is already 'lg' by `>=`, yet `upLg` asks for more than 990 and turns true at 991.
it.each([
  [576, 'sm', false, false],
  [990, 'lg', false, false],
  [991, 'lg', true, false],
  [1200, 'xl', true, false],
  [1201, 'xl', true, true],
])('at %i px names the width "%s"', (width, name, isWide, isExtraWide) => {
  const screen = TestBed.inject(ScreenDimensionService);
  resizeTo(width);
  expect([screen.breakpoint(), screen.upLg(), screen.upXl()]).toEqual([name, isWide, isExtraWide]);
});

it('counts a breakpoint as reached in the wide screens', () => {
  const screen = TestBed.inject(WideScreenDimensionService);
  resizeTo(1440);
  expect([screen.breakpoint(), screen.upLg(), screen.downLg()]).toEqual(['lg', true, false]);
  resizeTo(1439);
  expect([screen.breakpoint(), screen.upLg(), screen.downLg()]).toEqual(['md', false, true]);
});
