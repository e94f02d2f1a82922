import { HttpParameterCodec } from '@angular/common/http';

/**
 * Encodes every reserved character of queries and form bodies: `new HttpParams({ encoder: UrlParameterCodec })`.
 * The framework's own codec leaves some of them readable, and a "+" in a password would arrive as a blank.
 */
export const UrlParameterCodec: HttpParameterCodec = {
  encodeKey: encodeURIComponent,
  encodeValue: encodeURIComponent,
  decodeKey: decodeURIComponent,
  decodeValue: decodeURIComponent,
};
