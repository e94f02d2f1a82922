import { ViewportScroller } from '@angular/common';
import { inject, Injectable, signal } from '@angular/core';
import { Observable, tap } from 'rxjs';
import { OutletService } from '#app/api/outlets/client';
import { KavApiCustomerRegistrationService } from '#app/api/registration/client';
import type { NewCustomer } from '#app/api/registration/types';
import type { Outlet } from '#app/api/security/types';
import { errorOf, RegistrationCode } from '../codes/registration-code';

export type CustomerStep = 'form' | 'code' | 'done';

export type FoundOutlet = Pick<Outlet, 'outerId' | 'name' | 'addresses'>;

/** Leads the owner of an outlet that the server knows from the form, by a code, to an account. */
@Injectable()
export class CustomerFlow extends RegistrationCode {
  private readonly kavApiCustomerRegistrationService = inject(KavApiCustomerRegistrationService);
  private readonly outletService = inject(OutletService);
  private readonly scroller = inject(ViewportScroller);

  protected override readonly formName = 'registration form';
  protected override readonly wrongCode = 'account.activate.errors.sms-invalid-account-activation-token';

  readonly step = signal<CustomerStep>('form');
  /** The one that the customer has named last. */
  readonly outlet = signal<FoundOutlet>({});

  private customer: NewCustomer = {};

  constructor() {
    super();
    this.analyticService.pageDataEvent('login', 'create account');
  }

  findOutlet(outerId: string): Observable<FoundOutlet> {
    return this.outletService
      .getOutletByOuterId(outerId)
      .pipe(tap((outlet) => this.outlet.set({ ...outlet, outerId })));
  }

  async register(customer: NewCustomer): Promise<void> {
    const reply = await this.request.send(this.kavApiCustomerRegistrationService.register(customer));
    if (!reply) return;
    if (!reply.succeeded) return this.explain(reply);
    this.customer = customer;
    this.accept(reply);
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
    // The first answer was lost.
    const isDone = errorOf(reply) === 'username_verified';
    if (!reply.succeeded && !isDone) return this.refuseCode(reply);
    this.forgetCode();
    this.goTo('done');
  }

  async sendCode(): Promise<void> {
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
    this.alertService.success(null, false, 'account.self-registration.resent-success');
  }

  /** Some refusals name the time to wait, and their texts have another ending then. */
  protected override textsFor(error: string): string[] {
    const text = `account.self-registration.errors.${error}`;
    return [text, `${text}_1`];
  }

  private goTo(step: CustomerStep): void {
    this.step.set(step);
    this.scroller.scrollToPosition([0, 0]);
  }
}
