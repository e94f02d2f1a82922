import { A11yModule } from '@angular/cdk/a11y';
import {
  Component,
  computed,
  DOCUMENT,
  effect,
  inject,
  input,
  OnDestroy,
  output,
  signal,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { StoreService } from '#app/core/store/store-service';
import { Icon } from '#app/ui/icon/icon';
import { selectNoModalOpen } from '../store';

const closingTime = 300;

/**
 * The frame of every dialog: backdrop, box, closing icon and motion.
 * Bind `showModal` to the dialog's entry (or a flag) and close that in answer to `toggleModal`.
 * Build the content from `modal__head`, `modal__content` and `modal__foot`.
 */
@Component({
  selector: 'kav-modal',
  imports: [A11yModule, Icon, TranslatePipe],
  templateUrl: './modal.html',
  host: { '[attr.id]': 'id()', '(window:keydown)': 'handleEscKeyDown($event)' },
})
export class ModalComponent implements OnDestroy {
  private readonly body = inject(DOCUMENT).body;
  private readonly storeService = inject(StoreService);

  readonly showModal = input(false);
  readonly isFullscreen = input(false);
  /** When false, a request to close is only reported; the host decides. */
  readonly closable = input(true);
  readonly showCloseButton = input(true);
  readonly closeIconHidden = input(false);
  readonly whiteCloseButton = input(false);
  readonly isBlobModal = input(false);
  readonly isBottomSheet = input(false);
  readonly modalTransition = input(false);
  readonly noBackgroundClose = input(false);
  readonly id = input<string>();
  /** Names the dialog for screen readers. */
  readonly title = input<string>();

  readonly onCloseClickEvent = output();
  readonly toggleModal = output();

  protected readonly modalClosing = signal(false);
  protected readonly hasCloseIcon = computed(() => this.closable() || this.showCloseButton());

  constructor() {
    effect(() => {
      const isOpen = this.showModal();
      this.body.classList.toggle('modal-opened', isOpen);
      this.body.classList.toggle('modal-opened--full-screen', isOpen && this.isFullscreen());
    });
  }

  ngOnDestroy(): void {
    if (this.storeService.getSelector(selectNoModalOpen)) {
      this.body.classList.remove('modal-opened', 'modal-opened--full-screen');
    }
  }

  closeModal(): void {
    this.onCloseClickEvent.emit();
    if (!this.closable()) return;
    this.modalClosing.set(true);
    setTimeout(() => {
      this.toggleModal.emit();
      this.modalClosing.set(false);
    }, closingTime);
  }

  /** The wrapper around the box counts as backdrop, the box and its content do not. */
  protected onOverlayClicked(event: Event): void {
    const classes = (event.target as Element).classList;
    const isBackdrop = classes.contains('modal__dialog') || classes.contains('modal--opening');
    if (isBackdrop && !this.noBackgroundClose()) this.closeModal();
  }

  protected handleEscKeyDown(event: KeyboardEvent): void {
    if (event.key === 'Escape' && this.showModal()) this.closeModal();
  }
}
