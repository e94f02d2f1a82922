/*
 * Tests how a text is cut into pieces and drawn, first with ready texts from the example, then
 * with a translation that takes a value.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { MarkedText } from './marked-text';
import { MarkedTextExample } from './marked-text.example';

it('draws each mark, and leaves the words around it alone', async () => {
  const fixture = TestBed.createComponent(MarkedTextExample);
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  expect(page.querySelector('p')?.textContent).toBe('Order by 16:00, or call +420123456789.');
  expect(page.querySelector('b')?.textContent).toBe('16:00');
  // The address is the scheme of the mark followed by its words as they stand.
  expect(page.querySelector('a')?.getAttribute('href')).toBe('tel:+420123456789');
  expect(page.querySelector('button')?.textContent).toBe('terms of use');
});

it('takes nothing in a value for a mark or markup', async () => {
  TestBed.inject(TranslateService).setTranslation('en', { hello: 'Hello <b>{{ name }}</b>' });
  const fixture = TestBed.createComponent(MarkedText);
  fixture.componentRef.setInput('text', 'hello');
  // Each opening bracket in the value is swapped before the text is split and put back afterwards,
  // so these tags arrive as plain words.
  fixture.componentRef.setInput('values', { name: '<phone>0900</phone><img src=x>' });
  await fixture.whenStable();
  const page: HTMLElement = fixture.nativeElement;
  // The one element is the bold one, whose mark comes from the translation itself.
  expect(page.querySelectorAll('*')).toHaveLength(1);
  expect(page.querySelector('b')?.textContent).toBe('<phone>0900</phone><img src=x>');
});
