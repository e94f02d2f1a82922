import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import { PageLoader } from '#app/core/loader/loader-service';
import { PaymentCode } from '../payment-methods';
import { CardProvider } from './card-provider';
import { CardReports } from './card-reports';

/** Reserves the amount of an order on the customer's card. */
@Service()
export class CardCharge {
  private readonly cardProvider = inject(CardProvider);
  private readonly cardReports = inject(CardReports);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly loaderService = inject(PageLoader);

  /** Whatever goes wrong on the way, the answer is that the order is not paid. */
  async charge(orderId: string, orderNumber: string): Promise<boolean> {
    this.loaderService.setLoadingText('payments.charging');
    this.loaderService.show();
    try {
      const invoiceId = await this.openInvoice(orderNumber);
      return invoiceId !== undefined && (await this.authorize(invoiceId, orderId));
    } catch {
      return false;
    } finally {
      this.loaderService.hide();
      this.loaderService.clearLoadingText();
    }
  }

  private async openInvoice(orderNumber: string): Promise<string | undefined> {
    await this.cardProvider.load();
    const request = { orderNumber, selectedPaymentCode: PaymentCode.Card };
    const { isSuccess, outerId } = await firstValueFrom(
      this.kavApiOrdersService.processOrderPayment(request),
    );
    return isSuccess ? outerId : undefined;
  }

  private async authorize(invoiceId: string, orderId: string): Promise<boolean> {
    const isAuthorized = await this.cardProvider.authorize(invoiceId).then(
      () => true,
      () => false,
    );
    this.cardReports.send(orderId, isAuthorized ? 'PreAuthorized' : 'PreAuthorizedFailed');
    return isAuthorized;
  }
}
