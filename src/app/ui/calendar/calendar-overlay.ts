import { Directionality } from '@angular/cdk/bidi';
import { ConnectedPosition } from '@angular/cdk/overlay';
import { Platform } from '@angular/cdk/platform';
import {
  booleanAttribute,
  computed,
  Directive,
  effect,
  inject,
  input,
  OnInit,
  output,
  signal,
} from '@angular/core';
import { CalendarFormat } from './calendar-format';
import { CalendarNavigation } from './calendar-navigation';

const centred: ConnectedPosition = {
  originX: 'center',
  originY: 'center',
  overlayX: 'center',
  overlayY: 'center',
};

/** Where a date picker's panel shows, and when. */
@Directive()
export class CalendarOverlay implements OnInit {
  private readonly directionality = inject(Directionality);
  private readonly isAndroid = inject(Platform).ANDROID;
  private readonly format = inject(CalendarFormat);
  private readonly navigation = inject(CalendarNavigation);
  private opener?: HTMLElement;

  readonly inline = input(false, { transform: booleanAttribute });
  /** The panel opens in the middle of the window, over a veil. */
  readonly touchUI = input(false, { transform: booleanAttribute });
  readonly appendTo = input<'body' | Element>();
  /** "left" lets the panel end at the field's right edge, "right" begin at its left one. */
  readonly position = input<'left' | 'right'>();
  readonly pageName = input('');
  readonly isPopPilotUser = input(false, { transform: booleanAttribute });
  readonly onShow = output();
  readonly onClickOutside = output<MouseEvent>();
  readonly hidden = output();

  /** The checkout shows these users the panel alone, in a dialog of its own. */
  readonly isPilot = computed(() => this.isPopPilotUser() && this.pageName() === 'checkout');
  readonly isInPlace = computed(() => this.inline() || this.isPilot());
  private readonly isOpen = signal(false);
  readonly overlayVisible = computed(() => this.isOpen() || this.inline());

  readonly popoverPlace = computed(() => {
    const element = this.appendTo();
    if (element === 'body') return 'global';
    return element ? ({ type: 'parent', element } as const) : 'inline';
  });
  /** The panel stands here instead of at the field. */
  readonly middle = computed(() =>
    this.touchUI() && this.isOpen() ? { x: window.innerWidth / 2, y: window.innerHeight / 2 } : undefined,
  );
  /** Below the field, or above it where there is no room. */
  readonly positions = computed<ConnectedPosition[]>(() => {
    if (this.touchUI()) return [centred];
    const isRightToLeft = this.directionality.valueSignal() === 'rtl';
    const isAtStart = !this.position() || (this.position() === 'left') === isRightToLeft;
    const [edge, otherEdge] = isAtStart ? (['start', 'end'] as const) : (['end', 'start'] as const);
    return [edge, otherEdge].flatMap((x): ConnectedPosition[] => [
      { originX: x, overlayX: x, originY: 'bottom', overlayY: 'top', offsetY: 4 },
      { originX: x, overlayX: x, originY: 'top', overlayY: 'bottom', offsetY: -4 },
    ]);
  });

  constructor() {
    effect((onCleanup) => {
      if (!this.isOpen() || this.isInPlace() || this.touchUI() || this.isAndroid) return;
      const width = window.innerWidth;
      // Phones report a resize also when the browser's own bars come and go.
      const closeWhenTurned = () => window.innerWidth !== width && this.hideOverlay();
      window.addEventListener('resize', closeWhenTurned);
      onCleanup(() => window.removeEventListener('resize', closeWhenTurned));
    });
  }

  ngOnInit(): void {
    if (this.isPilot()) this.showOverlay();
  }

  /** The opener gets the keyboard back when the panel closes. */
  showOverlay(opener?: HTMLElement): void {
    if (this.overlayVisible() || this.format.timeOnly()) return;
    this.opener = opener;
    this.navigation.open();
    this.isOpen.set(true);
    this.onShow.emit();
  }

  hideOverlay(): void {
    if (!this.isOpen()) return;
    const hadFocus = document.activeElement?.closest('.nx-calendar__container');
    // The dialog around a panel that stands alone closes in its place, and may open again.
    this.isOpen.set(this.isPilot());
    this.navigation.close();
    if (hadFocus) this.opener?.focus({ preventScroll: true });
    this.hidden.emit();
  }

  closeFromOutside(event: MouseEvent): void {
    this.hideOverlay();
    this.onClickOutside.emit(event);
  }

  /** The dialog around the picker stays open. */
  closeByKey(event: Event): void {
    if (this.isInPlace()) return;
    event.stopPropagation();
    this.hideOverlay();
  }
}
