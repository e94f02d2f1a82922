import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { orderSuggestionOperations, orderTemplateOperations } from './operations';

@Service()
export class KavApiOrderTemplatesService extends restClient(orderTemplateOperations) {}

@Service()
export class KavApiOrderSuggestionsService extends restClient(orderSuggestionOperations) {}
