/*
 * Builds the injectable settings client from the operations table and the reply shapes passed to
 * restClient.
 */
import { Service } from '@angular/core';
import { settingsReplies } from '#app/api/first-reply-shapes';
import { restClient } from '#app/api/rest-client';
import { settingsOperations } from './operations';

@Service()
export class KavApiSettingsService extends restClient(settingsOperations, settingsReplies) {}
