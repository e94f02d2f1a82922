/*
 * Runs the password sign-in form and lets the code steps take over when a code is needed. On
 * opening, the constructor starts restoring the remembered account, resuming a code sign-in and
 * reading the identity provider's settings, and waits for none of them. A submit goes to
 * CodeSignIn or to authenticateUser, which on success remembers the credentials, passes on the
 * language and loads the user's data, and on a refusal has SignInMessages explain it. That
 * service's passwordRefused comes back here and may empty the password field. The
 * isPasswordRemembered flag and the pristine state of the password decide when its text may be
 * thrown away.
 */
import { Location, NgComponentOutlet } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, effect, inject, Injector, signal, Type } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { TokenRefusal } from '#app/api/security/types';
import { signInFormSent, signInRefused } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { TranslateManager } from '#app/core/language/translate-manager';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { hasRunOut } from '#app/core/session/run-out';
import { SignInRefusal } from '#app/core/session/sign-in-refusal';
import { selectFeatures } from '#app/core/settings/selectors';
import { readList } from '#app/core/storage/storage-service';
import { cleanIdentifier } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { AlertService } from '#app/core/messages/alert-service';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { FocusInvalid } from '#app/ui/forms/focus-invalid';
import { InputComponent } from '#app/ui/input/input';
import { CodeSignIn } from '../codes/code-sign-in';
import { IdentityProvider } from '../identity-provider/identity-provider';
import { SignInService } from '../session/sign-in-service';
import { RegistrationLinks } from './registration-links';
import { Credentials, RememberedAccount } from './remembered-account';
import { SignInFaq } from './sign-in-faq';
import { SignInMessages } from './sign-in-messages';

/** The server would count an empty password as a wrong one, and lock the account after some. */
const credential = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** The sign-in page. An administrator may open it for the user as whom to sign in. */
@Component({
  selector: 'app-login',
  imports: [
    AlertComponent,
    ButtonComponent,
    CheckboxComponent,
    FocusInvalid,
    InputComponent,
    NgComponentOutlet,
    ReactiveFormsModule,
    RegistrationLinks,
    RouterLink,
    SignInFaq,
    TranslatePipe,
  ],
  providers: [CodeSignIn],
  templateUrl: './login.html',
})
export class Login {
  private readonly alertService = inject(AlertService);
  private readonly signInService = inject(SignInService);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly injector = inject(Injector);
  private readonly location = inject(Location);
  private readonly messages = inject(SignInMessages);
  private readonly refusal = inject(SignInRefusal);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly serverFeatures = this.store.selectSignal(selectFeatures);
  private readonly translateManager = inject(TranslateManager);

  protected readonly codeSignIn = inject(CodeSignIn);
  protected readonly features = inject(FeaturesService);
  protected readonly identityProvider = inject(IdentityProvider);
  protected readonly trackingData = trackingData;

  private readonly impersonateUserId = this.route.paramMap.get('userId');
  /**
   * Only the exact text 'false' counts. Without the parameter, or with any other value, the box
   * for remembering starts ticked.
   */
  private readonly isForgetful = this.route.queryParamMap.get('rememberMe') === 'false';
  /**
   * Set once the form has proved valid and cleared in the finally block, so a second submit during
   * a running request sends nothing.
   */
  private isBusy = false;

  protected readonly loginForm = new FormGroup({
    userName: credential(),
    password: credential(),
    rememberMe: new FormControl(!this.isForgetful, { nonNullable: true }),
  });
  /** Browsers fill in a kept password whatever the form says, unless a new one is asked for. */
  protected readonly passwordHint = this.isForgetful ? 'new-password' : 'current-password';
  /** It may be a colleague's, until the field was empty once. */
  protected readonly isPasswordRemembered = signal(false);
  protected readonly isSubmitted = signal(false);
  /**
   * Any text in the parameter counts, even 'false'. The value comes from the route snapshot, so
   * cleaning the address later does not change it.
   */
  protected readonly fromPasswordResetPage = signal(
    Boolean(this.route.queryParamMap.get('successfullyReset')),
  );
  /**
   * In the initializer the bare name is the imported function, not this signal. It is asked once,
   * when the page opens.
   */
  protected readonly hasRunOut = signal(hasRunOut());
  /** Nobody else reminds him of an order from a time without the network. */
  protected readonly runOutNotice = readList(StorageKey.offlineOrderQueue).length
    ? ['account.login.run-out', 'account.login.order-waits']
    : ['account.login.run-out'];
  /**
   * A feature that the server does not list counts as on here, and as off for the questions below.
   */
  protected readonly canRecoverPassword = computed(() => this.isActive('PasswordRecovery') ?? true);
  protected readonly faqSection = computed(() => this.isActive('FaqSection') ?? false);
  /**
   * Stays null until loadCodeSteps has fetched the component, and is never reset.
   */
  protected readonly codeSteps = signal<Type<unknown> | null>(null);

  constructor() {
    // Without a user in the route the entry is removed, or an id from an earlier visit would stay
    // in storage.
    if (this.impersonateUserId) localStorage.setItem(StorageKey.impersonateUserId, this.impersonateUserId);
    else localStorage.removeItem(StorageKey.impersonateUserId);
    if (this.fromPasswordResetPage()) this.cleanAddress();
    void this.restoreAccount();
    void this.codeSignIn.resume();
    void this.identityProvider.readSettings();
    const { userName, password } = this.loginForm.controls;
    // A remembered password belongs to the remembered name. When 'ann' is changed to 'anna', the
    // password is emptied, and the listener below then lowers the flag. A password typed after
    // that survives further changes of the name.
    userName.valueChanges.subscribe(() => {
      if (this.isPasswordRemembered()) this.emptyPassword();
    });
    password.valueChanges.subscribe((text) => {
      if (!text) this.isPasswordRemembered.set(false);
    });
    // What is typed next would be added to its dots. Who has noticed his slip before the answer types anew by then.
    this.messages.passwordRefused.pipe(takeUntilDestroyed()).subscribe(() => {
      if (password.pristine) this.emptyPassword();
    });
    // If loadSteps yields nothing, codeSteps stays null and the next change of the step tries
    // again.
    effect(() => {
      if (this.codeSignIn.step() !== 'password' && !this.codeSteps()) void this.loadCodeSteps();
    });
    effect(() => {
      const reason = this.refusal.reason();
      if (reason === null) return;
      // Cleared before the message is shown, so that one reason gives one message. The effect then
      // runs again and ends at the null check, as it does when the support settings change, which
      // handleErrorResponse reads on the way.
      this.refusal.reason.set(null);
      this.messages.handleErrorResponse(reason);
    });
  }

  /** A remembered password that was deleted would come back, with an eye over it. */
  protected refuseUndo(event: InputEvent): void {
    if (event.inputType === 'historyUndo') event.preventDefault();
  }

  protected async onSubmit(): Promise<void> {
    this.isSubmitted.set(true);
    if (this.isBusy) return;
    // Sent after the busy check but before the validity check: an incomplete form is reported, a
    // repeated press during a request is not.
    this.store.dispatch(signInFormSent());
    if (this.loginForm.invalid) return;
    this.isBusy = true;
    this.alertService.reset();
    // From here on, pristine means that the field still holds what was sent. Typing during the
    // request makes it dirty, and a refusal then leaves the new text alone.
    this.loginForm.controls.password.markAsPristine();
    const { userName, password, rememberMe } = this.loginForm.getRawValue();
    // Only the name is cleaned. The password goes out exactly as typed, and the same pair is what
    // gets remembered.
    const credentials = { userName: cleanIdentifier(userName), password };
    try {
      if (this.signInService.isTwoFactorOn()) {
        await this.codeSignIn.sendForTwoFactorAuthentication(credentials, rememberMe);
      } else {
        await this.authenticateUser(credentials, rememberMe);
      }
    } finally {
      // Success, refusal and a thrown error all end here, so the form can be sent again in each
      // case. The notices about a reset password or an ended session go after the first form that
      // was really sent.
      this.isBusy = false;
      this.fromPasswordResetPage.set(false);
      this.hasRunOut.set(false);
    }
  }

  private async authenticateUser(credentials: Credentials, isRemembered: boolean): Promise<void> {
    const { userName, password } = credentials;
    const { impersonateUserId } = this;
    const reply = await this.signInService.authenticate(userName, password, '/', {
      impersonateUserId,
    });
    // An empty reply ends the attempt without a message, and the remembered account stays as it
    // was.
    if (!reply) return;
    // An answer without an access token counts as a refusal too, even if the request itself
    // succeeded.
    if (reply instanceof HttpErrorResponse || !reply.access_token) {
      // An HttpErrorResponse keeps the server's body in its error field, so the code sits at
      // reply.error.error. With a null or plain-text body it is undefined, and no other name is
      // looked for.
      const isUnknown =
        'error' in reply && (reply.error as Partial<TokenRefusal> | null)?.error === 'unknown_user';
      const meantName = isUnknown && (await this.findMeantName(userName));
      // The new attempt takes the place of this refusal: neither the action nor the message below
      // is sent for the first name. On success the name that worked is remembered, not the typed
      // one.
      if (meantName) return this.authenticateUser({ userName: meantName, password }, isRemembered);
      this.store.dispatch(signInRefused());
      return this.messages.explain(reply);
    }
    // Reached only with a token, since just accepted credentials may be kept. Null also clears
    // what an earlier sign-in left behind. There is no need to wait: the service catches its own
    // failures.
    void this.rememberedAccount.remember(isRemembered ? credentials : null);
    this.saveLanguage();
    // Awaited, so the form stays busy until the user's data has loaded or failed to.
    await this.userDataLoader.loadAfterSignIn();
  }

  /** Few people mistype their phone number here, and the code for it comes with the first slip. */
  private async findMeantName(userName: string): Promise<string | null> {
    // If the code cannot be loaded, there is simply no other name, and the refusal is explained as
    // usual.
    const code = await import('../user/phone-names').catch(() => null);
    return code && this.injector.get(code.PhoneNames).meantBy(userName);
  }

  /** The account learns of a language that was picked before the sign-in. It holds here anyway. */
  private saveLanguage(): void {
    const language = localStorage.getItem(StorageKey.currentLanguage);
    // The mere presence of the changeLanguage entry marks a picked language; its value does not
    // matter.
    if (!language || localStorage.getItem(StorageKey.changeLanguage) === null) return;
    // A failure must not disturb the sign-in. Without an error handler RxJS would report it as
    // unhandled.
    this.translateManager.putLanguages(language).subscribe({ error: () => undefined });
  }

  private async restoreAccount(): Promise<void> {
    const account = await this.rememberedAccount.restore();
    // Checked after the wait, because the user may have begun to type while the storage was being
    // read.
    if (!account.userName || this.loginForm.dirty) return;
    this.loginForm.patchValue(account);
    // Raised only after patchValue. Raised before, the listener on the name would empty the very
    // password that is being filled in.
    this.isPasswordRemembered.set(account.password !== '');
  }

  /** The field says that it is required when the form is sent the next time. */
  private emptyPassword(): void {
    this.loginForm.controls.password.setValue('');
    this.isSubmitted.set(false);
  }

  private async loadCodeSteps(): Promise<void> {
    const steps = await this.codeSignIn.loadSteps();
    if (steps) this.codeSteps.set(steps.CodeSteps);
  }

  /** A reload must not bring the notice again. */
  private cleanAddress(): void {
    // With 'merge', a null removes its parameter and the others stay:
    // ?successfullyReset=true&rememberMe=false&x=1 becomes ?x=1. The address is replaced without a
    // navigation, and both values were read from the snapshot before.
    const address = this.router.createUrlTree([], {
      queryParams: { successfullyReset: null, rememberMe: null },
      queryParamsHandling: 'merge',
    });
    this.location.replaceState(this.router.serializeUrl(address));
  }

  /**
   * Undefined means that the server does not name the feature, which each caller settles with its
   * own default.
   */
  private isActive(feature: string): boolean | undefined {
    return this.serverFeatures().find(({ name }) => name === feature)?.isActive;
  }
}
