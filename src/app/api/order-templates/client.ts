import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { orderTemplateOperations } from './operations';

@Service()
export class KavApiOrderTemplatesService extends restClient(orderTemplateOperations) {}
