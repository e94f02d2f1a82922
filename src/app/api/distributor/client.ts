/*
 * Offers the distributor's calls as an injectable service, built by restClient from operations and
 * reply shapes.
 */
import { Service } from '@angular/core';
import { distributorReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { distributorOperations } from './operations';

@Service()
export class KavApiDistributorsService extends restClient(distributorOperations, distributorReplies) {}
