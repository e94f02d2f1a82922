import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';

/** Ends every message of the hub protocol. */
const recordEnd = '\x1e';
const pingType = 6;
const invocationType = 1;
const completionType = 3;

interface HubMessage {
  type?: number;
  invocationId?: string;
}

/** The real-time hubs: JSON protocol over web sockets, without negotiation. Sockets stay open. */
export class Hubs {
  private readonly sockets = new Map<WebSocket, string>();

  listen(server: Server): void {
    const webSockets = new WebSocketServer({ noServer: true });
    server.on('upgrade', (request, socket, head) => {
      const hub = /^\/hubs\/([\w-]+)/.exec(request.url ?? '')?.[1];
      if (!hub) return void socket.destroy();
      webSockets.handleUpgrade(request, socket, head, (webSocket) => this.join(webSocket, hub));
    });
  }

  push(hub: string, target: string, args: unknown[]): void {
    for (const [socket, joined] of this.sockets) {
      if (joined === hub) write(socket, { type: invocationType, target, arguments: args });
    }
  }

  private join(socket: WebSocket, hub: string): void {
    this.sockets.set(socket, hub);
    socket.on('close', () => this.sockets.delete(socket));
    socket.on('message', (data) => {
      for (const text of String(data).split(recordEnd).filter(Boolean)) {
        const { type, invocationId } = JSON.parse(text) as HubMessage;
        if (type === undefined) write(socket, {});
        if (type === pingType) write(socket, { type: pingType });
        if (type === invocationType && invocationId) write(socket, { type: completionType, invocationId });
      }
    });
  }
}

const write = (socket: WebSocket, message: object): void => socket.send(JSON.stringify(message) + recordEnd);
