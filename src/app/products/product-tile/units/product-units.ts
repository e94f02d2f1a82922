import { inject, Service, untracked } from '@angular/core';
import { Router } from '@angular/router';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import { selectCartId } from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { packagesInLoad } from '#app/core/quantity/units';
import { routerUrlSelector } from '#app/core/router-state/router-state';
import { pathOf } from '#app/core/routing/path-of';
import { ownedSignal } from '#app/core/session/owned';
import { defaultUnit, loadsOf, packageInPlaceOf } from './default-unit';

/** The id of a unit, or its type where loads are ordered: those of a product share its id. */
type UnitKey = string;

interface Shown {
  chosen?: UnitKey;
  /** The user has chosen the unit, which is not only the one that is ordered. */
  isOwnChoice: boolean;
  record: ProductRecord;
}

interface TakenOut {
  unit: UnitKey;
  /** All that the cart held of the product until then, this unit included. */
  held: readonly UnitKey[];
}

/**
 * The unit of measure in which each product shows. Lists map their records with `shown` before they hand them to
 * tiles and quantity inputs: the result names the unit in `unitCurrent`, and stays the same object until the
 * record or the unit changes. Only presses are remembered: what a row shows must not depend on what was drawn before.
 */
@Service()
export class ProductUnits {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly rules = injectCountryRules();
  private readonly features = inject(FeaturesService);
  private readonly router = inject(Router);
  /** By the id of the product or line. */
  private readonly choices = ownedSignal(selectCartId, (): Readonly<Record<string, UnitKey>> => ({}));
  /** By the same id. On the next page a row begins anew. */
  private readonly takenOut = ownedSignal(
    (state) => this.selectCartOnPage(state),
    (): Readonly<Record<string, TakenOut | undefined>> => ({}),
  );
  private readonly known = new WeakMap<ProductRecord, Shown>();

  /** A card offers no other unit, so what was chosen elsewhere does not count there. */
  shown<Shape extends ProductRecord>(record: Shape, isCard = false): Shape {
    const own = isCard ? undefined : this.choices()[record.id];
    const chosen = own ?? this.emptiedUnit(record) ?? this.unitsInCart(record)[0] ?? this.firstLoad(record);
    const isOwnChoice = own !== undefined;
    const known = this.known.get(record);
    if (known && known.chosen === chosen && known.isOwnChoice === isOwnChoice) return known.record as Shape;
    const result = this.withUnit(record, isOwnChoice, chosen);
    // The same unit for another reason is no reason to draw the row anew.
    const shown = known && isSameUnit(known.record.unitCurrent, result.unitCurrent) ? known.record : result;
    this.known.set(record, { chosen, isOwnChoice, record: shown });
    this.known.set(shown, { chosen, isOwnChoice, record: shown });
    return shown as Shape;
  }

  choose(record: ProductRecord, unit: UnitOfMeasure): void {
    this.choices.update((choices) => ({ ...choices, [record.id]: this.keyOf(unit) }));
  }

  /**
   * For a press that takes out the last one, before it is sent: the record still tells what the cart holds. The row stays
   * with this unit, since the next press would take out or order another one otherwise.
   */
  takeOut(record: ProductRecord): void {
    const { id, unitCurrent } = record;
    if (!unitCurrent) return;
    const unit = this.keyOf(unitCurrent);
    // What was chosen stays so anyway, but for a card, which knows nothing of it.
    const isCard = this.known.get(record)?.isOwnChoice === false;
    const isChosen = this.choices()[id] === unit && !isCard;
    const takenOut = isChosen ? undefined : { unit, held: [unit, ...this.unitsInCart(record)] };
    this.takenOut.update((others) => ({ ...others, [id]: takenOut }));
  }

  /** While the next page loads, the store names that already, and the user still presses on this one. */
  private selectCartOnPage(state: object): string | undefined {
    const cartId = selectCartId(state);
    const url = untracked(this.router.currentNavigation) ? this.router.url : routerUrlSelector(state);
    return cartId && `${cartId} ${pathOf(url)}`;
  }

  /** What has come into the cart since then shows in its place. */
  private emptiedUnit(record: ProductRecord): UnitKey | undefined {
    const takenOut = this.takenOut()[record.id];
    const isStill = takenOut && this.unitsInCart(record).every((unit) => takenOut.held.includes(unit));
    return isStill ? takenOut.unit : undefined;
  }

  /** By the record alone, the usual one first. */
  private unitsInCart(record: ProductRecord): UnitKey[] {
    const { id, packageTypeQel, quantity, unitsOfMeasure = [] } = record;
    const held = unitsOfMeasure.filter((unit) => unit.quantity > 0);
    // Kegs have one line for all their loads, which says what it counts unless an earlier order has brought it. A line that
    // was written without the network has the id of its product as well, and knows no other unit.
    if (unitsOfMeasure.every((unit) => unit.id === id)) {
      const isCounted = this.rules.ordersLoads && (quantity > 0 || held.length > 0);
      return isCounted && packageTypeQel ? [packageTypeQel] : [];
    }
    // Each save writes another `packageTypeQel`.
    const usual = defaultUnit({ ...record, packageTypeQel: undefined }, held, this.configuration);
    return (usual ? [usual, ...held] : held).map((unit) => this.keyOf(unit));
  }

  /** The catalogue may begin with the layer, where a product has one. */
  private firstLoad({ packageTypeQel = 'Layer' }: ProductRecord): UnitKey | undefined {
    const beginsHere = this.rules.beginsWithLayer && this.router.url.includes('/brands/all');
    return beginsHere ? packageTypeQel : undefined;
  }

  private keyOf({ id, packageType = '' }: UnitOfMeasure): UnitKey {
    return this.rules.ordersLoads ? packageType : id;
  }

  private withUnit(record: ProductRecord, isOwnChoice: boolean, chosen?: UnitKey): ProductRecord {
    const unitsOfMeasure = record.unitsOfMeasure ?? this.loadsOf(record);
    if (!unitsOfMeasure) return record;
    const choice = unitsOfMeasure.find((unit) => this.keyOf(unit) === chosen);
    const present = record.unitCurrent && this.keyOf(record.unitCurrent);
    const held = unitsOfMeasure.find((unit) => this.keyOf(unit) === present);
    const unit =
      choice ?? held ?? record.unitCurrent ?? defaultUnit(record, unitsOfMeasure, this.configuration);
    const single = packageInPlaceOf(unit, record, this.configuration, chosen);
    const inSingles = single && this.withPackage(record, unitsOfMeasure, single);
    // Who has just chosen pallets reads that 60 kegs are 1.5 of them, and may go back to kegs.
    if (inSingles && !(isOwnChoice && choice)) return inSingles;
    const isLoad = unit && packagesInLoad(record, this.configuration, unit) > 1;
    const offered = isLoad && inSingles ? inSingles.unitsOfMeasure : unitsOfMeasure;
    const shown = { ...record, unitsOfMeasure: offered, unitCurrent: unit };
    if (!this.rules.ordersLoads) {
      // The record describes its own package.
      const isOther = choice && choice.id !== (record.unitCurrent?.id ?? record.id);
      return isOther ? { ...shown, ...this.packagingOf(choice, record) } : shown;
    }
    const { packagesPerPallet, stockStatus } = record;
    // A load is made of the packages that the product names.
    const hasPackaging = unit?.packageName && !isLoad;
    return {
      ...shown,
      ...(hasPackaging && { ...this.packagingOf(unit, record), packagesPerPallet, stockStatus }),
      ...(choice && { packageTypeQel: choice.packageType }),
    };
  }

  private withPackage(record: ProductRecord, units: UnitOfMeasure[], single: UnitOfMeasure): ProductRecord {
    const unitCurrent = units.find(({ packageType }) => packageType === single.packageType) ?? single;
    const unitsOfMeasure = units.includes(unitCurrent) ? units : [unitCurrent, ...units];
    return { ...record, unitsOfMeasure, unitCurrent, packageTypeQel: unitCurrent.packageType };
  }

  private loadsOf(record: ProductRecord): UnitOfMeasure[] | undefined {
    // Where pallets are sold under ids of their own, the line of a crate is no way to them.
    const { product } = record;
    const hasOwnUnits = product?.unitsOfMeasure?.some(({ id }) => id !== product.id);
    return this.rules.ordersLoads && !hasOwnUnits ? loadsOf(record, this.configuration) : undefined;
  }

  private packagingOf(unit: UnitOfMeasure, record: ProductRecord): Partial<ProductRecord> {
    const {
      alcoholContent,
      emptiesDeposit,
      excise,
      packageName,
      packagesPerPallet,
      sku,
      unitName,
      unitType,
    } = unit;
    const keepsStock = this.features.ShowStockLevelOnLineItems && !unit.stockStatus;
    return {
      ...{ alcoholContent, emptiesDeposit, excise, packageName, packagesPerPallet, sku, unitName, unitType },
      name: unit.catalogName ?? record.name,
      ...(unit.images?.length && { images: unit.images, imageUrl: undefined }),
      stockStatus: keepsStock ? record.stockStatus : unit.stockStatus,
    };
  }
}

const isSameUnit = (one?: UnitOfMeasure, other?: UnitOfMeasure): boolean =>
  one?.id === other?.id && one?.packageType === other?.packageType;
