import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { faqOperations } from './operations';

@Service()
export class KavApiFaqService extends restClient(faqOperations) {}
