import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { NativeShell, SecureStorage } from '#app/core/device/native-shell';
import { isSignedIn } from '#app/core/session/signed-in';
import { selectSettingsData } from '#app/core/settings/selectors';
import { isSealed, seal, unseal } from './sealed-text';

export interface Credentials {
  userName: string;
  password: string;
}

const entries = [StorageKey.userName, StorageKey.password] as const;
const nobody: Credentials = { userName: '', password: '' };

/**
 * What the sign-in form is filled with after a session that ran out; after a sign-out only the name. The phone app
 * keeps it in the phone's secure storage, a browser encrypted. Without a key of the deployment only the user name is
 * kept.
 */
@Service()
export class RememberedAccount {
  private readonly deployment = inject(Deployment);
  private readonly shell = inject(NativeShell, { optional: true });
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  /** The form may open while it is still being written. */
  private written = Promise.resolve();

  async restore(): Promise<Credentials> {
    await this.written;
    return this.read();
  }

  /** Only for credentials that the server has accepted. Without any, the last ones are forgotten. */
  remember(credentials: Credentials | null): Promise<void> {
    localStorage.setItem(StorageKey.rememberMe, String(credentials !== null));
    localStorage.setItem(StorageKey.ownAccount, 'true');
    return this.change(() => this.write(credentials ?? nobody));
  }

  /**
   * Whoever has just got an account or a new password finds his name in the form, if it is known, and nothing of
   * another user. While somebody is signed in, his own stays.
   */
  offer(userName: string): void {
    if (isSignedIn()) return;
    // The form would promise him the page at which the last session ran out.
    localStorage.removeItem(StorageKey.sessionRunOut);
    void this.change(() => this.write({ userName, password: '' }));
  }

  /** The name of this user stays, in whatever capitals he has typed it. */
  forgetOther(userName: string): Promise<void> {
    return this.change(async () => {
      const last = await this.read();
      if (last.userName.toLowerCase() !== userName.toLowerCase()) await this.write(nobody);
    });
  }

  /** At a sign-out: the next person at this device must not get in with one press. The name may stay. */
  forgetPassword(): Promise<void> {
    return this.change(async () => this.secureStorage()?.set(StorageKey.password, ''));
  }

  /** One change after the other, since the last one counts. */
  private change(work: () => Promise<unknown>): Promise<void> {
    // The phone may refuse to forget its password. Without this entry nobody is offered it.
    localStorage.removeItem(StorageKey.password);
    return (this.written = this.written.then(async () => {
      try {
        await work();
      } catch {
        console.warn('The remembered account could not be changed');
      }
    }));
  }

  private async read(): Promise<Credentials> {
    const [userName, password] =
      (await this.readPhone()) ?? (await Promise.all(entries.map((name) => this.readBrowser(name))));
    return { userName: userName ?? '', password: password ?? '' };
  }

  private async write(account: Credentials): Promise<void> {
    const storage = this.secureStorage();
    if (storage) await writePhone(storage, account);
    await this.writeBrowser(storage ? nobody : account);
  }

  private secureStorage(): SecureStorage | null {
    if (!this.shell) return null;
    const { saveAccount } = this.settings();
    return saveAccount ? this.shell.secureStorage : null;
  }

  /** Nothing, where the phone has no account. */
  private async readPhone(): Promise<string[] | null> {
    const storage = this.secureStorage();
    if (!storage) return null;
    const [userName, password] = await Promise.all(entries.map((name) => storage.get(name))).catch(() => []);
    // The phone may have refused to forget it. The browser's entry, empty as it is, went with the sign-out.
    const isForgotten = localStorage.getItem(StorageKey.password) === null;
    return userName ? [userName, isForgotten ? '' : (password ?? '')] : null;
  }

  private async writeBrowser({ userName, password }: Credentials): Promise<void> {
    const key = userName && (await this.encryptionKey());
    const values = key
      ? await Promise.all([userName, password].map((text) => text && seal(text, key)))
      : [userName, ''];
    // Together, so that a name never stands beside the password of another one.
    localStorage.setItem(StorageKey.userName, values[0] ?? '');
    localStorage.setItem(StorageKey.password, values[1] ?? '');
  }

  private async readBrowser(name: string): Promise<string> {
    const value = localStorage.getItem(name) ?? '';
    if (!isSealed(value)) return value;
    const key = await this.encryptionKey();
    // Sealed with an earlier key of the deployment, it is worthless.
    return key ? unseal(value, key).catch(() => '') : '';
  }

  /** Browsers encrypt on secure pages only. */
  private async encryptionKey(): Promise<string | undefined> {
    return crypto.subtle ? (await this.deployment.read()).encryptSecretKey : undefined;
  }
}

async function writePhone(storage: SecureStorage, { userName, password }: Credentials): Promise<void> {
  await storage.set(StorageKey.userName, userName);
  await storage.set(StorageKey.password, password);
}
