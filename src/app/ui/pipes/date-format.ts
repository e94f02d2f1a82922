import { Pipe, PipeTransform } from '@angular/core';
import { DateInput, writeLocal } from '#app/core/dates/date-reading';

/** A date on the user's clock and in the present language: `order.createdDate | dateFormat: 'd MMM yyyy'`. */
@Pipe({ name: 'dateFormat', pure: false })
export class DateFormatPipe implements PipeTransform {
  transform(date: DateInput, pattern: string): string {
    return writeLocal(date, pattern);
  }
}
