/*
 * Builds two injectable clients, one for customers who register and one for outlets, each from its
 * own table of operations and its own reply shapes.
 */
import { Service } from '@angular/core';
import { customerRegistrationReplies, outletRegistrationReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { customerRegistrationOperations, outletRegistrationOperations } from './operations';

@Service()
export class KavApiCustomerRegistrationService extends restClient(
  customerRegistrationOperations,
  customerRegistrationReplies,
) {}

@Service()
export class KavApiOutletRegistrationService extends restClient(
  outletRegistrationOperations,
  outletRegistrationReplies,
) {}
