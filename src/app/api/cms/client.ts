/*
 * Offers the CMS calls as an injectable service, built by restClient from operations and reply
 * shapes.
 */
import { Service } from '@angular/core';
import { cmsReplies } from '#app/api/first-reply-shapes';
import { restClient } from '#app/api/rest-client';
import { cmsOperations } from './operations';

@Service()
export class ApiCmsService extends restClient(cmsOperations, cmsReplies) {}
