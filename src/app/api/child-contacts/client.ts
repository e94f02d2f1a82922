import { Service } from '@angular/core';
import { restClient } from '#app/api/rest-client';
import { childContactOperations } from './operations';

@Service()
export class ApiContactService extends restClient(childContactOperations) {}
