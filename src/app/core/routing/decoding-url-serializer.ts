import { DefaultUrlSerializer, UrlSerializer, UrlTree } from '@angular/router';

/** What would read as a piece of the address itself stays encoded, and what browsers drop or turn round. */
const reservedInPath = /[%&#+/?;=()\\\p{Cc}]/gu;
const reservedInQuery = /[%&#+\p{Cc}]/gu;

/** Shows addresses in readable form: `?returnUrl=/orders`. They read back as the same address after a reload. */
export class DecodingUrlSerializer implements UrlSerializer {
  private readonly standard = new DefaultUrlSerializer();

  parse(url: string): UrlTree {
    return this.standard.parse(url);
  }

  serialize(tree: UrlTree): string {
    const [, path = '', query = '', fragment = ''] =
      /^([^?#]*)(\?[^#]*)?(#.*)?$/.exec(this.standard.serialize(tree)) ?? [];
    const readable =
      decode(path, reservedInPath) +
      query.replace(/=[^&]*/g, (value) => decode(value, reservedInQuery)) +
      decode(fragment, reservedInQuery);
    return readable.replace(/ $/, '%20');
  }
}

const decode = (encoded: string, reserved: RegExp): string =>
  encoded.replace(/(?:%[\dA-F]{2})+/gi, (escapes) => decodeURIComponent(escapes).replace(reserved, toEscape));

const toEscape = (character: string): string =>
  ({ '(': '%28', ')': '%29' })[character] ?? encodeURIComponent(character);
