/*
 * Renders the tiles of a widget as a list of values, without those that the rules of the country
 * leave out. The rules name values by their English titles, so each tile is checked through its
 * counterpart in the English widget set from the store. Texts come from the translations or from
 * the widget itself, as the country has it. The list follows the widget and the store, while rules
 * and links are read once, at creation.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type HomePageTile, type HomePageWidget, HomePageWidgetType } from '#app/api/cms/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectEnglishWidgetSet } from '#app/marketing/index';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { TargetLink } from '../../target-link';

/** What the brewer stands for, each with the page that proves it. */
@Component({
  selector: 'kav-theme-nx-brevanto-values',
  imports: [Icon, TargetLink, TranslatePipe],
  template: `
    <h2>{{ isTranslated ? ('main.main-page.brevanto-values.title' | translate) : widgetData().title }}</h2>
    <ul class="values">
      @for (value of values(); track value.title) {
        <li>
          <kav-icon modifier="icon--l" [name]="'Brevanto-value-' + $index" />
          @if (isTranslated) {
            <b>{{ textKey($index, 'title') | translate }}</b>
          } @else {
            <b>{{ value.title }}</b>
          }
          @if (links[$index]; as link) {
            <a class="reach" [attr.data-tracking]="value.tracking" [kavTarget]="link">{{
              isTranslated ? (textKey($index, 'desc') | translate) : value.linkText
            }}</a>
          }
        </li>
      }
    </ul>
  `,
  styles: `
    .values {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(14rem, 100%), 1fr));
      gap: var(--space-4);
      margin-block-start: var(--space-3);
      padding-block-start: var(--space-4);
      border-block-start: 1px solid var(--color-line);
    }
    li {
      display: grid;
      justify-items: start;
      gap: var(--space-1);
    }
  `,
})
export class BrandValues {
  private readonly rules = injectCountryRules();
  /**
   * Entries have to be upper-case and without white space, since `isPromised` brings titles into
   * that form before it compares them.
   */
  private readonly leftOut: readonly string[] = this.rules.valuesLeftOut ?? [];

  readonly widgetData = input.required<HomePageWidget>();

  protected readonly isTranslated = this.rules.translatesBrandValues;
  /**
   * Looked up by the index in the rendered list; a value without an entry there gets no link.
   */
  protected readonly links = inject(ConfigurationService).getBrevantoValueRedirectionLink();
  private readonly englishSet = inject(Store).selectSignal(selectEnglishWidgetSet);
  protected readonly values = computed(() => {
    // Tiles are paired by place, so an English widget with another number of tiles is not used.
    // Each title then stands for itself.
    const { tiles = [] } = this.widgetData();
    // They stand at the same places in each language.
    const english = this.englishSet()?.widgets.find(
      (widget) => widget.type === HomePageWidgetType.BrandValues && widget.tiles?.length === tiles.length,
    );
    // `place` is the index before anything is removed, which keeps the pairs right. With the third
    // English title left out, the French tile at place 2 is tested as `Safe online payment` and
    // goes, whatever its own title is.
    return tiles
      .filter((tile, place) => this.isPromised(english?.tiles?.[place] ?? tile))
      .map((tile) => ({ ...tile, tracking: trackingData('link_click', tile.linkText, 'Home') }));
  });

  /**
   * `textKey(0, 'title')` gives `main.main-page.brevanto-values.tile-0.title`.
   */
  protected textKey(place: number, part: 'desc' | 'title'): string {
    return `main.main-page.brevanto-values.${['tile-' + place, part].join('.')}`;
  }

  private isPromised({ title }: HomePageTile): boolean {
    // `Safe online payment` is looked up as `SAFEONLINEPAYMENT`, so spacing and case in the
    // content do not matter.
    return !this.leftOut.includes(title.replace(/\s/g, '').toUpperCase());
  }
}
