/*
 * Offers the feedback calls as an injectable service, built by restClient from operations and
 * reply shapes.
 */
import { Service } from '@angular/core';
import { feedbackReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { feedbackOperations } from './operations';

@Service()
export class KavApiFeedbackService extends restClient(feedbackOperations, feedbackReplies) {}
