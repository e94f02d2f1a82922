/*
 * Turns a tier as the server writes it into the text to show: 'GOLD' is looked up as
 * `rewards.tiers.gold`, while an unknown 'DIAMOND' becomes 'Diamond'.
 */
import { inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

const known = ['bronze', 'silver', 'gold', 'platinum'];

/** The server names the tiers in English. */
export function injectTierNames(): (tier: string) => string {
  // Injected here and not in the returned function, which can therefore be called later, outside
  // an injection context.
  const translate = inject(TranslateService);
  const language = inject(Store).selectSignal(selectCurrentLanguageCode);
  return (tier) => {
    const name = tier.toLowerCase();
    return known.includes(name)
      ? (translate.instant(`rewards.tiers.${name}`, {}, language()) as string)
      : tier.charAt(0).toUpperCase() + name.slice(1);
  };
}
