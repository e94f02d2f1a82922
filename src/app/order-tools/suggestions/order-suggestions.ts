/*
 * Reads the suggestions, converts the quantity of each line to the unit that carts use, and finds
 * the suggestion that an address means. The conversion makes new suggestions and lines and leaves
 * those of the answer unchanged.
 */
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { KavApiOrderSuggestionsService } from '#app/api/order-templates/client';
import type { OrderTemplate } from '#app/api/order-templates/types';
import { FeaturesService } from '#app/core/features/features-service';
import { asServerCounts } from '#app/core/quantity/units';
import { OutletChoice } from '#app/core/session/outlet-choice';

/** Reads what the server proposes to order, counted as carts are. */
@Service()
export class OrderSuggestions {
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiOrderSuggestionsService = inject(KavApiOrderSuggestionsService);
  private readonly outletChoice = inject(OutletChoice);

  getSuggestions(): Observable<OrderTemplate[]> {
    // Read once for each call, so all lines of one answer are converted alike.
    const { UsePackagesWithCartsAndOrders: countsPackages } = this.featuresService;
    return this.outletChoice.atOwn(this.kavApiOrderSuggestionsService.getOrderSuggestions()).pipe(
      map((suggestions) =>
        suggestions.map((suggestion) => ({
          ...suggestion,
          items: suggestion.items.map((line) => ({
            ...line,
            quantity: asServerCounts(line.quantity, line.packageSize, countsPackages),
          })),
        })),
      ),
    );
  }
}

/**
 * Joins all runs of digits: "Easter, week 14" gives "14", and a text without digits gives
 * undefined.
 */
const numbersIn = (text: string): string | undefined => text.match(/\d+/g)?.join(' ');

/** The suggestion that an address names: week 1 is not week 11. Without a match it is the first. */
export function findSuggestion(
  suggestions: readonly OrderTemplate[],
  wanted: string | null,
): OrderTemplate | undefined {
  const text = wanted?.toLowerCase() ?? '';
  // Whole numbers are compared first, so "1" does not meet "Week 11". A word such as "easter" can
  // be found by the second search, which ignores case. Only an empty list gives undefined.
  return (
    suggestions.find(({ name }) => text && numbersIn(name) === numbersIn(text)) ??
    suggestions.find(({ name }) => name.toLowerCase().includes(text)) ??
    suggestions[0]
  );
}
