import type { AppSettings, StoreSettings } from '#app/api/settings/types';
import { accountOf } from './areas/security.ts';
import type { Hubs } from './hubs.ts';
import { Refusal } from './routes.ts';
import type { Received } from './server.ts';
import type { State } from './state.ts';

interface ForcedAnswer {
  method?: string;
  /** May end in "*". */
  path: string;
  /** Without a status the normal answer goes out, after the delay. */
  status?: number;
  /** The request has been carried out before this status, as when a proxy loses patience. */
  isDone?: boolean;
  body?: unknown;
  delay?: number;
  /** The answer waits for "POST release". */
  isHeld?: boolean;
  /** The connection is cut. With "answer", the request has been carried out by then. */
  drop?: boolean | 'answer';
  times?: number;
}

interface LoggedRequest extends Omit<Received, 'query'> {
  query: Record<string, string>;
  at: string;
}

/** The calls under /_sandbox/, by which a test or a person changes what the stand-in does. */
export class Controls {
  state: State;
  private held: (() => void)[] = [];
  private answers: ForcedAnswer[] = [];
  private requests: LoggedRequest[] = [];
  private readonly seed: () => State;
  private readonly hubs: Hubs;

  constructor(seed: () => State, hubs: Hubs) {
    this.seed = seed;
    this.hubs = hubs;
    this.state = seed();
  }

  answer(request: Received): unknown {
    const name = `${request.method} ${request.path.slice('/_sandbox/'.length)}`;
    const call = this.calls[name];
    if (call) return call(request.body as never, request.query) ?? {};
    const [, userName] = /^PATCH users\/(.+)$/.exec(name) ?? [];
    if (!userName) throw new Refusal(404);
    const account = accountOf(this.state, decodeURIComponent(userName));
    if (!account) throw new Refusal(404);
    return merge(account.user, request.body as object);
  }

  log(request: Received): void {
    this.requests.push({
      ...request,
      query: Object.fromEntries(request.query),
      at: new Date().toISOString(),
    });
  }

  forcedAnswer(request: Received): ForcedAnswer | undefined {
    const found = this.answers.find(
      (answer) => (answer.method ?? request.method) === request.method && matches(answer.path, request.path),
    );
    if (found) {
      found.times = (found.times ?? 1) - 1;
      if (found.times <= 0) this.answers = this.answers.filter((answer) => answer !== found);
    }
    return found;
  }

  released(): Promise<void> {
    return new Promise((resolve) => this.held.push(resolve));
  }

  private release(): void {
    // Requests that are still on their way find their answers free as well.
    for (const answer of this.answers) answer.isHeld = false;
    for (const letGo of this.held.splice(0)) letGo();
  }

  private readonly calls: Record<string, (body: never, query: URLSearchParams) => unknown> = {
    'POST reset': () => {
      this.release();
      this.state = this.seed();
      this.answers = [];
      this.requests = [];
    },
    'PATCH features': (changes: Record<string, boolean | null>) => {
      for (const [name, isActive] of Object.entries(changes)) {
        const others = this.state.settings.features.filter((feature) => feature.name !== name);
        this.state.settings.features = isActive === null ? others : [...others, { name, isActive }];
      }
    },
    'PATCH settings': (changes: Partial<AppSettings>) => merge(this.state.settings, changes),
    'PATCH store-settings': (changes: Partial<StoreSettings>, query) => {
      const storeId = query.get('storeId');
      return merge(
        storeId ? (this.state.storeSettingsByStore[storeId] ??= {}) : this.state.storeSettings,
        changes,
      );
    },
    'PATCH azure-ad-settings': (changes: object) => merge(this.state.azureAdSettings, changes),
    'POST answers': (answer: ForcedAnswer) => void this.answers.push(answer),
    'DELETE answers': () => void (this.answers = []),
    'POST release': () => this.release(),
    'GET requests': (_, query) =>
      this.requests.filter((request) => matches(query.get('path') ?? '*', request.path)),
    'DELETE requests': () => void (this.requests = []),
    'POST tokens': ({ expire }: { expire: 'access' | 'all' }) => {
      this.state.accessTokens = {};
      if (expire === 'all') this.state.refreshTokens = {};
    },
    'POST hub': (message: { hub: string; target: string; arguments: unknown[]; group?: string }) =>
      this.hubs.push(message.hub, message.target, message.arguments, message.group),
    'GET state': () => this.state,
    /** Changes what has no control of its own, such as `{ offeredCenterIds: ['ffc-1', 'ffc-2'] }`. */
    'PATCH state': (changes: Partial<State>) => merge(this.state, changes),
  };
}

const matches = (pattern: string, path: string): boolean =>
  pattern.endsWith('*') ? path.startsWith(pattern.slice(0, -1)) : path === pattern;

/** Records are merged into each other, everything else is replaced. */
function merge(target: object, changes: object): object {
  for (const [key, value] of Object.entries(changes)) {
    const present = (target as Record<string, unknown>)[key];
    if (isRecord(value) && isRecord(present)) merge(present, value);
    else (target as Record<string, unknown>)[key] = value;
  }
  return target;
}

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
