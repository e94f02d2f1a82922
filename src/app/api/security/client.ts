/*
 * Builds two injectable clients: one for accounts, passwords and the current user, the other for
 * tokens and signing in by code.
 */
import { Service } from '@angular/core';
import { securityReplies, securityTokensReplies } from '#app/api/first-reply-shapes';
import { restClient } from '#app/api/rest-client';
import { securityOperations, securityTokensOperations } from './operations';

@Service()
export class KavApiSecurityService extends restClient(securityOperations, securityReplies) {}

@Service()
export class KavApiSecurityTokensService extends restClient(
  securityTokensOperations,
  securityTokensReplies,
) {}
