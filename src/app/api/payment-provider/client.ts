import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { paymentProviderOperations } from './operations';

@Service()
export class PopService extends restClient(paymentProviderOperations) {}
