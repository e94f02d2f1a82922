import { Component, DOCUMENT, inject, OnInit } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { ModalHost } from '#app/ui/modals/modal-host/modal-host';

@Component({
  selector: 'app-root',
  imports: [ModalHost, RouterOutlet],
  template: `
    <router-outlet />
    <kav-modal-host />
  `,
})
export class AppRoot implements OnInit {
  private readonly document = inject(DOCUMENT);

  ngOnInit(): void {
    this.document.getElementById('app-loader')?.remove();
  }
}
