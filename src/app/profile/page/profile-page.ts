/*
 * Keeps which section of the profile is unfolded and loads the number of open invoices. The
 * unfolded section is one signal fed from two sides: the `section` query parameter, read at the
 * start and after each finished navigation, and clicks that go through toggleSection(). The
 * invoice count is loaded once the permission signal says that the user may see it.
 */
import { Component, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router, RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, startWith } from 'rxjs';
import { Permissions } from '#app/core/session/permissions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { selectSettingsData } from '#app/core/settings/selectors';
import { BasePage, PageContent, PageSidebar } from '#app/layout/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { Icon } from '#app/ui/icon/icon';
import { PageRead } from '#app/ui/page-read';
import { AccountInfo } from '../account/account-info';
import { OpcoInfo } from '../contact/opco-info';
import { PersonalInfo } from '../personal/personal-info';
import { LanguageSection } from './language-section';
import { NotificationsSection } from './notifications-section';
import { OpenInvoiceCount } from './open-invoice-count';
import { OpenInvoices } from './open-invoices';

/** The last two have moved to other pages; links to them find everything folded. */
const sections = [
  'account',
  'personal',
  'language',
  'notifications',
  'open-invoices',
  'outstanding-balance',
  'kegs-in-outlet',
] as const;

/**
 * Derived from the list above, so a name added there is at once accepted in the address and by
 * toggleSection().
 */
type Section = (typeof sections)[number];

/** Everything that users can change about their own account. */
@Component({
  selector: 'app-profile',
  imports: [
    AccountInfo,
    BackButton,
    BasePage,
    Icon,
    LanguageSection,
    NotificationsSection,
    OpcoInfo,
    OpenInvoices,
    PageContent,
    PageSidebar,
    PersonalInfo,
    RouterLink,
    TranslatePipe,
  ],
  templateUrl: './profile-page.html',
  styles: `
    h1 {
      margin-block-end: var(--space-4);
    }
    .accounts {
      text-decoration: none;
      display: flex;
      align-items: center;
      gap: var(--space-3);
    }
    .accounts__text {
      flex: 1;
    }
    .accounts__text > b {
      display: block;
      font-size: var(--text-l);
      line-height: var(--line-l);
    }
    .accounts__text > small {
      color: var(--color-text-quiet);
      font-size: var(--text-s);
    }
  `,
})
export class ProfilePage {
  private readonly route = inject(ActivatedRoute);
  private readonly store = inject(Store);

  protected readonly user = this.store.selectSignal(selectAuthUser);
  protected readonly settings = this.store.selectSignal(selectSettingsData);
  protected readonly canUserAccessOpenItem = inject(Permissions).maySeeOpenInvoices;
  private readonly openInvoiceCount = inject(OpenInvoiceCount);
  protected readonly openInvoices = new PageRead(() => this.openInvoiceCount.read());
  /** One at a time. */
  protected readonly expanded = signal<Section | null>(null);

  /**
   * Both effect() and takeUntilDestroyed() without an argument need an injection context, so they
   * are set up here. startWith(null) handles the address that the page is created with, without
   * waiting for another NavigationEnd.
   */
  constructor() {
    // The page may stand before it is known what its user may see.
    effect(() => {
      // Without untracked(), signals read inside load() would become dependencies of this effect
      // and could start the load again. So the permission alone triggers it.
      if (this.canUserAccessOpenItem()) untracked(() => this.openInvoices.load());
    });
    // An entry of the settings opens its section also where its address is open already.
    inject(Router)
      .events.pipe(
        filter((event) => event instanceof NavigationEnd),
        startWith(null),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.openSection());
  }

  private openSection(): void {
    const asked = this.route.snapshot.queryParamMap.get('section')?.toLowerCase();
    // Turns free text into a Section: `?section=Personal` is lowered to `personal` and found,
    // while an unknown name or a missing parameter gives undefined.
    const section = sections.find((one) => one === asked);
    // A navigation without a known section leaves open what the user has unfolded.
    if (section) this.expanded.set(section);
  }

  /**
   * With `personal` open, toggling `personal` gives null, and toggling `language` moves the
   * unfolding there.
   */
  protected toggleSection(section: Section): void {
    this.expanded.update((expanded) => (expanded === section ? null : section));
  }
}
