import type { OffInvoicePromotionDetails, OffInvoiceSlab } from '#app/api/marketing/off-invoice';

const cut = (text?: string | null, length?: number): string =>
  (text ?? '').replaceAll(/<\/?script>/g, '').slice(0, length);

const slabOf = ({ slabCode, slabDescription }: OffInvoiceSlab) => ({
  code: cut(slabCode, 32),
  /** Markup, which the framework cleans. */
  description: cut(slabDescription, 1536).replaceAll('::', '<br><br>'),
});

/** How a promotion works for the outlet, ready to be shown. */
export function mechanicsOf(details: OffInvoicePromotionDetails) {
  const isFree = details.enrollment?.toUpperCase() === 'NO';
  const status = details.payments?.status?.toLowerCase();
  return {
    name: cut(details.desc),
    slabs: (isFree ? (details.slabDetails ?? []) : [details]).map(slabOf),
    target: cut(details.outletTarget, 1536),
    bought: details.accumulations ?? [],
    visits: cut(details.displayResult, 512),
    earned: cut(details.benefitAchievement, 512),
    /** Null where nothing is due yet. */
    isPaid: status ? ['settled', 'approved'].includes(status) : null,
  };
}
