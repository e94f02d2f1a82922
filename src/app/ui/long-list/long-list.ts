import { computed, DestroyRef, Directive, ElementRef, inject, input, signal } from '@angular/core';
import { Printing } from './printing';

/** A list with so few parts is drawn whole, so that the browser finds all of it. */
export const wholeParts = 4;
/** A first guess, in pixels. */
const usualRow = 50;

/** Rows that come and go together. */
interface Part<Row> {
  /** The place of the first one in the list. */
  start: number;
  rows: readonly Row[];
}

interface WatchedPart {
  rows: () => readonly unknown[];
  /** The browser calls it each time that the part has come near the window or gone. */
  follow: (moment: IntersectionObserverEntry) => void;
}

/** In a grid, the size is one that fills its lines whatever it has for columns. */
export const partsOf = <Row>(rows: readonly Row[], size = 25): readonly Part<Row>[] =>
  Array.from({ length: Math.ceil(rows.length / size) }, (_, part) => {
    const start = part * size;
    return { start, rows: rows.slice(start, start + size) };
  });

/**
 * A list that may have thousands of rows, of which those are in the page that are near the window. The others leave
 * their room:
 *
 *     <table kavLongList>
 *       @for (part of parts(); track part.start) {
 *         <tbody #near="kavListPart" [kavListPart]="part.rows">
 *           @for (row of near.drawn(); track row.id) { <tr> ... </tr> }
 *         </tbody>
 *       }
 *     </table>
 *
 * The columns of a table need widths of their own, or they would move with the rows. `keepPlace` leads whoever comes
 * back to where he has left the list.
 */
@Directive({ selector: '[kavLongList]' })
export class LongList {
  private readonly parts = new Map<Element, WatchedPart>();
  private readonly observer = new IntersectionObserver(
    (moments) => moments.forEach((moment) => this.parts.get(moment.target)?.follow(moment)),
    { rootMargin: '1000px', scrollMargin: '1000px' },
  );

  readonly rowSize = signal(usualRow);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.observer.disconnect());
  }

  get isShort(): boolean {
    return this.parts.size <= wholeParts;
  }

  add(element: Element, part: WatchedPart): void {
    this.parts.set(element, part);
    this.observer.observe(element);
  }

  remove(element: Element): void {
    this.parts.delete(element);
    this.observer.unobserve(element);
  }

  /** The first row that the window shows, and how far from its top. */
  firstInWindow(): { index: number; top: number } | undefined {
    let start = 0;
    for (const [element, part] of this.parts) {
      const index = [...element.children].findIndex((row) => row.getBoundingClientRect().bottom > 0);
      if (index >= 0) return { index: start + index, top: this.topOf(start + index) ?? 0 };
      start += part.rows().length;
    }
    return undefined;
  }

  /** How far a row stands from the window's top; about, while it is not drawn. */
  topOf(index: number): number | undefined {
    let place = index;
    for (const [element, part] of this.parts) {
      const row = element.children[place];
      if (row) return row.getBoundingClientRect().top;
      const { length } = part.rows();
      if (place < length) return element.getBoundingClientRect().top + place * this.rowSize();
      place -= length;
    }
    return undefined;
  }

  showEnd(): void {
    [...this.parts.keys()].at(-1)?.scrollIntoView({ block: 'end' });
  }
}

/** Takes the rows of one part, and says which of them to draw: all or none. */
@Directive({
  selector: '[kavListPart]',
  exportAs: 'kavListPart',
  host: {
    '[style.block-size.px]': 'isDrawn() ? null : room()',
    // Without a row, a part of a table has no height.
    '[style.display]': "isDrawn() ? null : 'block'",
  },
})
export class ListPart<Row> {
  private readonly list = inject(LongList);

  readonly rows = input.required<readonly Row[]>({ alias: 'kavListPart' });

  private readonly isPrinting = inject(Printing).isRunning;
  private readonly isNear = signal(false);
  protected readonly isDrawn = computed(() => this.isNear() || this.isPrinting());
  private readonly rowSize = signal<number | null>(null);
  protected readonly room = computed(() => this.rows().length * (this.rowSize() ?? this.list.rowSize()));
  readonly drawn = computed(() => (this.isDrawn() ? this.rows() : []));

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    this.list.add(element, this);
    this.isNear.set(this.list.isShort);
    inject(DestroyRef).onDestroy(() => this.list.remove(element));
  }

  follow({ boundingClientRect, isIntersecting, target }: IntersectionObserverEntry): void {
    if (this.isNear() && boundingClientRect.height) {
      this.rowSize.set(boundingClientRect.height / this.rows().length);
      this.list.rowSize.set(boundingClientRect.height / this.rows().length);
    }
    // Whoever works by keyboard keeps his place while he looks elsewhere.
    this.isNear.set(isIntersecting || this.list.isShort || target.contains(document.activeElement));
  }
}
