import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';

/** Every message of the hub protocol ends with it. */
const recordEnd = '\x1e';
const pingType = 6;
const invocationType = 1;
const completionType = 3;

interface HubMessage {
  type?: number;
  invocationId?: string;
  target?: string;
  arguments?: string[];
}

/** The real-time hubs: JSON protocol over web sockets, without negotiation. Sockets stay open. */
export class Hubs {
  /** Each socket with its hub, and the groups that it has joined. */
  private readonly sockets = new Map<WebSocket, { hub: string; groups: Set<string> }>();

  listen(server: Server): void {
    const webSockets = new WebSocketServer({ noServer: true });
    server.on('upgrade', (request, socket, head) => {
      const hub = /^\/hubs\/([\w-]+)/.exec(request.url ?? '')?.[1];
      if (!hub) return void socket.destroy();
      webSockets.handleUpgrade(request, socket, head, (webSocket) => this.join(webSocket, hub));
    });
  }

  /** Sends a message to one group, or to everybody. */
  push(hub: string, target: string, args: unknown[], group?: string): void {
    for (const [socket, joined] of this.sockets) {
      const isMeant = joined.hub === hub && (!group || joined.groups.has(group));
      if (isMeant) write(socket, { type: invocationType, target, arguments: args });
    }
  }

  private join(socket: WebSocket, hub: string): void {
    const groups = new Set<string>();
    this.sockets.set(socket, { hub, groups });
    socket.on('close', () => this.sockets.delete(socket));
    socket.on('message', (data) => {
      for (const text of String(data).split(recordEnd).filter(Boolean)) {
        const { type, invocationId, target, arguments: [group = ''] = [] } = JSON.parse(text) as HubMessage;
        if (type === undefined) write(socket, {});
        if (target === 'JoinGroup') groups.add(group);
        if (target === 'LeaveGroup') groups.delete(group);
        if (type === pingType) write(socket, { type: pingType });
        if (type === invocationType && invocationId) write(socket, { type: completionType, invocationId });
      }
    });
  }
}

const write = (socket: WebSocket, message: object): void => socket.send(JSON.stringify(message) + recordEnd);
