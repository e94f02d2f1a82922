import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { loyaltyOperations } from './operations';

@Service()
export class ApiLoyaltyService extends restClient(loyaltyOperations) {}
