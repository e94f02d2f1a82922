import { deviceOperations } from '#app/api/devices/operations';
import { type ApiRoute, on } from '../routes.ts';

export interface DevicesState {
  /** Push token of a phone → id of the user who gets its messages. */
  deviceTokens: Record<string, string>;
}

export const seedDevices = (): DevicesState => ({ deviceTokens: {} });

export const deviceRoutes: ApiRoute[] = [
  on(deviceOperations.saveDeviceToken, ({ state, body }) => {
    state.deviceTokens[body.token] = body.userId;
    return {};
  }),
  on(deviceOperations.deleteDeviceToken, ({ state, body }) => {
    delete state.deviceTokens[body.token];
    return {};
  }),
];
