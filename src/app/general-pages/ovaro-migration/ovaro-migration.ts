import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { SisterProductLink } from '#app/core/device/sister-product-link';
import { SisterProductPage } from '#app/core/device/sister-product-page';
import { Session } from '#app/core/session/session';
import { selectSupportPhone } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';

/** The end of the road for users whose account has moved to the sister product; it shows them the way there. */
@Component({
  selector: 'kav-theme-nx-ovaro-migration-error-screen',
  imports: [ButtonComponent, Icon, TranslatePipe],
  templateUrl: './ovaro-migration.html',
  styleUrl: './ovaro-migration.css',
})
export class OvaroMigration {
  protected readonly session = inject(Session);
  protected readonly sisterProductLink = inject(SisterProductLink);
  protected readonly trackingData = trackingData;

  private readonly supportPhone = inject(Store).selectSignal(selectSupportPhone);
  private readonly webLink = toSignal(inject(SisterProductPage).find());

  /** Without a link there is no button: one that opens nothing helps nobody. */
  protected readonly link = computed(() => this.sisterProductLink.get(this.webLink()));

  protected readonly phone = computed(() => this.supportPhone().replaceAll('-', ' '));
}
