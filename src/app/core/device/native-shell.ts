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

export interface AppInfo {
  /** The application id under which the stores know the app. */
  id: string;
  /** The build number, not the version that people see. */
  build: string;
}

/** What the client asks of the phone app around it, which provides it. A browser has none. */
export abstract class NativeShell {
  abstract readonly platform: 'ios' | 'android';

  /** Old Android apps come without. */
  abstract readonly pushNotifications?: PushNotifications;

  abstract readonly secureStorage: SecureStorage;

  abstract getAppInfo(): Promise<AppInfo>;

  /** The language that the phone is set to, such as "en". */
  abstract getLanguageCode(): Promise<{ value: string }>;

  /** Sends an event to the phone app and to whoever listens there. */
  abstract announce(event: string, data: Record<string, unknown>): void;

  /** Lets the phone app go on with the site of a country. */
  abstract changeCountry(url: string): void;

  /** Opens a page outside the phone app, such as the app's own in its store. */
  abstract openUrl(url: string): Promise<unknown>;

  abstract getUri(directory: NativeDirectory, path: string): Promise<string>;

  /** The phone app creates missing folders. */
  abstract writeFile(uri: string, data: Blob): Promise<void>;

  /** Shows a file with the phone's viewer. */
  abstract openFile(uri: string, mimeType: string): Promise<void>;
}
