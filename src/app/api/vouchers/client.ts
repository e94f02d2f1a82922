/*
 * Builds the injectable vouchers client from its operations table and reply shapes through
 * restClient.
 */
import { Service } from '@angular/core';
import { voucherReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { voucherOperations } from './operations';

@Service()
export class KavApiVouchersService extends restClient(voucherOperations, voucherReplies) {}
