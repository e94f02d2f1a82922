import { handOver } from './hand-over';

const page = 'https://provider.test/pay';
const long = `<script>/*${'x'.repeat(5000)}*/</script>`;

it.each([
  ['goes to the provider’s address', { redirectUrl: page }, [page], '', ''],
  ['runs the script that fits', { htmlForm: `${long}<p>Wait</p><script>go()</script>` }, [], 'go()', ''],
  ['does both', { redirectUrl: page, htmlForm: '<script>go()</script>' }, [page], 'go()', ''],
  ['shows markup without a script', { htmlForm: '<p>Call us</p>' }, [], '', '<p>Call us</p>'],
  ['answers that nothing will happen', {}, [], '', null],
  ['goes nowhere but to web pages', { redirectUrl: 'javascript:alert(1)' }, [], '', null],
])('%s', async (_, payment, addresses, script, markup) => {
  const blobs: Blob[] = [];
  vi.spyOn(URL, 'createObjectURL').mockImplementation((blob) => {
    blobs.push(blob as Blob);
    return 'blob:1';
  });
  const assign = vi.fn();
  const earlier = { CO1: Date.now() };
  localStorage.setItem('awaited-payments', JSON.stringify(earlier));
  const page = {
    baseURI: document.baseURI,
    body: { append: vi.fn() },
    createElement: () => ({}),
    location: { assign },
  };
  expect(handOver({ isSuccess: true, ...payment }, page as unknown as Document, 'CO1')).toBe(markup);
  expect(assign.mock.calls.flat()).toEqual(addresses);
  expect((await blobs[0]?.text()) ?? '').toBe(script);
  // The next payment has a wait of its own.
  expect(JSON.parse(localStorage['awaited-payments'] as string)).toEqual(markup === '' ? {} : earlier);
});
