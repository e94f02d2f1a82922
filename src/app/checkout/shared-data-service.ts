import { Service } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { DeliveryWeekExchange } from '#app/ui/week-calendar/delivery-week-exchange';

/** Hands small values between screens that don't hold each other. New readers get the last value at once. */
@Service()
export class SharedDataService implements DeliveryWeekExchange {
  private readonly dataDate = new BehaviorSubject<string | null>(null);
  private readonly dataDateUpdate = new BehaviorSubject<boolean | null>(null);

  /** The delivery week that the week pickers propose. */
  readonly dataDate$ = this.dataDate.asObservable();
  readonly dataDateUpdate$ = this.dataDateUpdate.asObservable();

  setDataDate(date: string): void {
    this.dataDate.next(date);
  }

  setDataDateUpdate(isWanted: boolean): void {
    this.dataDateUpdate.next(isWanted);
  }
}
