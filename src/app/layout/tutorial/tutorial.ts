/*
 * Chooses which tutorial to offer on the current route and leads the user through its steps, with
 * a dialog placed beside the page element that each step names. An effect chooses afresh when the
 * route, the list, the user or the requested id changes, and first stops a tutorial that is
 * running. The chosen tutorial is held in a local signal and the current step in the store; body
 * classes and dialog position follow from the step. Closing records the tutorial, resets both and
 * then reports to the server.
 */
import { CdkTrapFocus } from '@angular/cdk/a11y';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  DOCUMENT,
  effect,
  ElementRef,
  inject,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, map, startWith } from 'rxjs';
import type { Tutorial, TutorialStep } from '#app/api/tutorials/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { focusHeading } from '#app/core/navigation/page-heading';
import { withModifiers } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { closeOnRequest } from '#app/ui/float/close-request';
import { Icon } from '#app/ui/icon/icon';
import { isOutletUser } from '#app/core/session/sides';
import * as actions from '../tutorials/actions';
import { selectCurrentStep, selectShowTutorialWithId, selectTutorials } from '../tutorials/selectors';
import { TutorialOffers } from '../tutorials/tutorial-offers';
import { TutorialRecord } from '../tutorials/tutorial-record';
import { DemoData } from './demo-data';
import { Placement, placeBeside } from './placement';

/** Offers the tutorial of the page, and walks through it over the page itself. */
@Component({
  selector: 'kav-tutorial',
  imports: [ButtonComponent, CdkTrapFocus, Icon, NgTemplateOutlet, TranslatePipe],
  templateUrl: './tutorial.html',
  styleUrl: './tutorial.css',
  encapsulation: ViewEncapsulation.None,
  host: { '(window:resize)': 'place()' },
})
export class TutorialComponent {
  private readonly document = inject(DOCUMENT);
  private readonly demoData = inject(DemoData);
  private readonly record = inject(TutorialRecord);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tutorialOffers = inject(TutorialOffers);
  private readonly dialog = viewChild<ElementRef<HTMLElement>>('dialog');

  private readonly tutorials = this.store.selectSignal(selectTutorials);
  private readonly requestedId = this.store.selectSignal(selectShowTutorialWithId);
  private readonly user = this.store.selectSignal(selectAuthUser);
  /** A page that stays open while its address changes stays the same route. */
  private readonly route = toSignal(
    this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      map(() => innermost(this.router.routerState.root)),
    ),
  );

  protected readonly offered = signal<Tutorial | null>(null);
  protected readonly step = this.store.selectSignal(selectCurrentStep);
  protected readonly steps = computed(() => this.offered()?.steps ?? []);
  /**
   * Compares by identity, which works because show() dispatches an object taken from this same
   * list. It is -1 while no step is current.
   */
  protected readonly stepIndex = computed(() => this.steps().findIndex((step) => step === this.step()));
  protected readonly isLastStep = computed(() => this.stepIndex() === this.steps().length - 1);

  /**
   * The anchor's rectangle in viewport coordinates; null together with the placement when there is
   * nothing to point at.
   */
  protected readonly spot = signal<DOMRect | null>(null);
  protected readonly placement = signal<Placement | null>(null);
  protected readonly classes = computed(() =>
    withModifiers('tutor', { above: this.placement()?.isAbove, alone: !this.placement() }),
  );

  constructor() {
    // Tracks the route, the tutorials and what choose() reads. The local record is no signal, so
    // completing a tutorial does not run this again and the running one stays offered.
    effect(() => {
      // Whatever changes the answer also ends a tutorial that runs.
      this.end();
      const page: unknown = this.route()?.snapshot.data['tutorialPageName'];
      this.offered.set(this.choose(this.tutorials().filter((tutorial) => tutorial.page === page)));
    });
    // The cleanup runs before the next step's classes are added and when the component is
    // destroyed, so the body does not keep those of an earlier step.
    effect((onCleanup) => {
      const step = this.step();
      if (!step) return;
      const classes = withModifiers('demo', step.anchor).split(' ');
      this.document.body.classList.add(...classes);
      onCleanup(() => this.document.body.classList.remove(...classes));
    });
    closeOnRequest(
      () => this.step() !== null,
      () => this.close(),
    );
    // Waits for rendering because place() measures the dialog. Only the step and the dialog
    // element are tracked; untracked() keeps signals read while placing from becoming further
    // triggers.
    afterRenderEffect(() => {
      if (this.step() && this.dialog()) untracked(() => this.place());
    });
  }

  /**
   * The step is set last, since the body classes, the placement and the close request all depend
   * on it.
   */
  protected start(tutorial: Tutorial): void {
    this.demoData.show(tutorial.page);
    for (const action of [actions.tutorialsSetCurrent(tutorial), actions.tutorialsStarted(true)]) {
      this.store.dispatch(action);
    }
    this.show(0);
  }

  /**
   * An index outside the list leaves the step unchanged. The dispatch must come before
   * isLastStep() is read, as that looks up the new step in the store: of three steps, show(2)
   * gives index 2 and records the tutorial, even if the user never closes it.
   */
  protected show(index: number): void {
    const step = this.steps()[index];
    if (step) this.store.dispatch(actions.tutorialsSetCurrentStep(step));
    if (this.isLastStep()) this.complete();
  }

  /** Who has seen or refused one tutorial is offered no other, except on request. */
  protected close(): void {
    // Must precede end(), which empties the offered signal that complete() takes the id from.
    this.complete();
    this.end();
    focusHeading(this.document);
    this.tutorialOffers.end();
  }

  protected place(): void {
    const anchor = this.anchorOf(this.step());
    const dialog = this.dialog()?.nativeElement;
    // Also the path of a window resize without a tutorial: no step means no anchor, and the dialog
    // gets the "alone" modifier instead of a position.
    if (!anchor || !dialog) {
      this.spot.set(null);
      return this.placement.set(null);
    }
    // Scrolling comes before measuring, because the rectangle is relative to the viewport and
    // would be outdated afterwards.
    anchor.scrollIntoView({ block: 'nearest' });
    const { documentElement } = this.document;
    const view = { width: documentElement.clientWidth, height: documentElement.clientHeight };
    const spot = anchor.getBoundingClientRect();
    this.spot.set(spot);
    this.placement.set(
      placeBeside(spot, dialog.getBoundingClientRect(), view, documentElement.dir === 'rtl'),
    );
  }

  /**
   * A requested tutorial wins over both the user's hide flag and the record of what was seen.
   * Without a request, the hide flag means no offer; otherwise the first due tutorial in list
   * order is taken. Those without steps are passed over, as there would be nothing to show.
   */
  private choose(ofPage: readonly Tutorial[]): Tutorial | null {
    const user = this.user();
    if (!user || !isOutletUser(user.userType)) return null;
    const withSteps = ofPage.filter(({ steps }) => steps.length);
    const requested = withSteps.find(({ id }) => id === this.requestedId());
    if (requested || user.contact?.isTutorialHide) return requested ?? null;
    return withSteps.find((tutorial) => this.record.isDue(tutorial)) ?? null;
  }

  private complete(): void {
    const tutorial = this.offered();
    if (tutorial) this.record.complete(tutorial.id);
  }

  /**
   * Untracked because the choosing effect calls it: tracking step() there would end the tutorial
   * at every change of step. The dispatch is skipped when no step is current, so an ordinary page
   * change sends no action.
   */
  private end(): void {
    untracked(() => {
      this.demoData.clear();
      this.offered.set(null);
      if (this.step()) this.store.dispatch(actions.tutorialsStarted(false));
    });
  }

  /** The first of the elements marked with the step's anchor that can be seen. */
  private anchorOf(step: TutorialStep | null): Element | undefined {
    return [...this.document.querySelectorAll('[data-kav-tutorial]')].find(
      (element) =>
        element.getAttribute('data-kav-tutorial') === step?.anchor && element.getClientRects().length > 0,
    );
  }
}

/**
 * Follows the first child down to the deepest active route, whose data names the tutorial page.
 */
function innermost(route: ActivatedRoute): ActivatedRoute {
  return route.firstChild ? innermost(route.firstChild) : route;
}
