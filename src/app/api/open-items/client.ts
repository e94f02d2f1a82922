import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { openItemOperations } from './operations';

@Service()
export class ApiOpenItemService extends restClient(openItemOperations) {}
