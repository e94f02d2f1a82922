import { inject, Service } from '@angular/core';
import { catchError, EMPTY, filter, Observable, switchMap, withLatestFrom } from 'rxjs';
import { ApiOpenItemService } from '#app/api/open-items/client';
import { PermissionsService, UserService } from '#app/auth/index';

/** How many invoices wait for the user's payment, for those who may see them. */
@Service()
export class OpenInvoiceCount {
  private readonly apiOpenItemService = inject(ApiOpenItemService);
  private readonly permissionsService = inject(PermissionsService);
  private readonly userService = inject(UserService);

  read(): Observable<number> {
    // What the user may see is judged once the server has answered for him.
    return this.userService.getUser().pipe(
      withLatestFrom(this.permissionsService.canUserAccessOpenItem()),
      filter(([, mayRead]) => mayRead),
      switchMap(() => this.apiOpenItemService.getOpenItemInvoiceCount()),
      catchError(() => EMPTY),
    );
  }
}
