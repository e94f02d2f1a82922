/*
 * Plays a browser that translates the page, by putting upper-case `font` elements in the place of
 * a component's texts, and checks that later changes by Angular are still seen. Each round changes
 * the signal, expects the new text untranslated, then translates again.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { followPageTranslation } from './page-translation';

@Component({
  template: `
    <button>{{ step() }}</button>
    @if (step() === 'Work out taxes') {
      Taxes come later.
    }
  `,
})
class Checkout {
  readonly step = signal('Work out taxes');
}

const replaceAtOnce = (text: Text, words: Element) => text.replaceWith(words);
const insertFirst = (text: Text, words: Element) => {
  text.before(words);
  text.remove();
};

it.each([
  ['replaces texts', replaceAtOnce],
  ['inserts its words first', insertFirst],
])('shows what has changed on a page for which the browser %s', async (_, replace) => {
  followPageTranslation();
  const fixture = TestBed.createComponent(Checkout);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  const shown = () => page.textContent.trim().replace(/\s+/g, ' ');
  const translate = () => {
    const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT);
    const found: Text[] = [];
    // The texts are gathered before any is replaced, or the walk would lose its place and could
    // meet the new words.
    while (texts.nextNode()) found.push(texts.currentNode as Text);
    for (const text of found.filter(({ data }) => data.trim())) {
      const words = document.createElement('font');
      words.textContent = text.data.toUpperCase();
      replace(text, words);
    }
  };
  await fixture.whenStable();
  translate();
  // Mutation observers report in a microtask, so this lets the replaced texts move into their
  // holders before the next change.
  await Promise.resolve();
  expect(shown()).toBe('WORK OUT TAXES TAXES COME LATER.');

  for (const step of ['Place order', 'Wait']) {
    fixture.componentInstance.step.set(step);
    await fixture.whenStable();
    expect(shown()).toBe(step);
    translate();
    await Promise.resolve();
    expect(shown()).toBe(step.toUpperCase());
  }
});
