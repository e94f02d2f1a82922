/*
 * Builds the injectable client from the tlp operations table and its reply shapes through
 * restClient.
 */
import { Service } from '@angular/core';
import { tlpReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { tlpOperations } from './operations';

@Service()
export class KavApiTlpService extends restClient(tlpOperations, tlpReplies) {}
