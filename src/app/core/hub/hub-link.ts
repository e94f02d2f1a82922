import { inject } from '@angular/core';
import type { HubConnection } from '@microsoft/signalr';
import { Session } from '#app/core/session/session';

const [firstPause, longestPause] = [500, 60_000];
/** A link that has held this long was a good one: the next attempt may follow soon. */
const steadyAfter = 10_000;

interface HubOptions {
  /** What to do with each message that the server sends. */
  messages: Record<string, (argument: never) => void>;
  /** The link is there, for the first time or once more. */
  onStart?: () => void;
}

/**
 * A real-time link to the server. From `start` to `stop` it comes back after every interruption.
 * Create it where `inject` works.
 */
export class HubLink {
  private readonly session = inject(Session);
  private connection?: HubConnection;
  private isWanted = false;
  private retry?: ReturnType<typeof setTimeout>;
  private pause = firstPause;
  private startedAt = 0;

  constructor(
    private readonly path: string,
    private readonly options: HubOptions,
  ) {}

  start(): void {
    this.isWanted = true;
    this.pause = firstPause;
    void this.connect();
  }

  stop(): void {
    this.isWanted = false;
    clearTimeout(this.retry);
    void this.connection?.stop();
  }

  /** Nothing is sent without a link: `onStart` is the place to say it then. */
  send(method: string, ...args: unknown[]): void {
    if (this.connection?.state === 'Connected') void this.connection.send(method, ...args);
  }

  private async connect(): Promise<void> {
    clearTimeout(this.retry);
    try {
      if (!this.connection) {
        const built = await this.build();
        // Another start may have been quicker, and nobody would ever end a second connection.
        this.connection ??= built;
      }
      // One that is still closing reports its end, which leads here again.
      if (!this.isWanted || this.connection.state !== 'Disconnected') return;
      await this.connection.start();
      this.startedAt = Date.now();
      this.options.onStart?.();
    } catch {
      this.comeBack();
    }
  }

  private comeBack(): void {
    if (!this.isWanted) return;
    this.retry = setTimeout(() => void this.connect(), this.pause);
    this.pause = Math.min(this.pause * 2, longestPause);
  }

  private async build(): Promise<HubConnection> {
    const { HttpTransportType, HubConnectionBuilder, LogLevel } = await import('@microsoft/signalr');
    const connection = new HubConnectionBuilder()
      .withUrl(this.path, {
        accessTokenFactory: () => this.session.getToken()?.access_token ?? '',
        skipNegotiation: true,
        transport: HttpTransportType.WebSockets,
      })
      .configureLogging(LogLevel.None)
      .build();
    for (const [message, handle] of Object.entries(this.options.messages)) connection.on(message, handle);
    connection.onclose(() => {
      if (Date.now() - this.startedAt >= steadyAfter) this.pause = firstPause;
      this.comeBack();
    });
    return connection;
  }
}
