import type { NativeAppDetails } from './native-app-state';

export type NativeDirectory = 'Documents' | 'Cache';

/** The phone app's plug-in for push messages. */
export interface PushNotifications {
  checkPermissions(): Promise<{ receive: string }>;
  requestPermissions(): Promise<{ receive: string }>;
  /** Its answer comes to the listeners. */
  register(): Promise<void>;
  addListener(event: 'registration', listener: (token: { value: string }) => void): Promise<unknown>;
  addListener(event: 'registrationError', listener: (failure: { error: string }) => void): Promise<unknown>;
  removeAllListeners(): Promise<void>;
}

/** The phone's keystore or keychain, the one place for passwords. An entry never written is null. */
export interface SecureStorage {
  get(name: string): Promise<string | null>;
  set(name: string, value: string): Promise<void>;
}

/** What the foundation asks of the phone app around the client, which provides it. A browser has none. */
export abstract class NativeShell {
  abstract readonly platform: 'ios' | 'android';

  /** Old Android apps come without. */
  abstract readonly pushNotifications?: PushNotifications;

  abstract readonly secureStorage: SecureStorage;

  abstract getAppDetails(): Promise<NativeAppDetails>;

  /** Sends an event to the phone app and to whoever listens there. */
  abstract announce(event: string, data: Record<string, unknown>): void;

  abstract getUri(directory: NativeDirectory, path: string): Promise<string>;

  /** Creates missing folders. */
  abstract writeFile(uri: string, data: Blob): Promise<void>;

  /** Shows a file with the phone's viewer. */
  abstract openFile(uri: string, mimeType: string): Promise<void>;
}
