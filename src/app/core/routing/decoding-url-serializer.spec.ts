import { UrlSegment, UrlSegmentGroup, UrlTree } from '@angular/router';
import { DecodingUrlSerializer } from './decoding-url-serializer';

const serializer = new DecodingUrlSerializer();
const address = (segments: string[], queryParams = {}, fragment: string | null = null) => {
  const group = new UrlSegmentGroup(
    segments.map((path) => new UrlSegment(path, {})),
    {},
  );
  return serializer.serialize(
    new UrlTree(new UrlSegmentGroup([], { primary: group }), queryParams, fragment),
  );
};

describe('DecodingUrlSerializer', () => {
  it.each([
    [address(['account', 'sign-in'], { returnUrl: '/orders' }), '/account/sign-in?returnUrl=/orders'],
    [address(['brands'], { search: 'ležák 0,5 l' }), '/brands?search=ležák 0,5 l'],
    [address(['brands'], { search: '100%' }), '/brands?search=100%25'],
    [
      address(['account', 'sign-in'], { returnUrl: '/cart?a=1&b=2#sum' }),
      '/account/sign-in?returnUrl=/cart?a=1%26b=2%23sum',
    ],
  ])('writes %s', (written, expected) => expect(written).toBe(expected));

  it('reads back what it wrote, whatever the values hold', () => {
    const odd = 'a%41 +&#=?/;()\\:,@ ř\n\x85" ';
    const url = address(['orders', odd], { search: odd, 'a=b': odd }, 'sum %41');
    const inAddressBar = new URL(url, 'http://localhost').href.slice('http://localhost'.length);
    for (const seen of [url, inAddressBar]) {
      const tree = serializer.parse(seen);
      expect(tree.root.children['primary']?.segments.map(({ path }) => path)).toEqual(['orders', odd]);
      expect(tree.queryParams).toEqual({ search: odd, 'a=b': odd });
      expect(tree.fragment).toBe('sum %41');
      expect(serializer.serialize(tree)).toBe(url);
    }
  });
});
