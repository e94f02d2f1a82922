/*
 * Gathers what the description of a promotion needs: the promotion itself, whether it is over, the
 * network state, the screen width and the date pattern. Whether it is a combo is decided by its
 * type or its outer type. The switch for allocations is read once, when the component is created,
 * while the combo check and the description follow the input.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Promotion } from '#app/api/marketing/types';
import { FeaturesService } from '#app/core/features/features-service';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { selectOnline } from '#app/core/settings/selectors';
import { Countdown } from '#app/marketing/index';
import { Icon } from '#app/ui/icon/icon';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { SafeStyleUrlPipe } from '#app/ui/pipes/safe-style-url';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { Allocations } from './allocations';
import { isCombo } from './combo';
import { PromotionDescription } from './promotion-description';

/** What an offer says of itself. Without the network that is its name and its last day. */
@Component({
  selector: 'kav-promotion-info',
  imports: [
    Allocations,
    Countdown,
    DateFormatPipe,
    Icon,
    PromotionDescription,
    SafeStyleUrlPipe,
    TranslatePipe,
  ],
  templateUrl: './promotion-info.html',
  styleUrl: './promotion-info.css',
})
export class PromotionInfo {
  readonly promotion = input.required<Promotion>();
  /** It is over: no clock, and the description as it was written. */
  readonly isPast = input(false, { transform: booleanAttribute });

  protected readonly datePattern = countryDatePattern();
  protected readonly isOnline = inject(Store).selectSignal(selectOnline);
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly showsAllocations = inject(FeaturesService).ShowPromotionAllocations;
  /**
   * Inside the function the bare name is the imported check, not this field.
   */
  protected readonly isCombo = computed(() => isCombo(this.promotion()));
  /**
   * Windows and old Mac line ends both become `\n`, so `a\r\nb\rc` turns into three lines. A
   * promotion without a description stays undefined.
   */
  protected readonly description = computed(() =>
    this.promotion().localizedDescription?.replace(/\r\n?/g, '\n'),
  );
}
