import { Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** What week pickers share with the lists of mass orders. New readers get the last value at once. */
@Service()
export class DeliveryWeekExchange {
  private readonly date = new BehaviorSubject<string | null>(null);
  private readonly dateUpdate = new BehaviorSubject<boolean | null>(null);

  /** The Monday that the week pickers propose, as "2025-02-10T00:00:00.000Z". */
  readonly dataDate$ = this.date.asObservable();
  readonly setDataDate = (date: string | null): void => this.date.next(date);

  /** True asks every week picker to go back to the week that it proposes. */
  readonly dataDateUpdate$ = this.dateUpdate.asObservable();
  readonly setDataDateUpdate = (isAsked: boolean | null): void => this.dateUpdate.next(isAsked);
}
