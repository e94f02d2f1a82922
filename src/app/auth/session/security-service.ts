import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import { distributorOperations } from '#app/api/distributor/operations';
import { BaseService } from '#app/api/rest-client';

/** Tells the server in which role a sub-distributor works. */
@Service()
export class SecurityService extends BaseService {
  setSubDistrType(userType: string): Observable<unknown> {
    const { path } = distributorOperations.changeSubDistributorUserType;
    return this.http.post(this.rootUrl + path.replace('{userType}', encodeURIComponent(userType)), {});
  }
}
