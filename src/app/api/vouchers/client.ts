import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { voucherOperations } from './operations';

@Service()
export class KavApiVouchersService extends restClient(voucherOperations) {}
