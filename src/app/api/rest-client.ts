/*
 * Builds HTTP clients from tables of operations. For each entry restClient puts two methods on the
 * prototype of a new base class; both go through BaseService.send, which fills in path, query and
 * body and reads plain text replies. The answer is then checked: a refusal, an unreadable text or
 * a lacking field becomes an error although the server reported success, and for a GET the kept
 * copies are deleted first. Replies that an operation makes stale are deleted before the caller
 * hears of success or failure.
 */
import {
  HttpClient,
  HttpErrorResponse,
  HttpHeaders,
  HttpParams,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Service } from '@angular/core';
import {
  catchError,
  filter,
  from,
  identity,
  map,
  MonoTypeOperatorFunction,
  Observable,
  of,
  switchMap,
  throwError,
} from 'rxjs';
import { type DataGroup, dataGroups, purgedGroups } from '#app/api/cache/data-groups';
import { deleteCachedReplies } from '#app/api/cache/response-cache';
import { completeReply, isRefusal, type Replies } from './complete-reply';
import { ArgsOf, Operation, pathParameters, ReplyKind, ReplyOf, takesBareArgument } from './operation';
import { UrlParameterCodec } from './url-parameter-codec';

@Service()
export class ApiConfiguration {
  /** Put in front of every path. Empty: the API lives on the page's own origin, which the context cookies need. */
  rootUrl = '';
}

export abstract class BaseService {
  /**
   * Field initialisers call inject, so a client can only be created in an injection context, not
   * with a plain new elsewhere.
   */
  protected readonly config = inject(ApiConfiguration);
  protected readonly http = inject(HttpClient);

  get rootUrl(): string {
    return this.config.rootUrl;
  }

  protected newParams(): HttpParams {
    return new HttpParams({ encoder: UrlParameterCodec });
  }

  protected send(operation: Operation, args: unknown): Observable<HttpResponse<unknown>> {
    const given = (takesBareArgument(operation) ? nameTheArgument(operation, args) : (args ?? {})) as Record<
      string,
      unknown
    >;
    // Encoding keeps a value in one segment: 'a/b' becomes a%2Fb. A missing value is not caught
    // here and would be written as "undefined".
    const url = operation.path.replace(/\{(\w+)\}/g, (_, name) => encodeURIComponent(String(given[name])));
    const request = new HttpRequest<unknown>(
      operation.method,
      this.rootUrl + url,
      operation.hasBody ? given['body'] : null,
      {
        headers: new HttpHeaders({
          ...(operation.isLive && { 'ngsw-bypass': 'true' }),
          ...(operation.reply === 'file' && acceptsFile),
        }),
        params: this.queryOf(operation, given),
        responseType: responseTypes[operation.reply] ?? 'text',
      },
    );
    // HttpClient also emits events such as the sending of the request; only the final response may
    // reach the steps below, which read its body.
    return this.http.request(request).pipe(
      filter((event) => event instanceof HttpResponse),
      map((response) => readReply(operation, response)),
      operation.outdates.length ? forgetReplies(operation.outdates) : identity,
    );
  }

  private queryOf(operation: Operation, given: Record<string, unknown>): HttpParams {
    let params = this.newParams();
    for (const name of operation.query) {
      const value = given[name];
      // A list repeats the name, so ids [7, 9] give ids=7&ids=9, and an empty list gives nothing.
      for (const item of Array.isArray(value) ? value : [value]) {
        // HttpParams is immutable: append returns a new object, which is lost unless assigned.
        if (item !== null && item !== undefined) params = params.append(name, String(item));
      }
    }
    return params;
  }
}

/** For a request that is answered with a file. */
export const acceptsFile = { Accept: 'application/json-patch+json, */*' };
/**
 * Kinds that are not listed here are fetched as text, which readReply then turns into a boolean or
 * a number where asked.
 */
const responseTypes: Partial<Record<ReplyKind, 'json' | 'blob'>> = { json: 'json', file: 'blob' };

function nameTheArgument(operation: Operation, value: unknown): Record<string, unknown> {
  // The body comes first, then the first path parameter, then the first query name: 'a/b' for
  // /api/items/{itemId} becomes { itemId: 'a/b' }.
  const name = operation.hasBody ? 'body' : (pathParameters(operation.path)[0] ?? operation.query[0]);
  return { [name ?? 'body']: value };
}

const forget = (paths: readonly string[], groups: readonly DataGroup[] = purgedGroups) =>
  from(deleteCachedReplies(groups, paths));

/** Also after a failure, for the server may have done it. Who asked goes on once nothing old is left. */
const forgetReplies =
  <T>(paths: readonly string[]): MonoTypeOperatorFunction<T> =>
  (request) =>
    request.pipe(
      switchMap((reply) => forget(paths, dataGroups).pipe(map(() => reply))),
      catchError((error: unknown) =>
        forget(paths, dataGroups).pipe(switchMap(() => throwError(() => error))),
      ),
    );

/** The background worker may have kept an answer that is none, and would give it to each further try. */
const refuse = ({ method, path }: Operation, error: HttpErrorResponse): Observable<never> =>
  (method === 'GET' ? forget([path.replace(/\{.*/, '')]) : of(undefined)).pipe(
    map((): never => {
      // Thrown inside map, so the error goes out only after the deletion has emitted.
      throw error;
    }),
  );

function readReply(operation: Operation, response: HttpResponse<unknown>): HttpResponse<unknown> {
  if (operation.reply === 'truth') return response.clone({ body: response.body === 'true' });
  // A text that does not begin with a number gives NaN.
  if (operation.reply === 'number') return response.clone({ body: parseFloat(String(response.body)) });
  return response;
}

/**
 * A needed field must hold a truthy value: 0, false and the empty text count as lacking, and so
 * does everything when the reply is null.
 */
const lacks = (reply: unknown, needed: readonly string[]): boolean =>
  needed.some((name) => !(reply as Partial<Record<string, unknown>> | null)?.[name]);

/** What the server has said with the status of a success. */
const failureOf = ({ body, headers, url }: HttpResponse<unknown>, status: 400 | 404): HttpErrorResponse =>
  new HttpErrorResponse({ error: body, headers, status, url: url ?? undefined });

type Operations = Record<string, Operation<never, never> | Operation>;
/**
 * The tuple brackets keep a union from being split into its members. No argument gives a call
 * without parameters, and a type that includes undefined makes the parameter optional.
 */
type Call<O, Result> = [ArgsOf<O>] extends [void]
  ? () => Observable<Result>
  : undefined extends ArgsOf<O>
    ? (args?: ArgsOf<O>) => Observable<Result>
    : (args: ArgsOf<O>) => Observable<Result>;

/** For each operation `name`: the call `name` (body only) and the call `nameResponse` (whole response). */
type RestCalls<Os extends Operations> = {
  readonly [Name in keyof Os]: Call<Os[Name], ReplyOf<Os[Name]>>;
} & {
  readonly [Name in keyof Os & string as `${Name}Response`]: Call<Os[Name], HttpResponse<ReplyOf<Os[Name]>>>;
};

type RestPaths<Os extends Operations> = { readonly [Name in keyof Os & string as `${Name}Path`]: string };

/**
 * The base class of a client service: `class KavApiCartsService extends restClient(cartOperations) {}`.
 * Calls are cold: each subscription sends the request anew.
 */
export function restClient<Os extends Operations>(
  operations: Os,
  replies?: Replies,
): (new () => BaseService & RestCalls<Os>) & RestPaths<Os> {
  // A new class for each table, so that equal operation names in two services do not overwrite
  // each other.
  class Client extends BaseService {}
  for (const [name, operation] of Object.entries(operations as Record<string, Operation>)) {
    const read = operation.reply === 'json' ? completeReply : identity;
    // A function and not an arrow, because this must be the service instance on which the method
    // is called.
    const respond = function (this: Client, args: unknown) {
      return this.send(operation, args).pipe(
        // Whatever cannot be read has the status of a success.
        catchError((error: HttpErrorResponse) =>
          error.status === 200 ? refuse(operation, error) : throwError(() => error),
        ),
        switchMap((response) => {
          const { body } = response;
          // Comes before the check for 404, so an empty reply that lacks needed fields is reported
          // as 400.
          if (isRefusal(body, name, replies) || lacks(body, operation.needs))
            return refuse(operation, failureOf(response, 400));
          if (operation.findsOne && !body) throw failureOf(response, 404);
          return of(response.clone({ body: read(body, name, replies) }));
        }),
      );
    };
    const call = function (this: Client, args: unknown) {
      return respond.call(this, args).pipe(map((response) => response.body));
    };
    // Static, hence inherited by the service class: ItemClient.countPath. It is the bare template,
    // without rootUrl and with its placeholders unfilled.
    Object.assign(Client, { [`${name}Path`]: operation.path });
    Object.assign(Client.prototype, { [`${name}Response`]: respond, [name]: call });
  }
  return Client as unknown as (new () => BaseService & RestCalls<Os>) & RestPaths<Os>;
}
