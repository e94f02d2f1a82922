import { Service } from '@angular/core';

/** Compares the window's present width with the breakpoints; at a breakpoint itself the answer is still no. */
@Service()
export class ScreenDimensionService {
  get upSm(): boolean {
    return window.innerWidth > 576;
  }
  get upMd(): boolean {
    return window.innerWidth > 768;
  }
  get upLg(): boolean {
    return window.innerWidth > 990;
  }
  get upXl(): boolean {
    return window.innerWidth > 1200;
  }
}
