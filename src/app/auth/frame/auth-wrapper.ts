/*
 * Frames the routed page with a background, a logo, a language choice and a footer. The pictures
 * come from the images in the store and fall back to bundled ones as long as no fitting one is
 * there. The language choice and the footer are imported on their own, so the frame does not have
 * to wait for their code.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, Signal, untracked, ViewEncapsulation } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Store } from '@ngrx/store';
import { cmsImagesSelector } from '#app/core/cms-images/cms-images';
import { AssetPath } from '#app/core/config/asset-path';
import { environment } from '#app/core/config/environment';
import { FallbackSrcDirective } from '#app/ui/fallback-src/fallback-src';
import { lazyComponent } from '#app/ui/lazy-component';
import { WideScreenDimensionService } from '#app/ui/screen/wide-screen-dimension-service';

/**
 * The keys are the beginnings of the image types in the store: imageOf adds Desktop or Mobile to
 * them.
 */
const ownImages = {
  SignInPageBackground: `${AssetPath.IMAGES}/sign-in-background.svg`,
  SignInPageLogo: `${AssetPath.IMAGES}/brevanto-wordmark.svg`,
};

/** Frame of the pages for signed-out users. A country may bring a background and a logo of its own. */
@Component({
  selector: 'auth-wrapper',
  imports: [FallbackSrcDirective, NgComponentOutlet, RouterOutlet],
  templateUrl: './auth-wrapper.html',
  styleUrl: './sign-in-steps.css',
  encapsulation: ViewEncapsulation.None,
})
export class AuthWrapper {
  private readonly images = inject(Store).selectSignal(cmsImagesSelector);
  private readonly isWide = inject(WideScreenDimensionService).upSm;

  protected readonly ownImages = ownImages;
  protected readonly appTitle = environment.appTitle;
  protected readonly background = this.imageOf('SignInPageBackground');
  protected readonly logo = this.imageOf('SignInPageLogo');

  /** The form waits for neither. */
  protected readonly langSelect = lazyComponent(
    () => true,
    () => import('#app/ui/lang-select/lang-select').then((m) => m.LangSelectComponent),
  );
  protected readonly footer = lazyComponent(
    () => true,
    () => import('./auth-footer').then((m) => m.AuthFooter),
  );

  /** The picture is chosen once: a window that changes its size does not load another. */
  private imageOf(name: keyof typeof ownImages): Signal<string> {
    return computed(() => {
      // On a wide screen SignInPageLogo is looked up as 'SignInPageLogoDesktop'. untracked keeps
      // the width from being a dependency; when images() changes, the width of that moment is
      // read.
      const type = `${name}${untracked(this.isWide) ? 'Desktop' : 'Mobile'}`;
      // The bundled picture stands in for a missing type and for a url of null or undefined, but
      // not for an empty one.
      return this.images().find((image) => image.type === type)?.url ?? ownImages[name];
    });
  }
}
