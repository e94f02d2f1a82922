import { Service } from '@angular/core';
import { cartReplies, cartV2Replies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { cartOperations, cartV2Operations } from './operations';

@Service()
export class KavApiCartsService extends restClient(cartOperations, cartReplies) {}

@Service()
export class KavApiCartsServiceV2 extends restClient(cartV2Operations, cartV2Replies) {}
