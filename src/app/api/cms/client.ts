import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { cmsOperations } from './operations';

@Service()
export class ApiCmsService extends restClient(cmsOperations) {}
