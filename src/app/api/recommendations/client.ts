import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { dynamicAssociationsOperations, productRecommendationOperations } from './operations';

@Service()
export class ApiProductRecommendation extends restClient(productRecommendationOperations) {}

@Service()
export class ApiDynamicAssociationsService extends restClient(dynamicAssociationsOperations) {}
