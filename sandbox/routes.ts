import type { BodyOf, Operation, ReplyOf } from '#app/api/operation';
import type { Account, State } from './state.ts';

/** A request to the API as an area's handler sees it. */
export interface ApiRequest<Body> {
  state: State;
  /** The signed-in account. Public operations get one too when a token came along. */
  account: Account;
  /** Values of the placeholders in the operation's path. */
  path: Record<string, string>;
  query: URLSearchParams;
  body: Body;
  /** The depot and store that the client works with. */
  cookies: Record<string, string>;
  headers: Record<string, string | string[] | undefined>;
  /** Sets a cookie that the client reads. */
  setCookie: (name: string, value: string) => void;
}

/** Thrown by a handler that refuses: the status and the body that go out. */
export class Refusal extends Error {
  readonly status: number;
  readonly body: unknown;
  constructor(status: number, body: unknown = {}) {
    super(`refused with ${status}`);
    this.status = status;
    this.body = body;
  }
}

export interface ApiRoute {
  operation: Operation;
  isPublic: boolean;
  answer: (request: ApiRequest<never>) => unknown;
}

/** Answers one operation of the client's own declarations, with its types. */
export function on<O>(operation: O, answer: (request: ApiRequest<BodyOf<O>>) => ReplyOf<O>): ApiRoute {
  return { operation: operation as Operation, isPublic: false, answer };
}

/** Answers an operation that needs no sign-in. */
export function onPublic<O>(operation: O, answer: (request: ApiRequest<BodyOf<O>>) => ReplyOf<O>): ApiRoute {
  return { ...on(operation, answer), isPublic: true };
}
