import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { LoaderService, LoaderServiceV2 } from './loader-service';
import { WaitingGlass } from './waiting-glass';

@Component({
  selector: 'kav-loader',
  imports: [WaitingGlass],
  template: `@if (isLoading()) {
    <kav-waiting-glass [text]="text()" />
  }`,
})
export class Loader {
  private readonly loaderService = inject(LoaderService);
  protected readonly isLoading = toSignal(this.loaderService.isLoading);
  protected readonly text = toSignal(this.loaderService.loadingText);
}

/** Gives way to the first overlay, so that never two glasses stand on the screen. */
@Component({
  selector: 'kav-loader-v2',
  imports: [WaitingGlass],
  template: `@if (isShown()) {
    <kav-waiting-glass [text]="text()" />
  }`,
})
export class LoaderV2 {
  private readonly loaderServiceV2 = inject(LoaderServiceV2);
  private readonly isLoading = toSignal(this.loaderServiceV2.isLoading);
  private readonly isCovered = toSignal(inject(LoaderService).isLoading);
  protected readonly isShown = computed(() => this.isLoading() && !this.isCovered());
  protected readonly text = toSignal(this.loaderServiceV2.loadingText);
}
