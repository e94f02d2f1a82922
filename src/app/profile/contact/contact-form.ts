/*
 * Lets a user choose a subject and send a message, with the deletion of the account as a special
 * subject in countries that allow it. Creating the form requests the topics and puts back what was
 * left unsent; destroying it puts the current text away again. A choice of subject goes through
 * choose, which also decides whether a message is required. From there send checks the form, asks
 * for confirmation of a deletion, hands the message to FeedbackService and swaps the form for the
 * thanks.
 */
import { Component, computed, DestroyRef, ElementRef, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { firstValueFrom, map } from 'rxjs';
import { AnalyticService } from '#app/core/analytics/index';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { keptWork } from '#app/core/session/kept-work';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { SelectComponent } from '#app/ui/select/select';
import { uniqueId } from '#app/ui/unique-id';
import { feedbackTopicsPending } from '../feedback-topics/actions';
import { selectFeedbackTopicsState } from '../feedback-topics/selectors';
import { FeedbackService } from './feedback-service';

/** Where the form or the thanks come to stand below the top of the window. */
const roomAbove = 50;

/** Writes to the brewer. One of the subjects asks for the account to be deleted. */
@Component({
  selector: 'kav-contact',
  imports: [ButtonComponent, FailedLoad, ReactiveFormsModule, SelectComponent, TranslatePipe],
  templateUrl: './contact-form.html',
  styles: `
    :host,
    form {
      display: grid;
      gap: var(--space-4);
    }
    :host {
      position: relative;
    }
    label {
      display: block;
    }
    /* Who waits for an answer can go on with the rest of the page. */
    .sending {
      position: absolute;
      z-index: var(--layer-raised);
    }
    .thanks {
      display: grid;
      justify-items: center;
      gap: var(--space-3);
      text-align: center;
    }
    .thanks > img {
      max-inline-size: 10rem;
    }
    .coming {
      block-size: 12rem;
    }
  `,
})
export class ContactForm {
  private readonly analyticService = inject(AnalyticService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly feedbackService = inject(FeedbackService);
  private readonly offersNoDeletion = injectCountryRules().offersNoDeletion;
  private readonly modalService = inject(ModalService);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly language = this.store.selectSignal(selectCurrentLanguageCode);

  /** Names the page for the tag manager. */
  readonly pageName = input('');

  protected readonly messageId = uniqueId('message');
  /**
   * After a reset the subject is '' and the message null; both are invalid as long as their
   * required rule stands.
   */
  protected readonly form = new FormGroup({
    subject: new FormControl('', { nonNullable: true, validators: Validators.required }),
    message: new FormControl<string | null>(null, Validators.required),
  });
  /**
   * Holds text that was written but not sent, across the life of this component. The constructor
   * takes it out, leaving puts it in, and a successful send empties it.
   */
  private readonly unsent = keptWork<ReturnType<typeof this.form.getRawValue>>(StorageKey.unsentMessage);
  /**
   * Listens from the moment the fields are set up, so the values restored in the constructor reach
   * it too.
   */
  protected readonly isInvalid = toSignal(this.form.events.pipe(map(() => this.form.invalid)), {
    initialValue: true,
  });
  protected readonly subject = toSignal(this.form.controls.subject.valueChanges, { initialValue: '' });
  protected readonly isBusy = signal(false);
  protected readonly isSent = signal(false);
  protected readonly topics = this.store.selectSignal(selectFeedbackTopicsState);

  /**
   * Reading the language signal makes this text follow a change of language; instant alone would
   * not be noticed by computed.
   */
  private readonly anyTopic = computed(
    () => this.translateService.instant('profile.any-topic', {}, this.language()) as string,
  );
  /**
   * Serves as the label and as the mark of the deletion: choose and send recognise that subject by
   * comparing it with this text.
   */
  private readonly deletion = computed(
    () => this.translateService.instant('shared.feedback.account-deletion', {}, this.language()) as string,
  );
  /** None until the server's list is there: nobody should ask for a deletion because nothing else was offered. */
  protected readonly subjects = computed(() => {
    // The server's list is passed on untouched when it is not loaded yet, when the country offers
    // no deletion, or when it already contains the deletion, which would otherwise appear twice.
    const { fetched, data } = this.topics();
    if (!fetched || this.offersNoDeletion || data.topics.includes(this.deletion())) return data.topics;
    // The server may have no topics in this language, and most people do not write to leave.
    const topics = data.topics.length ? data.topics : [this.anyTopic()];
    return [...topics, this.deletion()];
  });
  protected readonly subjectTracking = computed(() =>
    trackingData('Dropdown_click', this.subject() || 'Subject', this.pageName()),
  );
  /** What people write is nobody else's business. */
  protected readonly messageTracking = computed(() =>
    trackingData('Input_click', 'Message', this.pageName()),
  );

  constructor() {
    this.load();
    // Runs when the user leaves, including while a message is on its way. Without any message text
    // nothing is kept, even if a subject was chosen.
    inject(DestroyRef).onDestroy(() => {
      const written = this.form.getRawValue();
      this.unsent.keep(written.message ? written : null);
    });
    const left = this.unsent.take();
    if (!left) return;
    this.form.controls.message.setValue(left.message);
    // Goes through choose and not setValue, so that a restored deletion request gets its optional
    // message back as well.
    this.choose(left.subject);
  }

  protected load(): void {
    this.store.dispatch(feedbackTopicsPending());
  }

  /**
   * Sets the subject and the matching rule for the message: a deletion may be sent without a word,
   * anything else needs text. New validators do not take effect by themselves, hence the explicit
   * update.
   */
  protected choose(subject: string): void {
    const { message } = this.form.controls;
    message.setValidators(subject === this.deletion() ? null : Validators.required);
    message.updateValueAndValidity();
    this.form.controls.subject.setValue(subject);
  }

  protected async send(): Promise<void> {
    this.analyticService.sendFormSubmitInfo(this.form, 'contact');
    // The busy flag also covers the time the confirmation is open, so a second press cannot start
    // a second message.
    if (this.form.invalid || this.isBusy()) return;
    this.isBusy.set(true);
    try {
      const { subject: topic, message } = this.form.getRawValue();
      const deleteAccount = topic === this.deletion();
      // Keeping the account after all ends here with the form as it was; the finally block still
      // releases the button.
      if (deleteAccount && !(await this.isDeletionMeant())) return;
      await firstValueFrom(this.feedbackService.send({ topic, message, deleteAccount }));
      // Reached after success alone, so a failed message stays in the form.
      this.form.reset();
      // Its writer may have left the page while it was on its way.
      this.unsent.keep(null);
      this.show(true);
    } catch {
      // The user has been told, and can press again.
    } finally {
      this.isBusy.set(false);
    }
  }

  protected writeAnother(): void {
    // An empty subject makes the message required again, which reset does not do after a deletion
    // request.
    this.choose('');
    this.show(false);
  }

  private async isDeletionMeant(): Promise<boolean> {
    const answer = await this.modalService.ask(ModalId.confirmationModelCommon, {
      title: 'profile.account-deletion.title',
      content: 'profile.account-deletion.text',
      cancel: 'profile.account-deletion.keep',
      confirm: 'profile.account-deletion.delete',
    });
    // Closing the dialog without an answer counts as a no.
    return Boolean(answer?.isAgreed);
  }

  private show(isSent: boolean): void {
    this.isSent.set(isSent);
    // The new content is drawn after the signal changes, so measuring at once would use the old
    // layout. With the element 300 above the window's top and the page scrolled by 800, the target
    // is -300 + 800 - 50 = 450.
    setTimeout(() => {
      const top = this.element.getBoundingClientRect().top + window.scrollY - roomAbove;
      window.scrollTo({ top, behavior: 'smooth' });
    }, 100);
  }
}
