/*
 * Reads the outlet from the `CustomerFlow` and lists its details in read-only fields, leaving out
 * those without a value. The page sends nothing itself: its button only leads to the sign-in page.
 */
import { Component, computed, inject } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { CustomerFlow } from './customer-flow';

/** Shows for which outlet the new account orders. */
@Component({
  selector: 'kav-complete-registration',
  imports: [ButtonComponent, InputComponent, ReactiveFormsModule, TranslatePipe],
  template: `
    <h1>{{ 'account.self-registration.complete-title' | translate }}</h1>
    <ng-content />
    @for (fact of facts(); track fact.caption) {
      <kav-input readonly [caption]="fact.caption | translate" [formControl]="fact.control" />
    }
    <kav-button
      buttonType="button"
      modifier="rounded responsive common bigFont"
      pageName="Create Account"
      [caption]="'account.self-registration.finish' | translate"
      (kavClick)="finish()"
    />
  `,
  host: { class: 'login' },
})
export class CompleteRegistration {
  private readonly flow = inject(CustomerFlow);
  private readonly router = inject(Router);

  /**
   * Only the first address counts. Without one, the empty object leaves its four values undefined,
   * and at most the number and the name of the outlet are shown. Each change of the outlet builds
   * new controls, which is harmless as nobody types into them.
   */
  protected readonly facts = computed(() => {
    const { outerId, name, addresses } = this.flow.outlet();
    const { line1, city, regionName, postalCode } = addresses?.[0] ?? {};
    // The order here is the order on the page. The keys serve as captions and also as the identity
    // by which the template tracks the fields, so they have to differ.
    const facts = {
      'account.self-registration.fields.ExternalOutletId': outerId,
      'account.self-registration.outlet-name': name,
      'account.self-registration.outlet-address': line1,
      'account.self-registration.fields.City': city,
      'account.self-registration.fields.state': regionName,
      'account.self-registration.fields.post-code': postalCode,
    };
    // Drops undefined and empty values, which would otherwise stand as blank fields under a
    // caption.
    return Object.entries(facts)
      .filter(([, value]) => value)
      .map(([caption, value]) => ({ caption, control: new FormControl(value) }));
  });

  protected finish(): void {
    void this.router.navigateByUrl('/account/sign-in');
  }
}
