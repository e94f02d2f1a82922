/*
 * Carries one registration through the form, the code and the end. register sends the data and
 * moves on to the code, verify exchanges the code for an account, and sendCode asks for another
 * code. These calls share the customer, the outlet and the end of the code, which are also kept
 * outside the instance, so that a new one starts from what an earlier one left. The passwords are
 * stripped before anything is kept.
 */
import { ViewportScroller } from '@angular/common';
import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Observable, tap } from 'rxjs';
import { OutletService } from '#app/api/outlets/client';
import { KavApiCustomerRegistrationService } from '#app/api/registration/client';
import type { NewCustomer } from '#app/api/registration/types';
import type { Outlet } from '#app/api/security/types';
import { RememberedAccount } from '#app/auth/index';
import { signInPage } from '#app/core/routing/sign-in-page';
import { KeptRegistration } from '../codes/kept-registration';
import { errorOf, RegistrationCode } from '../codes/registration-code';

type CustomerStep = 'form' | 'code' | 'done';

export type FoundOutlet = Pick<Outlet, 'outerId' | 'name' | 'addresses'>;

interface Typed {
  customer: NewCustomer;
  outlet: FoundOutlet;
  codeEnd: number | null;
}

const withoutPasswords = ({ Password: _, ConfirmPassword: __, ...customer }: NewCustomer): NewCustomer =>
  customer;

/** Leads the owner of an outlet that the server knows from the form, by a code, to an account. */
@Injectable()
export class CustomerFlow extends RegistrationCode {
  private readonly kavApiCustomerRegistrationService = inject(KavApiCustomerRegistrationService);
  private readonly outletService = inject(OutletService);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly router = inject(Router);
  private readonly scroller = inject(ViewportScroller);

  protected override readonly formName = 'registration form';

  protected override readonly kept = new KeptRegistration<Typed>('customer');
  /**
   * Read once, and before the initializers below that use it, so the order of these fields
   * matters.
   */
  private readonly last = this.kept.read();

  readonly step = signal<CustomerStep>('form');
  /** The one that the customer has named last. */
  readonly outlet = signal<FoundOutlet>(this.last?.outlet ?? {});
  /** For whom the last code was sent. A reload takes the passwords. */
  customer: NewCustomer = this.last?.customer ?? {};

  constructor() {
    super();
    this.codeEnd.set(this.last?.codeEnd ?? null);
    this.analyticService.pageDataEvent('login', 'create account');
  }

  /** Only the passwords are missing for it. */
  isCodeAwaited(): boolean {
    // Without a code the end counts as 0, which lies before the current time. A password that is
    // present means that the data was entered in this instance, so nothing is missing.
    return (this.codeEnd() ?? 0) > Date.now() && !this.customer.Password;
  }

  findOutlet(outerId: string): Observable<FoundOutlet> {
    // The number asked for is written over whatever the reply holds, so the outlet carries the
    // number as it was searched. A failed request skips tap and leaves the signal as it was.
    return this.outletService
      .getOutletByOuterId(outerId)
      .pipe(tap((outlet) => this.outlet.set({ ...outlet, outerId })));
  }

  async register(customer: NewCustomer): Promise<void> {
    // The comparison leaves out the passwords: a visitor who goes back and changes just the
    // password needs no new code, and the new password is still stored below for verify.
    if (!this.hasCodeFor(withoutPasswords(customer), withoutPasswords(this.customer))) {
      const reply = await this.request.send(this.kavApiCustomerRegistrationService.register(customer));
      if (!reply) return;
      if (!reply.succeeded) return this.explain(reply);
      this.accept(reply);
    }
    // keep reads this.customer, so the assignment has to come first.
    this.customer = customer;
    this.keep();
    this.goTo('code');
    this.analyticService.pageDataEvent('login', 'enter code');
  }

  async verify(token: string): Promise<void> {
    const { customer } = this;
    const reply = await this.request.send(
      this.kavApiCustomerRegistrationService.verifyTokenAsync({
        token,
        username: customer.Username,
        contactFirstName: customer.ContactFirstName,
        contactLastName: customer.ContactLastName,
        email: customer.Email,
        externalOutletId: customer.ExternalOutletId,
        password: customer.Password,
        phoneNumber: customer.PhoneNumber,
        userLanguage: customer.UserLanguage,
      }),
    );
    if (!reply) return;
    // This refusal is taken to mean that the account exists already. It clears the kept data like
    // a success, but the visitor goes on to sign in.
    const hasAccount = errorOf(reply) === 'username_verified';
    if (!reply.succeeded && !hasAccount) return this.refuseCode(reply);
    this.forgetCode();
    this.kept.forget();
    this.rememberedAccount.offer(customer.Username ?? '');
    if (reply.succeeded) return this.goTo('done');
    // The answer to an earlier try was lost, and the password of that one counts.
    this.alertService.say('error', 'registration.token-has-served', { isKept: true });
    void this.router.navigateByUrl(signInPage, { replaceUrl: true });
  }

  async sendCode(): Promise<void> {
    // The default covers a missing name, and `??` below covers null.
    const { Username = '', PhoneNumber = null } = this.customer;
    const reply = await this.request.send(
      this.kavApiCustomerRegistrationService.resendOtpRequest({
        username: Username ?? '',
        phoneNumberforSelfRegistration: PhoneNumber,
      }),
    );
    if (!reply) return;
    if (!reply.succeeded) return this.explain(reply);
    this.accept(reply);
    this.keep();
  }

  goTo(step: CustomerStep): void {
    this.alertService.reset();
    this.step.set(step);
    this.scroller.scrollToPosition([0, 0]);
  }

  /** Some refusals name the time to wait, and their texts have another ending then. */
  protected override textsFor(error: string): string[] {
    // An error `x` gives the keys ending in `errors.x` and `errors.x_1`.
    const text = `account.self-registration.errors.${error}`;
    return [text, `${text}_1`];
  }

  private keep(): void {
    const customer = withoutPasswords(this.customer);
    this.kept.keep({ customer, outlet: this.outlet(), codeEnd: this.codeEnd() });
  }
}
