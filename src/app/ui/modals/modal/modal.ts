import { CdkTrapFocus } from '@angular/cdk/a11y';
import {
  afterEveryRender,
  afterRenderEffect,
  Component,
  computed,
  DOCUMENT,
  effect,
  ElementRef,
  inject,
  input,
  OnDestroy,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { focusIfLost } from '#app/core/navigation/page-heading';
import { AlertMessage, AlertService } from '#app/core/messages/alert-service';
import { AlertComponent } from '#app/ui/alert/alert';
import { Modifiers, withModifiers } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { doubleClick } from '#app/ui/double-click';
import { closeOnRequest } from '#app/ui/float/close-request';
import { TopLayer } from '#app/ui/float/top-layer';
import { Icon } from '#app/ui/icon/icon';
import { followsPress } from '#app/ui/modals/repeated-presses';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { prefersStillness } from '#app/ui/stillness';
import { uniqueId } from '#app/ui/unique-id';

const closingTime = () => (prefersStillness() ? 0 : 300);

const reachable = 'a[href], button, input, select, textarea, [tabindex="0"]';

/** The frames that are open now. The page behind them scrolls again when the last one has closed. */
const openFrames = signal<readonly ModalComponent[]>([]);

/**
 * The frame of every dialog: backdrop, box, closing icon and motion.
 * Bind `showModal` to the dialog's entry (or a flag) and close that in answer to `toggleModal`.
 * Build the content from `modal__head`, `modal__content` and `modal__foot`. A content that is only text needs
 * `tabindex="0"`, so that the keyboard can scroll it. The content lives as long as its frame: put an `@if` around
 * the frame where each opening starts anew.
 */
@Component({
  selector: 'kav-modal',
  imports: [AlertComponent, ButtonComponent, CdkTrapFocus, Icon, TopLayer, TranslatePipe],
  templateUrl: './modal.html',
  host: { '[attr.id]': 'id()', '(focusin)': 'lastUsed = $event.target' },
})
export class ModalComponent implements OnDestroy {
  private readonly body = inject(DOCUMENT).body;
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly screenDimensionService = inject(ScreenDimensionService);
  private readonly trap = viewChild(CdkTrapFocus);
  private closing?: ReturnType<typeof setTimeout>;
  private openedAt = 0;
  private opener: Element | null = null;
  /** It came by itself, maybe just as somebody pressed what lay there. */
  private readonly isUnasked = signal(false);
  /** The control that somebody worked with last. */
  protected lastUsed: EventTarget | null = null;

  readonly showModal = input(false);
  readonly isFullscreen = input(false);
  /** When false, a request to close is only reported; the host decides. */
  readonly closable = input(true);
  readonly showCloseButton = input(true);
  readonly closeIconHidden = input(false);
  readonly whiteCloseButton = input(false);
  /** The dialog closes by a button under its content instead of the icon. */
  readonly isBlobModal = input(false);
  readonly isBottomSheet = input(false);
  readonly modalTransition = input(false);
  readonly noBackgroundClose = input(false);
  /** On phones the first of its answers comes last. */
  readonly isRisky = input(false);
  /** On wide screens of the checkout the delivery calendar stands in the page, not above it. */
  readonly pageName = input<string>();
  readonly hasCalendar = input(false);
  readonly isPopPilotUser = input(false);
  /** "wide" gives lists and details more room, "tall" keeps the foot at that of the window. */
  readonly modifier = input<Modifiers>();
  readonly id = input<string>();
  /** Names the dialog for screen readers where its content has no `modal__title`. */
  readonly title = input<string>();

  readonly onCloseClickEvent = output();
  /** It is to close. "left": the page under it has gone. */
  readonly toggleModal = output<'left' | void>();

  private readonly alerts = toSignal(inject(AlertService).getAll(), { requireSync: true });
  private readonly alertsAtOpening = signal<readonly AlertMessage[]>([]);
  private readonly isOnTop = computed(() => openFrames().at(-1) === this);
  /** The page shows messages as well, but nobody sees them there until the dialog has closed. */
  protected readonly news = computed(() =>
    this.isOnTop() || this.modalClosing()
      ? this.alerts().filter((message) => !this.alertsAtOpening().includes(message))
      : [],
  );

  protected readonly modalClosing = signal(false);
  /** While a closed dialog fades, only the eye still has it. */
  private readonly isOpen = computed(() => this.showModal() && !this.modalClosing());
  protected readonly hasCloseIcon = computed(() => this.closable() || this.showCloseButton());
  protected readonly titleId = signal<string | null>(null);
  protected readonly isInPage = computed(
    () =>
      this.pageName() === 'checkout' &&
      this.hasCalendar() &&
      this.isPopPilotUser() &&
      this.screenDimensionService.upLg(),
  );
  protected readonly classes = computed(() =>
    withModifiers('modal', this.modifier(), {
      opening: true,
      closing: this.modalClosing(),
      fullscreen: this.isFullscreen(),
      transition: this.modalTransition(),
      risky: this.isRisky(),
      unasked: this.isUnasked(),
      animated: this.modalClosing() && this.modalTransition(),
      calendar: this.isInPage(),
    }),
  );

  constructor() {
    effect(() => this.register(this.isOpen()));
    closeOnRequest(
      () => this.isOpen() && !this.isInPage(),
      () => this.closeModal(),
      () => this.toggleModal.emit('left'),
    );
    // Some contents exchange their heading.
    afterEveryRender(() => {
      const heading = this.showModal() && !this.title() && this.element.querySelector('.modal__title');
      if (heading) heading.id ||= uniqueId('modal-title');
      this.titleId.set(heading ? heading.id : null);
    });
    // A dialog that closes gives the focus back to where it was, which may be behind this one.
    afterRenderEffect(() => {
      if (this.isOnTop() && !this.element.contains(this.body.ownerDocument.activeElement)) this.takeFocus();
    });
    // The focus falls behind the dialog when its control goes, or is barred until the server answers.
    let wasBarred = false;
    afterEveryRender(() => {
      const control = this.lastUsed;
      if (!(control instanceof HTMLElement)) return;
      const isBarred = control.matches(':disabled');
      const isFreed = wasBarred && !isBarred;
      wasBarred = isBarred;
      if (!this.isOnTop() || this.body.ownerDocument.activeElement !== this.body) return;
      if (!control.isConnected) this.takeFocus();
      else if (isFreed) control.focus({ preventScroll: true });
    });
  }

  ngOnDestroy(): void {
    clearTimeout(this.closing);
    this.register(false);
  }

  closeModal(): void {
    if (this.modalClosing()) return;
    this.onCloseClickEvent.emit();
    if (!this.closable()) return;
    this.modalClosing.set(true);
    this.closing = setTimeout(() => {
      this.toggleModal.emit();
      this.modalClosing.set(false);
    }, closingTime());
  }

  /** The wrapper around the box counts as backdrop, the box and its content do not. */
  protected onOverlayClicked(event: Event): void {
    const classes = (event.target as Element).classList;
    const isBackdrop = classes.contains('modal__dialog') || classes.contains('modal--opening');
    // The second click of the one that opened it.
    const isTooSoon = performance.now() - this.openedAt < doubleClick;
    if (isBackdrop && !isTooSoon && !this.noBackgroundClose()) this.closeModal();
  }

  /**
   * The closing button comes first, unless the content names another control. The trap would pass over all buttons on
   * iOS, to the first text field: a quantity empties itself for typing.
   */
  private takeFocus(): void {
    const body = this.element.querySelector('.modal__body');
    // A sheet that slides in is still below the screen, and the browser would scroll there.
    const inPlace = { preventScroll: true };
    if (body?.querySelector('[cdkFocusInitial]')) {
      return void this.trap()?.focusTrap.focusInitialElement(inPlace);
    }
    for (const control of body?.querySelectorAll<HTMLElement>(reachable) ?? []) {
      // What is hidden or barred does not take it.
      control.focus(inPlace);
      if (control === this.body.ownerDocument.activeElement) return;
    }
  }

  private register(isOpen: boolean): void {
    const wasOpen = untracked(openFrames).includes(this);
    const others = untracked(openFrames).filter((frame) => frame !== this);
    const frames = isOpen ? [...others, this] : others;
    openFrames.set(frames);
    if (isOpen) {
      this.openedAt = performance.now();
      this.isUnasked.set(!followsPress());
      this.opener = this.body.ownerDocument.activeElement;
      this.alertsAtOpening.set(untracked(this.alerts));
    } else if (wasOpen) {
      this.giveFocusBack();
    }
    this.body.classList.toggle('modal-opened', frames.length > 0);
    this.body.classList.toggle(
      'modal-opened--full-screen',
      frames.some((frame) => frame.isFullscreen()),
    );
  }

  /** Whoever has gone on while the dialog closed keeps the focus. */
  private giveFocusBack(): void {
    const document = this.body.ownerDocument;
    const { activeElement } = document;
    if (activeElement instanceof HTMLElement && this.element.contains(activeElement)) activeElement.blur();
    // The page may have moved to where it was left, beneath a dialog that its address had opened.
    if (document.activeElement === this.body && this.opener instanceof HTMLElement) {
      this.opener.focus({ preventScroll: true });
    }
    this.opener = null;
    // The opener may be gone or barred, and a dialog that opened by itself has none.
    setTimeout(() => focusIfLost(document));
  }
}
