/*
 * Tests the long list with a browser observer that the tests play themselves. The host has 250
 * rows, so 10 parts of 25. A test names the parts near the window, the observer's callback is told
 * about every part, and what is drawn is read from which lists have children.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ListPart, LongList, partsOf } from './long-list';

const numbers = (count: number) => Array.from({ length: count }, (_, place) => place);

@Component({
  imports: [ListPart, LongList],
  template: `
    <div kavLongList>
      @for (part of parts(); track part.start) {
        <ul #near="kavListPart" [kavListPart]="part.rows">
          @for (row of near.drawn(); track row) {
            <li tabindex="0">{{ row }}</li>
          }
        </ul>
      }
    </div>
  `,
})
class Host {
  readonly parts = signal(partsOf(numbers(250)));
}

/** With parts whose rows are 40 pixels high. */
async function start() {
  let tell: (moments: Partial<IntersectionObserverEntry>[]) => void = () => undefined;
  class Observer {
    observe = vi.fn();
    unobserve = vi.fn();
    disconnect = vi.fn();
    constructor(callback: typeof tell) {
      tell = callback;
    }
  }
  // Has to stand before the component is created, since the list builds its observer along with
  // itself.
  vi.stubGlobal('IntersectionObserver', Observer);
  const fixture = TestBed.createComponent(Host);
  // Only an element within the document can take the focus, which one of the tests needs.
  document.body.append(fixture.nativeElement);
  await fixture.whenStable();
  const parts = (): HTMLElement[] => [...fixture.nativeElement.querySelectorAll('ul')];
  const scrollTo = async (...near: number[]) => {
    tell(
      parts().map((target, place) => ({
        target,
        isIntersecting: near.includes(place),
        boundingClientRect: { height: target.children.length * 40 } as DOMRect,
      })),
    );
    await fixture.whenStable();
  };
  const drawn = () => parts().flatMap((part, place) => (part.children.length ? place : []));
  return { fixture, parts, scrollTo, drawn };
}

it('draws what comes near the window, and keeps the room of the rest', async () => {
  const { drawn, parts, scrollTo } = await start();
  // Each part asks whether the list is short right after it has added itself: the first four still
  // find it so, the fifth does not.
  expect(drawn()).toEqual([0, 1, 2, 3]);
  await scrollTo(6, 7);
  expect(drawn()).toEqual([6, 7]);
  // Part 0 was drawn when it went, so its 1000 pixels over 25 rows gave 40 a row, and 25 times 40
  // is the room it leaves.
  expect(parts()[0]?.style.blockSize).toBe('1000px');
  expect(parts()[7]?.style.blockSize).toBe('');
  expect(parts()[7]?.textContent).toContain('175');
});

it('keeps the place of whoever works by keyboard', async () => {
  const { drawn, parts, scrollTo } = await start();
  parts()[1]?.querySelector('li')?.focus();
  await scrollTo(9);
  expect(drawn()).toEqual([1, 9]);
});

it('is printed whole', async () => {
  const { drawn, fixture, scrollTo } = await start();
  await scrollTo(6);
  window.dispatchEvent(new Event('beforeprint'));
  // Nothing is awaited here, because the print event itself must have drawn all 10 parts by its
  // end.
  expect(drawn()).toHaveLength(10);
  window.dispatchEvent(new Event('afterprint'));
  await fixture.whenStable();
  expect(drawn()).toEqual([6]);
});

it('draws a list whole that is short, or has become so', async () => {
  const { drawn, fixture, scrollTo } = await start();
  // 80 rows make four parts, so six take themselves off the list and the rest count as short,
  // though only part 0 is reported near.
  fixture.componentInstance.parts.set(partsOf(numbers(80)));
  await fixture.whenStable();
  await scrollTo(0);
  expect(drawn()).toEqual([0, 1, 2, 3]);
});
