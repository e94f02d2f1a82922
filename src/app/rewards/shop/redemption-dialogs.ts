import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { injectCodeTexts, injectTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { isServerCode } from '#app/core/messages/server-code';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { rewardsModals } from '../modals';
import type { PointsOrderEnd } from './points-order-record';

/** What the result dialog says: the server's own texts, or a text of ours. */
export type RedemptionResult =
  { errors: readonly string[] } | { key: string; points?: string; leadsToHistory?: boolean };

const results = 'shared.modals.rewards.result.';

/** Says how an order in points has ended. */
@Service()
export class RedemptionDialogs {
  private readonly alertService = inject(AlertService);
  private readonly codeTextOf = injectCodeTexts();
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly modalService = inject(ModalService);
  private readonly pointsFormat = inject(Store).selectSignal(selectLoyaltyCurrencyFormat);
  private readonly textOf = injectTexts();

  /** Their code, while there is a network: without it nobody could be told. */
  async load(): Promise<void> {
    const { [ModalId.rewardConfirm]: confirmation, [ModalId.rewardOrderResult]: result } = rewardsModals;
    await Promise.all([confirmation?.load(), result?.load()]);
  }

  tellTooDear(): void {
    this.modalService.toggleModal(ModalId.rewardOrderResult, true, { key: `${results}insufficient-points` });
  }

  /** In the dialog of the reward, which stays open. */
  tellRise(before: number, now: number): void {
    const [oldPrice, newPrice] = [before, now].map((points) => this.write(points));
    this.alertService.say('error', this.textOf('shared.alert.errors.price-changed', { newPrice, oldPrice }));
  }

  /** The promise ends when the customer has read it. */
  async tell(end: PointsOrderEnd, isCharge: boolean): Promise<void> {
    const code = end.is === 'refused' && isCharge && end.codes[0];
    const mistake = code && this.codeTextOf(`rewards.errors-messages.${code}`, '');
    // What is wrong with a phone can be mended in the form, which stays open.
    if (mistake) return this.alertService.error(mistake);
    // Fewer of the same may do.
    if (end.is !== 'too-dear' || isCharge) this.modalService.toggleModal(ModalId.rewardProduct, false);
    if (end.is !== 'placed') {
      await this.modalService.ask(ModalId.rewardOrderResult, this.resultOf(end));
      return;
    }
    // It may have been awaited there.
    this.modalService.toggleModal(ModalId.rewardOrderResult, false);
    await this.modalService.ask(ModalId.rewardConfirm);
  }

  private resultOf(end: Exclude<PointsOrderEnd, { is: 'placed' }>): RedemptionResult {
    if (end.is === 'refused') {
      const errors = end.errors.filter((error) => !isServerCode(error));
      return errors.length ? { errors } : { key: `${results}failed` };
    }
    if (end.is === 'too-dear') {
      return { key: `${results}no-points`, points: this.write(end.missing) };
    }
    return { key: results + end.is, leadsToHistory: end.is !== 'failed' };
  }

  private write(points: number): string {
    return this.currencyFormat.transform(points, this.pointsFormat());
  }
}
