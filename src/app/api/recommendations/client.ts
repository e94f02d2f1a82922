/*
 * Builds two separate injectable clients for recommended products. Both have a method
 * getRecomendedProductsByIds, with different arguments and replies, so the injected class decides
 * which request is sent.
 */
import { Service } from '@angular/core';
import { dynamicAssociationsReplies, productRecommendationReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { dynamicAssociationsOperations, productRecommendationOperations } from './operations';

@Service()
export class ApiProductRecommendation extends restClient(
  productRecommendationOperations,
  productRecommendationReplies,
) {}

@Service()
export class ApiDynamicAssociationsService extends restClient(
  dynamicAssociationsOperations,
  dynamicAssociationsReplies,
) {}
