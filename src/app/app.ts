import { Component, DOCUMENT, inject, OnInit } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { Loader, LoaderV2 } from '#app/core/loader/loader';
import { ModalHost } from '#app/ui/modals/modal-host/modal-host';

@Component({
  selector: 'app-root',
  imports: [Loader, LoaderV2, ModalHost, RouterOutlet],
  template: `
    <router-outlet />
    <kav-modal-host />
    <kav-loader />
    <kav-loader-v2 />
  `,
})
export class AppRoot implements OnInit {
  private readonly document = inject(DOCUMENT);

  ngOnInit(): void {
    this.document.getElementById('app-loader')?.remove();
  }
}
