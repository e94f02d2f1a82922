import { Service } from '@angular/core';
import { accountReplies } from '#app/api/first-reply-shapes';
import { restClient } from '#app/api/rest-client';
import { accountOperations } from './operations';

@Service()
export class KavApiAccountService extends restClient(accountOperations, accountReplies) {}
