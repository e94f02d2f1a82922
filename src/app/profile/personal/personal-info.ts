/*
 * Shows the user's name and address, and lets him edit e-mail and phone through two ContactFields.
 * A save runs through report(), isReady() and send(), and ends as an error on the field or as its
 * tick. Both fields share one FormRequest, so a save is turned away while another is under way.
 * Where neither contact needs a code, save() passes on to saveBoth(), which sends the changed
 * fields one after the other. Drafts left at the end of a session are put back in ngOnInit().
 */
import { Component, computed, DestroyRef, inject, input, OnInit, output } from '@angular/core';
import { ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { type AccountReply, type CurrentUser, UserType } from '#app/api/security/types';
import { AnalyticService } from '#app/core/analytics/index';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { fullName } from '#app/core/language/names-and-places';
import { injectCodeTexts } from '#app/core/language/texts';
import { isServerCode } from '#app/core/messages/server-code';
import { keptWork } from '#app/core/session/kept-work';
import { isSignedIn } from '#app/core/session/signed-in';
import { selectOnline, selectSettingsData } from '#app/core/settings/selectors';
import { cleanIdentifier } from '#app/core/text/string-helpers';
import { FormRequest } from '#app/registration/index';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { InputComponent } from '#app/ui/input/input';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { compactPhone, readPhoneFormats, readPhoneNumber } from '#app/ui/phone-number/phone-number';
import { phoneNumberHints } from '#app/ui/phone-number/phone-number-hints';
import { ProfileFact } from '../page/profile-fact';
import { ProfileSection } from '../page/profile-section';
import { SupportHint } from '../page/support-hint';
import { ContactChanges } from './contact-changes';
import { ContactField } from './contact-field';
import { type ContactMethod, contactWays } from './contact-method';

const errorTexts = 'account.profile.personal-info.errors.';

/** Who the user is, and how he can be reached, which he can change where the country lets him. */
@Component({
  selector: 'kav-profile-personal-info',
  imports: [
    AlertComponent,
    ButtonComponent,
    InputComponent,
    ProfileFact,
    ProfileSection,
    ReactiveFormsModule,
    SupportHint,
    TranslatePipe,
  ],
  templateUrl: './personal-info.html',
  styles: `
    form {
      max-inline-size: 26rem;
    }
    kav-alert:empty {
      display: none;
    }
  `,
})
export class PersonalInfo implements OnInit {
  private readonly analyticService = inject(AnalyticService);
  private readonly codeTextOf = injectCodeTexts();
  private readonly contactChanges = inject(ContactChanges);
  private readonly destroyRef = inject(DestroyRef);
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly settings = this.store.selectSignal(selectSettingsData);

  readonly isExpanded = input.required<boolean>();
  readonly user = input.required<CurrentUser>();
  readonly toggleExpand = output();

  protected readonly features = inject(FeaturesService);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly request = new FormRequest();

  /**
   * A distributor sees the first of his own addresses. Other users, and distributors without one,
   * see the first address of their contact's outlet. The result is undefined where the feature is
   * off or no address is found.
   */
  protected readonly address = computed(() => {
    const { userType, addresses, contact } = this.user();
    if (!this.features.ShowAddress) return undefined;
    const own = userType === UserType.Distributor ? addresses?.[0] : undefined;
    return own ?? contact?.outlet?.addresses?.[0];
  });
  protected readonly name = computed(() => fullName(this.user()));
  /**
   * Follows the `user` input: once the parent passes in the updated user, the field compares with
   * the new contact and no longer counts as changed.
   */
  protected readonly savedEmail = computed(() => contactWays.Email.read(this.user()));
  protected readonly savedPhone = computed(() => contactWays.Phone.read(this.user()));
  /**
   * Created in an initialiser because ContactField calls inject() and effect(), which need an
   * injection context.
   */
  protected readonly email = new ContactField('Email', this.savedEmail, cleanIdentifier, [
    Validators.required,
    Validators.email,
  ]);
  private readonly phoneFormats = computed(() => readPhoneFormats(this.settings().phoneNumberFormats));
  private readonly phoneHints = phoneNumberHints(this.phoneFormats);
  /** What people write between the digits is not sent. Whoever has pasted it must be able to type on. */
  protected readonly phonePattern =
    /^[0-9\u0660-\u0669\u1040-\u1049\u17e0-\u17e9+\s()./\p{Dash_Punctuation}\p{Format}]*$/u;
  /**
   * A number that cannot be read falls back to its compact form, so the validators and the
   * comparison with the saved one still have a text. isReady() stops such a number later.
   */
  protected readonly phone = new ContactField(
    'Phone',
    this.savedPhone,
    (typed) => readPhoneNumber(typed, this.phoneFormats()) ?? compactPhone(typed),
    [Validators.required, Validators.pattern(this.phonePattern)],
  );

  /**
   * The order matters: saveBoth() sends in it, the address first.
   */
  private readonly fields = [this.email, this.phone];
  private readonly unsaved = keptWork<Partial<Record<ContactMethod, string>>>(StorageKey.unsavedContacts);

  /** Without codes, one button saves both. */
  protected readonly isUnited =
    this.features.ChangeEmailAddress &&
    this.features.ChangePhoneNumber &&
    !this.contactChanges.needsCode('Email') &&
    !this.contactChanges.needsCode('Phone');
  private readonly changed = computed(() => this.fields.filter((field) => field.isChanged()));
  /**
   * every() is true for an empty list, so the length keeps the button off while nothing has
   * changed. One changed but invalid field blocks both.
   */
  protected readonly canSaveBoth = computed(() => {
    const changed = this.changed();
    return changed.length > 0 && changed.every((field) => field.canSave());
  });

  constructor() {
    // A later visit shows no dialog of this one.
    this.destroyRef.onDestroy(() => this.modalService.toggleModal(ModalId.phoneEdit, false));
    // Whose session ends goes on where he was. Who leaves the page by himself has changed his mind.
    this.destroyRef.onDestroy(() => {
      // Keeps the text as typed, not the cleaned value, because goOnWith() puts it back into the
      // control.
      const typed = this.changed().map(({ method, control }) => [method, control.value]);
      this.unsaved.keep(!isSignedIn() && typed.length ? Object.fromEntries(typed) : null);
    });
  }

  /**
   * Not in the constructor, because the required inputs have no value there and reading
   * `isExpanded` would throw.
   */
  ngOnInit(): void {
    const left = this.unsaved.take();
    if (!left) return;
    for (const field of this.fields) {
      const text = left[field.method];
      // This also marks the field dirty, which stops ContactField from overwriting the draft with
      // the saved contact.
      if (text) field.goOnWith(text);
    }
    // The output toggles, so emitting it while the section is open would fold the draft away.
    if (!this.isExpanded()) this.toggleExpand.emit();
  }

  /**
   * Marking as submitted comes first, so errors show even on an untouched field, and the attempt
   * is reported whether or not it can be sent.
   */
  protected async save(field: ContactField): Promise<void> {
    if (this.isUnited) return this.saveBoth();
    field.isSubmitted.set(true);
    this.report(field);
    if (this.isReady(field)) await this.send(field);
  }

  /** The phone number waits for the answer about the address, and stays where none comes. */
  protected async saveBoth(): Promise<void> {
    // Read once: a successful send can change the user and with it changed(), while this loop must
    // go on with the fields it began with.
    const changed = this.changed();
    for (const field of changed) {
      field.isSubmitted.set(true);
      this.report(field);
    }
    // Nothing leaves until each changed field is ready, so an unreadable number also holds back a
    // good address.
    if (!changed.every((field) => this.isReady(field))) return;
    for (const field of changed) {
      // Null means no answer, or a component that is gone. A refusal is a reply, so the loop goes
      // on after it.
      if (!(await this.send(field))) return;
    }
  }

  /**
   * The phone form is reported at each attempt, the e-mail form only when it is invalid.
   */
  private report(field: ContactField): void {
    if (field === this.phone) {
      this.analyticService.sendFormSubmitInfo(field.form, 'profilepersonalphoneinformation');
    } else if (!field.isValid()) {
      this.analyticService.sendFormSubmitInfo(field.form, 'profilepersonalinformation');
    }
  }

  private isReady(field: ContactField): boolean {
    if (!field.canSave() || this.request.isBusy()) return false;
    // The pattern checks characters only: `123` passes it but is no number under the format
    // `+420|9`. It is refused with the hints, one per line.
    if (field !== this.phone || readPhoneNumber(field.value(), this.phoneFormats())) return true;
    field.refuse(this.phoneHints().join('\n'));
    return false;
  }

  /**
   * The contact is read before the first wait, so the code dialog asks about what was sent even if
   * the user types on. The reply is returned also when the dialog ends without proof; then just
   * the tick is missing.
   */
  private async send(field: ContactField): Promise<AccountReply | null> {
    const { method } = field;
    const contact = field.value();
    const reply = await this.request.send(this.contactChanges.send(method, contact));
    // The page may have been left during the request; then no dialog may open.
    if (!reply || this.destroyRef.destroyed) return null;
    if (!reply.succeeded) field.refuse(this.reasonOf(reply));
    else if (!this.contactChanges.needsCode(method) || (await this.isProved(field, contact)))
      field.markSaved();
    return reply;
  }

  /**
   * The dialog sends the code itself and answers with `success`. Any other end, or no answer at
   * all, counts as not proved.
   */
  private async isProved({ method }: ContactField, contact: string): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.phoneEdit, {
      verificationModalType: method,
      stringToVerify: contact,
    });
    return answer?.condition === 'success';
  }

  private reasonOf({ errorCodes, errors }: AccountReply): string {
    // Takes the first error that is not a mere server code, or else a general text. Errors
    // `['<b>Taken</b>']` without error codes give that text; with an error code, its own text is
    // looked up and these words go along.
    const said = errors?.find((error) => !isServerCode(error));
    const words = said ?? (this.translateService.instant('shared.errors.request-failed') as string);
    return errorCodes?.[0] ? this.codeTextOf(errorTexts + errorCodes[0], words) : words;
  }
}
