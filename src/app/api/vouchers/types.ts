/** A voucher for other shops, which the outlet has got for its points. */
export interface EVoucher {
  /** "available" or "used", in any letter case. */
  status: string;
  /** Money, in minor units. */
  amount: number;
  expiryDate: string;
  /** Markup. */
  terms?: string;
}
