/*
 * Sends a form with two required fields, the first filled and the second empty, and checks that
 * the focus lands in the second.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { InputComponent } from '#app/ui/input/input';
import { FocusInvalid } from './focus-invalid';

@Component({
  imports: [FocusInvalid, InputComponent, ReactiveFormsModule],
  template: `
    <form kavFocusInvalid [formGroup]="group" (ngSubmit)="isSubmitted.set(true)">
      <kav-input caption="Name" formControlName="name" [isSubmitted]="isSubmitted()" />
      <kav-input caption="Phone" formControlName="phone" [isSubmitted]="isSubmitted()" />
      <button>Send</button>
    </form>
  `,
})
class Host {
  readonly isSubmitted = signal(false);
  readonly group = new FormGroup({
    name: new FormControl('Bar One', Validators.required),
    phone: new FormControl('', Validators.required),
  });
}

it('takes the person to the first mistake', async () => {
  const fixture = TestBed.createComponent(Host);
  const element = fixture.nativeElement as HTMLElement;
  // `focus()` does nothing on an element outside the document, and a button submits only a form
  // that is connected to it.
  document.body.append(element);
  await fixture.whenStable();
  element.querySelector('button')?.click();
  // The focus moves after a render, since the fields are marked as wrong only once `isSubmitted`
  // has reached them.
  await fixture.whenStable();
  expect((document.activeElement as HTMLInputElement).labels?.[0]?.textContent).toBe('Phone');
});
