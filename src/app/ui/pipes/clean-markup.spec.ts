/*
 * Puts one piece of markup through the pipe twice, and checks that the handler and the script are
 * gone and that the second call gets the stored object back.
 */
import { SecurityContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DomSanitizer } from '@angular/platform-browser';
import { CleanMarkupPipe } from './clean-markup';

it('takes out what could run, once for each text', () => {
  const sanitizer = TestBed.inject(DomSanitizer);
  const clean = vi.spyOn(sanitizer, 'sanitize');
  const pipe = TestBed.runInInjectionContext(() => new CleanMarkupPipe());
  const markup = '<b onclick="alert(1)">Deposit</b><script>alert(1)</script>';
  const safe = pipe.transform(markup);
  expect(pipe.transform(markup)).toBe(safe);
  // This count has to stand before the next line, which calls the spied method itself to unwrap
  // the result.
  expect(clean).toHaveBeenCalledOnce();
  expect(sanitizer.sanitize(SecurityContext.HTML, safe)).toBe('<b>Deposit</b>');
});
