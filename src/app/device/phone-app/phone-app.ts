import {
  AppInfo,
  NativeDirectory,
  NativeShell,
  PushNotifications,
  SecureStorage,
} from '#app/core/device/native-shell';

/** The plug-ins as the phone app puts them into the page. Which of them it has depends on its age. */
interface PlugIns {
  App: { getInfo(): Promise<AppInfo> };
  AppLauncher: { openUrl(options: { url: string }): Promise<unknown> };
  Broadcaster: { fireNativeEvent(event: Record<string, unknown>): Promise<unknown> };
  Device: { getLanguageCode(): Promise<{ value: string }> };
  FileOpener: { open(options: { filePath: string; contentType: string }): Promise<void> };
  Filesystem: {
    getUri(options: { directory: string; path: string }): Promise<{ uri: string }>;
    writeFile(options: { path: string; data: string; recursive: boolean }): Promise<unknown>;
  };
  PushNotifications?: PushNotifications;
  SecureStoragePlugin: {
    get(options: { key: string }): Promise<{ value: string }>;
    set(options: { key: string; value: string }): Promise<unknown>;
  };
}

/** What the phone app adds to the page before any of its scripts run. */
export interface PhoneAppPage {
  phoneApp?: { getPlatform(): string; plugIns: PlugIns };
  broadcaster?: { fireNativeEvent(event: string, data: Record<string, unknown>): void };
}

/** Null in a browser. */
export function findPhoneApp(): PhoneApp | null {
  const { phoneApp } = globalThis as PhoneAppPage;
  const platform = phoneApp?.getPlatform();
  return phoneApp && (platform === 'ios' || platform === 'android')
    ? new PhoneApp(platform, phoneApp.plugIns)
    : null;
}

/** The phone app around the client, by way of its plug-ins. A missing one fails as a promise, never at the call. */
class PhoneApp extends NativeShell {
  readonly platform: 'ios' | 'android';
  readonly pushNotifications?: PushNotifications;
  private readonly plugIns: PlugIns;

  readonly secureStorage: SecureStorage = {
    // The plug-in refuses what was never written.
    get: async (key) =>
      this.plugIns.SecureStoragePlugin.get({ key }).then(
        ({ value }) => value,
        () => null,
      ),
    set: async (key, value) => void (await this.plugIns.SecureStoragePlugin.set({ key, value })),
  };

  constructor(platform: 'ios' | 'android', plugIns: PlugIns) {
    super();
    this.platform = platform;
    this.plugIns = plugIns;
    this.pushNotifications = plugIns.PushNotifications;
  }

  async getAppInfo(): Promise<AppInfo> {
    return this.plugIns.App.getInfo();
  }

  async getLanguageCode(): Promise<{ value: string }> {
    return this.plugIns.Device.getLanguageCode();
  }

  /** On iOS listeners outside the page hear only the plug-in. */
  announce(event: string, data: Record<string, unknown>): void {
    if (this.platform === 'android') this.tellPage(event, data);
    else void this.tellPlugIn({ event, ...data });
  }

  changeCountry(url: string): void {
    this.tellPage('com.brevanto.event.change-country', { url });
  }

  async openUrl(url: string): Promise<unknown> {
    return this.plugIns.AppLauncher.openUrl({ url });
  }

  async getUri(directory: NativeDirectory, path: string): Promise<string> {
    const options = { directory: directory.toUpperCase(), path };
    return (await this.plugIns.Filesystem.getUri(options)).uri;
  }

  async writeFile(path: string, data: Blob): Promise<void> {
    await this.plugIns.Filesystem.writeFile({ path, data: await toBase64(data), recursive: true });
  }

  async openFile(filePath: string, contentType: string): Promise<void> {
    await this.plugIns.FileOpener.open({ filePath, contentType });
  }

  private tellPage(event: string, data: Record<string, unknown>): void {
    const { broadcaster } = globalThis as PhoneAppPage;
    if (broadcaster) broadcaster.fireNativeEvent(event, data);
    else console.warn('The phone app does not listen to', event);
  }

  private async tellPlugIn(event: Record<string, unknown>): Promise<void> {
    try {
      await this.plugIns.Broadcaster.fireNativeEvent(event);
    } catch (error) {
      console.warn('The phone app does not listen to', event['event'], error);
    }
  }
}

/** Plug-ins take texts only. */
const toBase64 = (data: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error ?? new Error('The file cannot be read'));
    reader.readAsDataURL(data);
  });
