/*
 * Tests the foot by its real buttons: each test sets the inputs, waits for the drawing and then
 * presses or looks.
 */
import { TestBed } from '@angular/core/testing';
import { type ModalAction, ModalFoot } from './modal-foot';

async function start(actions: ModalAction[], missing: string | null = null) {
  const fixture = TestBed.createComponent(ModalFoot);
  fixture.componentRef.setInput('actions', actions);
  fixture.componentRef.setInput('missing', missing);
  await fixture.whenStable();
  const foot: HTMLElement = fixture.nativeElement;
  return { foot, buttons: [...foot.querySelectorAll('button')] };
}

it('bars the main step alone while something is missing, and says what', async () => {
  const pressed: string[] = [];
  // Each action notes its own caption, so the list shows which ones ran and in what order.
  const action = (caption: string, look: ModalAction['look']) => ({
    caption,
    look,
    run: () => pressed.push(caption),
  });
  const actions = [action('Confirm', 'main'), action('Turn down', 'other'), action('Export', 'quiet')];
  const waiting = await start(actions, 'Choose a day first');
  expect(waiting.foot.textContent).toContain('Choose a day first');
  waiting.buttons.forEach((button) => button.click());
  // The order is that of the foot, quiet ones before others, and not the one in which the actions
  // were given. Confirm is disabled, so its click runs nothing.
  expect(pressed).toEqual(['Export', 'Turn down']);

  // A second foot with the same actions and nothing missing, which adds to the same list.
  const ready = await start(actions);
  ready.buttons.find(({ textContent }) => textContent.trim() === 'Confirm')?.click();
  expect(pressed.at(-1)).toBe('Confirm');
});

it('takes no room where there is nothing to do', async () => {
  const { foot } = await start([]);
  expect(foot.hidden).toBe(true);
});
