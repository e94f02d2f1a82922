/*
 * Gives the app an injectable client for payments, with a method for each entry of
 * paymentProviderOperations, whose JSON replies are read against the payment reply shapes.
 */
import { Service } from '@angular/core';
import { paymentProviderReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { paymentProviderOperations } from './operations';

@Service()
export class PopService extends restClient(paymentProviderOperations, paymentProviderReplies) {}
