import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { cartOperations, cartV2Operations } from './operations';

@Service()
export class KavApiCartsService extends restClient(cartOperations) {}

@Service()
export class KavApiCartsServiceV2 extends restClient(cartV2Operations) {}
