import { Observable } from 'rxjs';

/** What week pickers share with the lists of mass orders. The checkout area provides it. */
export abstract class DeliveryWeekExchange {
  /** True asks every week picker to go back to the week that it proposes. */
  abstract readonly dataDateUpdate$: Observable<boolean | null>;

  /** Takes the proposed Monday, as "2025-02-10T00:00:00.000Z". */
  abstract setDataDate(date: string): void;
}
