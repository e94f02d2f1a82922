import { DestroyRef, inject, Injectable, Injector, runInInjectionContext, signal } from '@angular/core';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { StorageKey } from '#app/core/config/storage-key';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import type { Credentials } from '../sign-in/remembered-account';
import type { CodeFlow } from './code-flow';

export type SignInStep = 'password' | 'phone' | 'code' | 'phone-format' | 'phone-missing';

export const forgetCode = (): void => sessionStorage.removeItem(StorageKey.signInCode);

/** The ways into the client by a code sent to a phone. The sign-in page has one of its own. */
@Injectable()
export class CodeSignIn {
  private readonly alertService = inject(AlertService);
  private readonly injector = inject(Injector);
  private readonly loaderService = inject(LoaderService);
  private readonly loadFailure = inject(LoadFailureService);

  readonly step = signal<SignInStep>('password');
  /** What the last code was asked for. */
  readonly flow = signal<CodeFlow | null>(null);

  constructor() {
    // A reload is no end.
    inject(DestroyRef).onDestroy(forgetCode);
  }

  /** People read the message with the code in another app, and phones close the page meanwhile. */
  async resume(): Promise<void> {
    const steps = sessionStorage.getItem(StorageKey.signInCode) && (await this.loadSteps());
    const flow = steps && runInInjectionContext(this.injector, steps.awaitedFlow);
    if (!flow) return;
    this.flow.set(flow);
    this.goTo('code');
  }

  /** Has a code sent, and remembers the credentials once they have led to a token, if `isRemembered`. */
  async sendForTwoFactorAuthentication(credentials: Credentials, isRemembered: boolean): Promise<void> {
    const steps = await this.loadSteps();
    if (steps) await this.begin(() => new steps.TwoFactorFlow(credentials, isRemembered));
  }

  /** The code of the steps comes when it is needed, which a slow network makes people wait for. */
  async loadSteps(): Promise<typeof import('./code-steps') | null> {
    const cover = this.loaderService.cover({ mayGoOn: true });
    try {
      return await this.loadFailure.load(() => import('./code-steps'));
    } catch {
      this.goTo('password');
      this.loadFailure.offerReload();
      return null;
    } finally {
      cover.unsubscribe();
    }
  }

  /** To the form for the phone number. */
  loginWithOtp(): void {
    this.flow.set(null);
    this.goTo('phone');
  }

  /** Asks for the first code. Flows inject what they need. */
  async begin(createFlow: () => CodeFlow): Promise<void> {
    const flow = runInInjectionContext(this.injector, createFlow);
    this.flow.set(flow);
    await flow.sendCode();
  }

  goTo(step: SignInStep): void {
    if (step !== 'code') forgetCode();
    this.alertService.reset();
    this.step.set(step);
  }
}
