import { NgComponentOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Store } from '@ngrx/store';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { NativeService } from '#app/core/device/native-service';
import { FeaturesService } from '#app/core/features/features-service';
import { withTexts } from '#app/core/language/area-texts';
import { lazyComponent } from '#app/ui/lazy-component';
import { Loader } from '#app/ui/loader/loader';
import { selectModals } from '#app/ui/modals/store/index';
import { FeatureStore } from './app.feature-store';
import { FaqVisibility } from './start/faq-visibility';
import { showFirstPage } from './start/first-page';
import { startUp } from './start/start-up';

@Component({
  selector: 'app-root',
  imports: [Loader, NgComponentOutlet, RouterOutlet],
  template: `
    <router-outlet />
    <div class="edge-tabs">
      <ng-container *ngComponentOutlet="tutorialButton()" />
      @if (faq.isFaqIconEnable()) {
        <ng-container *ngComponentOutlet="faqIcon(); inputs: { isTextTopDown: faq.isFaqTextTopDown() }" />
      }
    </div>
    <ng-container *ngComponentOutlet="tutorial()" />
    <ng-container *ngComponentOutlet="modalHost()" />
    <ng-container *ngComponentOutlet="forceUpgrade()" />
    <kav-loader [isHeld]="!isStanding()" />
  `,
})
export class AppRoot {
  private readonly featureStore = inject(FeatureStore);
  private readonly hasTutorials = inject(FeaturesService).ShowZubTutorialButton;
  private readonly modals = inject(Store).selectSignal(selectModals);
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  private readonly isInPhoneApp = inject(NativeService).isNativeSource();

  protected readonly isStanding = showFirstPage();

  protected readonly faq = inject(FaqVisibility);
  protected readonly faqIcon = lazyComponent(
    () => this.faq.isFaqIconEnable(),
    () => import('./layout/faq-icon/faq-icon').then((m) => m.FaqIcon),
  );
  protected readonly tutorialButton = lazyComponent(
    () => this.hasTutorials && this.user() !== null,
    () => import('./layout/tutorial-button/tutorial-button').then((m) => m.TutorialButton),
  );
  protected readonly tutorial = lazyComponent(
    () => this.hasTutorials && this.user() !== null,
    async () => {
      await this.featureStore.start();
      return (await import('./layout/tutorial/tutorial')).TutorialComponent;
    },
  );
  protected readonly modalHost = lazyComponent(
    () => this.modals().some(({ isOpened }) => isOpened),
    () => import('./app.modals').then((m) => m.AppModals),
  );
  protected readonly forceUpgrade = lazyComponent(
    () => this.isInPhoneApp,
    withTexts('device', () => import('./device/force-upgrade/force-upgrade').then((m) => m.ForceUpgrade)),
  );

  constructor() {
    startUp();
  }
}
