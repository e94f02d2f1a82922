/*
 * Offers the FAQ call as an injectable service, built by restClient from operation and reply
 * shape.
 */
import { Service } from '@angular/core';
import { faqReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { faqOperations } from './operations';

@Service()
export class KavApiFaqService extends restClient(faqOperations, faqReplies) {}
