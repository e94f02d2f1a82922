/*
 * Builds two injectable clients from declared operations and reply shapes: one reads and changes
 * kept templates, the other only reads the server's proposals.
 */
import { Service } from '@angular/core';
import { orderSuggestionReplies, orderTemplateReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { orderSuggestionOperations, orderTemplateOperations } from './operations';

@Service()
export class KavApiOrderTemplatesService extends restClient(orderTemplateOperations, orderTemplateReplies) {}

@Service()
export class KavApiOrderSuggestionsService extends restClient(
  orderSuggestionOperations,
  orderSuggestionReplies,
) {}
