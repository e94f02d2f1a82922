/*
 * Gives SmsQuestion a ready answer and records what follows from it. The fake router collects the
 * addresses it is sent to, the fake OfflineOrders the values given to endSms(), and both lists are
 * compared.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { OfflineOrders } from '#app/cart/index';
import { ModalService } from '#app/ui/modals/modal-service';
import { SmsQuestion } from './sms-question';

describe('SmsQuestion', () => {
  // After the name come the current page, the answer, the addresses and the values for endSms(). A
  // null answer must not reach endSms() at all, which differs from passing false.
  it.each<[string, string, { isAgreed: boolean } | null, string[], boolean[]]>([
    ['has sent it leaves the checkout, which is empty', '/checkout', { isAgreed: true }, ['/'], [true]],
    ['has sent it stays on any other page', '/orders', { isAgreed: true }, [], [true]],
    ['has not sent it can order in another way', '/checkout', { isAgreed: false }, [], [false]],
    ['gives no answer is asked again later', '/checkout', null, [], []],
  ])('who %s', async (_, url, answer, ways, ends) => {
    const led: string[] = [];
    const ended: boolean[] = [];
    TestBed.configureTestingModule({
      providers: [
        { provide: ModalService, useValue: { ask: () => Promise.resolve(answer) } },
        { provide: OfflineOrders, useValue: { endSms: (isSent: boolean) => ended.push(isSent) } },
        { provide: Router, useValue: { url, navigateByUrl: (way: string) => led.push(way) } },
      ],
    });
    await TestBed.inject(SmsQuestion).ask();
    expect([led, ended]).toEqual([ways, ends]);
  });
});
