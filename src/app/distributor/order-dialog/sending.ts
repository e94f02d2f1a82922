import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';

/** Sends what a dialog asks of the server, once for each press. Where that fails, the dialog stays as it was filled in. */
@Injectable()
export class Sending {
  private readonly alertService = inject(AlertService);
  private readonly sending = signal(false);

  readonly isOn = this.sending.asReadonly();

  /** Null when nothing was done. */
  async send<Answer extends object>(request: Observable<Answer>): Promise<Answer | null> {
    if (this.sending()) return null;
    this.sending.set(true);
    try {
      return await firstValueFrom(request.pipe(tellFailure(this.alertService)));
    } catch {
      return null;
    } finally {
      this.sending.set(false);
    }
  }
}
