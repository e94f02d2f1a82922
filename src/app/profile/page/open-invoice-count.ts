import { inject, Service } from '@angular/core';
import { filter, Observable, switchMap } from 'rxjs';
import { ApiOpenItemService } from '#app/api/open-items/client';
import { UserService } from '#app/auth/index';
import { Permissions } from '#app/core/session/permissions';

/** How many invoices wait for the user's payment, for those who may see them. */
@Service()
export class OpenInvoiceCount {
  private readonly apiOpenItemService = inject(ApiOpenItemService);
  private readonly permissions = inject(Permissions);
  private readonly userService = inject(UserService);

  read(): Observable<number> {
    // What the user may see is judged once the server has answered for him.
    return this.userService.getUser().pipe(
      filter(() => this.permissions.maySeeOpenInvoices()),
      switchMap(() => this.apiOpenItemService.getOpenItemInvoiceCount()),
    );
  }
}
