/*
 * Runs SavedCards against a faked HTTP backend and the browser's real storage keys, to show which
 * card is current and which token would be charged. Each test loads the cards for an outlet and
 * then answers the requests in the order in which the service sends them. Storage is filled
 * beforehand as an earlier visit would have left it, so tests that need a new customer clear it
 * first.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { SavedCard } from '#app/api/payment-provider/types';
import type { Outlet } from '#app/api/security/types';
import { startStore } from '../../../testing/store-test-bed';
import { keptCardToken } from './card-keys';
import { SavedCards } from './saved-cards';

const pop = '/storefrontapi/kav/pop';
const visa: SavedCard = { id: 'tok_1', is_default: true, card: { id: 'card_1', scheme: 'Visa' } };
const amex: SavedCard = { id: 'tok_3', is_default: false, card: { id: 'card_3', scheme: 'Amex' } };
/**
 * Without an id the outlet has no customer at the provider yet, and load() has to create one.
 */
const outlet = (popCustomerId?: string) => ({ id: 'out-1', popCustomerId }) as Outlet;

describe('SavedCards', () => {
  let http: HttpTestingController;
  let cards: SavedCards;
  // expectOne also checks the customer in the address, and fails when there is no such request or
  // more than one.
  const answerTokens = (customerId: string, ...tokens: SavedCard[]) =>
    http
      .expectOne(`${pop}/get-customer-tokens?customerId=${customerId}`)
      .flush({ count: tokens.length, tokens });

  beforeEach(() => {
    ({ http } = startStore());
    cards = TestBed.inject(SavedCards);
    // The customer's id is kept as JSON, hence the inner quotes. The card ids below are plain
    // text.
    localStorage.setItem('pop-customer-id', '"cust_1"');
    localStorage.setItem('card-token', 'card_3');
    localStorage.setItem('default-token-id', 'tok_3');
    localStorage.setItem('last_used_payment_method', '{"code":"Zar.Card"}');
  });

  it('charges the card that the customer chose the last time', () => {
    cards.load(outlet('cust_1')).subscribe();
    answerTokens('cust_1', visa, amex);
    // The stored tok_3 goes before the provider's default, which is tok_1.
    expect(cards.current()).toEqual(amex);
    expect(cards.keepCurrent()).toBe(true);
    expect(keptCardToken()).toBe('tok_3');
  });

  it('charges the card on the screen, whatever another tab has chosen since', () => {
    cards.load(outlet('cust_1')).subscribe();
    answerTokens('cust_1', visa, amex);
    localStorage.setItem('card-token', 'card_1');
    localStorage.setItem('default-token-id', 'tok_1');
    // The other tab has put tok_1 into the shared storage. keepCurrent() writes the card of this
    // tab back, so tok_3 is charged again.
    expect(cards.keepCurrent()).toBe(true);
    expect(keptCardToken()).toBe('tok_3');
  });

  it('neither shows nor charges the card of the customer before', () => {
    cards.load(outlet('cust_2')).subscribe();
    // Checked before the tokens are answered: the card and payment method of cust_1 have to go as
    // soon as the load begins, not when the new list arrives.
    expect({ ...localStorage }).toEqual({ 'pop-customer-id': '"cust_2"' });
    answerTokens('cust_2');
    expect(cards.current()).toBeNull();
    expect(cards.keepCurrent()).toBe(false);
  });

  it('shows a card that was entered for this order only, and stays with a new customer', async () => {
    localStorage.clear();
    cards.load(outlet()).subscribe();
    http.expectOne(`${pop}/create-pop-customer`).flush({ success: true, popCustomerId: 'cust_9' });
    // The request for the tokens follows the creation of the customer only after a while, and
    // expectOne throws until it is there. waitFor tries again.
    await vi.waitFor(() => answerTokens('cust_9'));
    localStorage.setItem('card-token', 'card_2');
    localStorage.setItem('card_select', 'true');

    // The outlet still has no id, yet the next request is for cust_9, so the customer created
    // before is used again and not created twice.
    cards.load(outlet()).subscribe();
    answerTokens('cust_9', visa);
    // card_2 is not among the saved cards, so it is looked up on its own.
    http.expectOne(`${pop}/getcard?cardId=card_2`).flush({ card: { id: 'card_2' } });
    expect(cards.current()?.card.id).toBe('card_2');
    expect(cards.hasNewCard()).toBe(true);
    // The mark of a newly entered card is used up by the load that shows it.
    expect(localStorage.getItem('card_select')).toBeNull();
  });

  it('forgets a deleted card, so that the next order is not charged to it', () => {
    cards.load(outlet('cust_1')).subscribe();
    answerTokens('cust_1', visa, amex);
    cards.remove(amex).subscribe();
    http.expectOne(`${pop}/customers/cust_1/tokens/tok_3`).flush({ success: true });
    // The list is fetched again after the deletion, and the current card then comes from what is
    // left.
    answerTokens('cust_1', visa);
    expect(cards.current()).toEqual(visa);
    // Visa is only shown so far. Nothing is kept for charging until keepCurrent() is called.
    expect(keptCardToken()).toBeNull();
  });

  it('lets the customer pay otherwise when the provider does not answer', () => {
    const done = vi.fn();
    cards.load(outlet('cust_1')).subscribe(done);
    http.expectOne(`${pop}/get-customer-tokens?customerId=cust_1`).error(new ProgressEvent('offline'));
    // The stored card is still looked up after the list has failed. Even when both requests fail,
    // load() has to emit once, or whoever waits for it would be stuck.
    http.expectOne(`${pop}/getcard?cardId=card_3`).error(new ProgressEvent('offline'));
    expect(done).toHaveBeenCalledOnce();
  });
});
