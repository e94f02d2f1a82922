/*
 * Builds the injectable tutorials client from its operations table and reply shapes through
 * restClient.
 */
import { Service } from '@angular/core';
import { tutorialReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { tutorialOperations } from './operations';

@Service()
export class ApiTutorialsService extends restClient(tutorialOperations, tutorialReplies) {}
