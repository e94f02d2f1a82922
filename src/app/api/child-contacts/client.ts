/*
 * Offers the child contact calls as an injectable service, built by restClient from operations and
 * reply shapes.
 */
import { Service } from '@angular/core';
import { childContactReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { childContactOperations } from './operations';

@Service()
export class ApiContactService extends restClient(childContactOperations, childContactReplies) {}
