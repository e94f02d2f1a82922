/*
 * Offers the call for a redirect address with the customer's token as an injectable service, built
 * by restClient.
 */
import { Service } from '@angular/core';
import { customerAccessTokenReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { customerAccessTokenOperations } from './operations';

@Service()
export class KavCustomerAccessTokenService extends restClient(
  customerAccessTokenOperations,
  customerAccessTokenReplies,
) {}
