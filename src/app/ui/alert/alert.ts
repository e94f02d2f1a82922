import { afterRenderEffect, Component, computed, ElementRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AlertMessage, AlertService } from '#app/core/messages/alert-service';
import { Icon } from '#app/ui/icon/icon';
import { MarkedText } from '#app/ui/marked-text/marked-text';

interface AlertLines extends Partial<Omit<AlertMessage, 'type'>> {
  type?: 'success' | 'error' | 'warning' | 'info';
  /** Translation keys, one a line. */
  info?: readonly string[];
  /** Ready texts, one a line. */
  errors?: readonly string[];
}

const icons = { success: 'agree', error: 'error', warning: 'careful', info: 'info' };

/**
 * Says how a whole form or page fares. Without `message` it is the strip that shows what `AlertService` holds without
 * a name: place one above the form. Actions stand between its tags.
 */
@Component({
  selector: 'kav-alert',
  imports: [Icon, MarkedText, RouterLink, TranslatePipe],
  templateUrl: './alert.html',
  host: { '[class.alert-strip]': '!message()' },
})
export class AlertComponent {
  readonly message = input<AlertLines>();
  private readonly current = toSignal(inject(AlertService).getMessage());

  protected readonly shown = computed<AlertLines | null>(() => this.message() ?? this.current() ?? null);
  protected readonly type = computed(() => this.shown()?.type ?? (this.shown()?.info ? 'info' : 'error'));
  protected readonly icon = computed(() => icons[this.type()]);
  protected readonly keys = computed(() => {
    const { info = [], key, text } = this.shown() ?? {};
    return [...info, key ?? text ?? ''].filter(Boolean);
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // On a small screen the button that led to it may be all that is in sight.
    afterRenderEffect(() => {
      if (this.current() && !this.message()) element.scrollIntoView({ block: 'nearest' });
    });
  }
}
