/*
 * Checks the checkbox in its two uses side by side: bound to a form control, and alone with
 * nothing but its output.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { CheckboxComponent } from './checkbox';

@Component({
  imports: [CheckboxComponent, ReactiveFormsModule],
  template: `
    <kav-checkbox required [formControl]="terms">I agree</kav-checkbox>
    <kav-checkbox (statusChanged)="changes.push($event)">Keep me signed in</kav-checkbox>
  `,
})
class Host {
  readonly terms = new FormControl(false);
  readonly changes: boolean[] = [];
}

it('asks for a tick in a form, and tells of one outside of it', async () => {
  const fixture = TestBed.createComponent(Host);
  const { terms, changes } = fixture.componentInstance;
  const [agree, keep] = [...(fixture.nativeElement as HTMLElement).querySelectorAll('label')];
  await fixture.whenStable();
  // `required` arrives with the first rendering, after which an effect has the form validate
  // again; hence the wait before this.
  expect(terms.errors).toEqual({ required: true });

  terms.setValue(true);
  await fixture.whenStable();
  expect([terms.valid, terms.dirty, agree?.querySelector('input')?.checked]).toEqual([true, false, true]);

  // The first box was ticked by code, so this click unticks it and the error returns. The second
  // goes from empty to ticked and reports true once.
  agree?.click();
  keep?.click();
  expect([terms.value, terms.errors, terms.dirty]).toEqual([false, { required: true }, true]);
  expect(changes).toEqual([true]);
});
