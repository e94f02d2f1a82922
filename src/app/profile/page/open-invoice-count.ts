import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { ApiOpenItemService } from '#app/api/open-items/client';

/** How many invoices wait for the user's payment. */
@Service()
export class OpenInvoiceCount {
  private readonly apiOpenItemService = inject(ApiOpenItemService);

  read(): Observable<number> {
    return this.apiOpenItemService.getOpenItemInvoiceCount();
  }
}
