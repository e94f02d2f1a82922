/*
 * Runs the real carousel inside a small host whose signals are bound to its inputs. Layout, media
 * query and observer are replaced before each test, because the simulated browser cannot supply
 * what the carousel needs. Results are read mostly from the host's `selected`, which is bound both
 * ways and so shows that the carousel reports its moves.
 */
import { Component, signal, viewChild } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Carousel } from './carousel';

@Component({
  imports: [Carousel],
  template: `
    <kav-carousel hasButtons label="Pictures" [autoplay]="autoplay()" [loop]="loop()" [(selected)]="selected">
      <p>One</p>
      <p>Two</p>
      <p>Three</p>
    </kav-carousel>
  `,
})
class Host {
  readonly autoplay = signal(0);
  readonly loop = signal(false);
  readonly selected = signal(0);
  readonly carousel = viewChild.required(Carousel);
}

describe('Carousel', () => {
  let prefersStillness: boolean;
  beforeEach(() => {
    prefersStillness = true;
    // The variable is read when matchMedia is called, so a test may still change it before
    // start().
    vi.stubGlobal('matchMedia', () => ({
      matches: prefersStillness,
      addEventListener: () => undefined,
      removeEventListener: () => undefined,
    }));
    vi.stubGlobal(
      'IntersectionObserver',
      class {
        observe = () => undefined;
        disconnect = () => undefined;
      },
    );
    // The simulated browser lays nothing out: three slides of 100 px, side by side in a view of that width.
    vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(100);
    // The paragraphs are the slides: the third has place 2 and so begins at 200 px. Everything
    // else begins at 0.
    vi.spyOn(HTMLElement.prototype, 'offsetLeft', 'get').mockImplementation(function (this: HTMLElement) {
      const place = [...(this.parentElement?.children ?? [])].indexOf(this);
      return this.localName === 'p' ? place * 100 : 0;
    });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  // The change comes before the first rendering, since the carousel reads loop, autoplay and the
  // first slide only once, when it starts. That start sets signals of its own, and the second wait
  // lets them reach the page.
  async function start(change?: (host: Host) => void): Promise<ComponentFixture<Host>> {
    const fixture = TestBed.createComponent(Host);
    change?.(fixture.componentInstance);
    await fixture.whenStable();
    await fixture.whenStable();
    return fixture;
  }
  const buttons = ({ nativeElement }: ComponentFixture<Host>): HTMLButtonElement[] => [
    ...nativeElement.querySelectorAll('button'),
  ];

  it('goes where its points, its buttons and its host say, and tells the host', async () => {
    const fixture = await start();
    const { componentInstance: host } = fixture;
    const [back, on, ...points] = buttons(fixture);
    expect([points.length, back?.disabled]).toEqual([3, true]);
    points[2]?.click();
    await fixture.whenStable();
    expect([
      host.selected(),
      points[2]?.ariaCurrent ?? points[2]?.getAttribute('aria-current'),
      on?.disabled,
    ]).toEqual([2, 'true', true]);
    // From slide 2 back to 1, with no wait: the selection is updated during the click.
    back?.click();
    expect(host.selected()).toBe(1);
    host.carousel().goTo(0);
    expect(host.selected()).toBe(0);
  });

  it('begins again after the last slide when it loops', async () => {
    const fixture = await start((host) => {
      host.loop.set(true);
      host.selected.set(2);
    });
    fixture.componentInstance.carousel().next();
    expect(fixture.componentInstance.selected()).toBe(0);
  });

  it.each([
    [false, 1],
    [true, 0],
  ])('with reduced motion %s, the slide after a while is %d', async (isReduced, slide) => {
    prefersStillness = isReduced;
    // The clock must be replaced before the carousel starts, or autoplay would set its timer on
    // the real one.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const fixture = await start((host) => host.autoplay.set(1000));
    // 1500 ms hold one delay of 1000 ms but not two, so the carousel moves once at most.
    vi.advanceTimersByTime(1500);
    expect(fixture.componentInstance.selected()).toBe(slide);
  });
});
