/*
 * Turns the declared open-item operations, paired with their reply shapes, into one injectable
 * service.
 */
import { Service } from '@angular/core';
import { openItemReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { openItemOperations } from './operations';

@Service()
export class ApiOpenItemService extends restClient(openItemOperations, openItemReplies) {}
