import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  model,
  numberAttribute,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import EmblaCarousel, { type EmblaCarouselType } from 'embla-carousel';
import Autoplay from 'embla-carousel-autoplay';
import { Icon } from '#app/ui/icon/icon';
import { prefersStillness } from '#app/ui/stillness';

/**
 * Slides side by side, for fingers, keys and code: `<kav-carousel label="Offers">` around the slides, which may
 * come and go. `--carousel-slide` says how wide a slide is; without it one slide fills the view.
 */
@Component({
  selector: 'kav-carousel',
  imports: [Icon, TranslatePipe],
  templateUrl: './carousel.html',
  host: { class: 'carousel', role: 'group', '[attr.aria-label]': 'label()' },
})
export class Carousel {
  readonly label = input.required<string>();
  readonly loop = input(false, { transform: booleanAttribute });
  /** Milliseconds that each slide stays; 0 leaves the moving to the user. */
  readonly autoplay = input(0, { transform: numberAttribute });
  readonly hasPoints = input(true, { transform: booleanAttribute });
  readonly hasButtons = input(false, { transform: booleanAttribute });
  /** The place of the slide in view, from 0. With several in view it is that of the first. */
  readonly selected = model(0);
  /** It shows another slide, because of its buttons or moved by hand. */
  readonly moved = output<'arrow' | 'drag'>();

  private readonly view = viewChild.required<ElementRef<HTMLElement>>('view');
  private readonly isStill = prefersStillness();
  private embla?: EmblaCarouselType;
  private way: 'arrow' | 'drag' = 'drag';

  private readonly stops = signal(0);
  protected readonly points = computed(() => Array.from({ length: this.stops() }, (_, index) => index));
  protected readonly canGoBack = signal(false);
  protected readonly canGoOn = signal(false);

  constructor() {
    afterNextRender(() => this.start());
    inject(DestroyRef).onDestroy(() => this.embla?.destroy());
  }

  next(): void {
    this.way = 'arrow';
    this.embla?.scrollNext(this.isStill);
    this.way = 'drag';
  }

  previous(): void {
    this.way = 'arrow';
    this.embla?.scrollPrev(this.isStill);
    this.way = 'drag';
  }

  goTo(index: number): void {
    this.embla?.scrollTo(index, this.isStill);
  }

  private start(): void {
    const view = this.view().nativeElement;
    const embla = EmblaCarousel(
      view,
      {
        align: 'start',
        containScroll: 'trimSnaps',
        direction: getComputedStyle(view).direction === 'rtl' ? 'rtl' : 'ltr',
        loop: this.loop(),
        startIndex: this.selected(),
      },
      this.plugins(),
    );
    this.embla = embla;
    const follow = () => {
      this.stops.set(embla.scrollSnapList().length);
      this.selected.set(embla.selectedScrollSnap());
      this.canGoBack.set(embla.canScrollPrev());
      this.canGoOn.set(embla.canScrollNext());
    };
    embla
      .on('select', follow)
      .on('select', () => this.moved.emit(this.way))
      .on('reInit', follow);
    follow();
  }

  /** Nothing moves by itself while somebody looks closely, or for those who asked their system for stillness. */
  private plugins() {
    if (!this.autoplay() || this.isStill) return [];
    return [
      Autoplay({
        delay: this.autoplay(),
        stopOnFocusIn: true,
        stopOnInteraction: false,
        stopOnMouseEnter: true,
      }),
    ];
  }
}
