/*
 * Checks the script loader against the real document head, where the test itself fires the load
 * and error events that a browser would send.
 */
import { TestBed } from '@angular/core/testing';
import { DynamicScriptLoaderService } from './dynamic-script-loader-service';

const added = () => [...document.head.querySelectorAll('script')];

afterEach(() => added().forEach((script) => script.remove()));

it('adds each script once, says which one failed, and tries that one again', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  const loader = TestBed.inject(DynamicScriptLoaderService);
  const first = loader.load('hotJar', 'emula', 'chatbot');
  // The tags are in the head as soon as load returns, before anything is awaited. The chat bot has
  // no file, so there are two tags for three names.
  const [hotJar, emula] = added();
  hotJar?.dispatchEvent(new Event('load'));
  emula?.dispatchEvent(new Event('error'));
  expect(await first).toEqual([
    { script: 'hotJar', loaded: true, status: 'Loaded' },
    { script: 'emula', loaded: false, status: 'Loaded' },
    { script: 'chatbot', loaded: false, status: 'Loaded' },
  ]);
  expect(error).toHaveBeenCalledExactlyOnceWith('Error with injecting script emula');

  expect(await loader.load('hotJar')).toEqual([{ script: 'hotJar', loaded: true, status: 'Already Loaded' }]);
  void loader.load('emula');
  // One tag for emula, not two: the failed one must be gone once the second try has added its own.
  expect(added().map(({ src }) => src.split('/').at(-1))).toEqual(['hotJar.js', 'emula.js']);
});
