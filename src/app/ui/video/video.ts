/*
 * Turns the link into a player address and shows it in a frame; where `videoAddress` gives null,
 * nothing is rendered. A new link is worked out again through the computed signal.
 */
import { Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { TranslatePipe } from '@ngx-translate/core';
import { videoAddress } from './video-address';

/** The video behind a link of the video service. Other links show nothing. */
@Component({
  selector: 'kav-theme-nx-video',
  imports: [TranslatePipe],
  template: `
    @if (address(); as address) {
      <div class="insight-video">
        <iframe
          class="insight-video__iframe"
          allow="accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture"
          allowfullscreen
          [src]="address"
          [title]="'ui.video.title' | translate"
        ></iframe>
      </div>
    }
  `,
})
export class NxVideoComponent {
  private readonly sanitizer = inject(DomSanitizer);
  readonly url = input.required<string>();

  protected readonly address = computed(() => {
    const address = videoAddress(this.url());
    // Angular refuses a plain string as the source of a frame. Only the address built by
    // `videoAddress` may go in here, not the link itself.
    return address && this.sanitizer.bypassSecurityTrustResourceUrl(address);
  });
}
