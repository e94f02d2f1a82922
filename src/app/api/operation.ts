/**
 * One declaration per backend operation. The client services (rest-client.ts) and the stand-in backend
 * both read it, so a changed contract breaks the build on both sides. No framework code in here: Node runs it.
 */
export interface Operation<Reply = unknown, Args = unknown> {
  readonly method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** Path template; placeholders stand in braces. */
  readonly path: string;
  /** Names of the query parameters, in the order in which they are sent. */
  readonly query: readonly string[];
  readonly hasBody: boolean;
  readonly reply: ReplyKind;
  /** The background worker stays out of it: an old reply would do harm, or the request changes something. */
  readonly isLive: boolean;
  /** The operation looks for one thing by its number, and an empty answer says that it is not there. */
  readonly findsOne: boolean;
  /** Paths whose replies the background worker may have kept from before. It forgets them. */
  readonly outdates: readonly string[];
  /** Fields without which an answer is none, whatever its status says. */
  readonly needs: readonly string[];
  /** Only carry the types. */
  readonly replyType?: Reply;
  readonly argsType?: Args;
}

/** "truth" and "number" travel as text and are read as such values; a "file" stays as it comes. */
export type ReplyKind = 'json' | 'text' | 'truth' | 'number' | 'file';

export type ReplyOf<O> = O extends Operation<infer Reply, infer _Args> ? Reply : never;
export type ArgsOf<O> = O extends Operation<infer _Reply, infer Args> ? Args : never;
/** The request body: the record's field `body`, or the bare argument where it is the only parameter. */
export type BodyOf<O> = ArgsOf<O> extends { body?: infer Body } ? Body : ArgsOf<O>;

interface Options<Reply, Args> {
  query?: readonly (Args extends object ? keyof Args & string : string)[];
  body?: boolean;
  reply?: ReplyKind;
  isLive?: boolean;
  findsOne?: boolean;
  outdates?: readonly string[];
  needs?: readonly (keyof Reply & string)[];
}

function declare(method: Operation['method']) {
  return <Reply, Args = void>(path: string, options: Options<Reply, Args> = {}): Operation<Reply, Args> => ({
    method,
    path,
    query: options.query ?? [],
    hasBody: options.body ?? false,
    reply: options.reply ?? 'json',
    // The worker would hold on to what the page has given up, and the browser repeats that once the network is back.
    isLive: options.isLive ?? method !== 'GET',
    findsOne: options.findsOne ?? false,
    outdates: options.outdates ?? [],
    needs: options.needs ?? [],
  });
}

/**
 * `get<Reply, Args>(path, options)`. `Args` is void without parameters, the bare value for a single one,
 * and a record of all of them (the request body in its field `body`) for two or more.
 */
export const get = declare('GET');
export const post = declare('POST');
export const put = declare('PUT');
export const patch = declare('PATCH');
export const del = declare('DELETE');

export const pathParameters = (path: string): string[] =>
  [...path.matchAll(/\{(\w+)\}/g)].map((match) => match[1] ?? '');

/** True when the operation's only parameter travels bare instead of in a record. */
export const takesBareArgument = (operation: Operation): boolean =>
  pathParameters(operation.path).length + operation.query.length + Number(operation.hasBody) === 1;
