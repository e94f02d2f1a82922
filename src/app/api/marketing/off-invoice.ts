/** Rewards outside the invoice: programmes, their promotions and how far an outlet has come in them. */
export interface OffInvoiceQuery {
  PromotionStatus: 'Active' | 'History';
  /** Empty for all programmes. */
  ProgramId: string;
}

export interface OffInvoiceProgram {
  id: string;
  shortDescription: string;
  from: string;
  to: string;
}

export interface OffInvoiceProgramList {
  kavOffInvoicePrograms: OffInvoiceProgram[];
  totalCount: number;
}

export interface OffInvoicePromotion {
  id: string;
  shortDescription: string;
  accumulationFrom: string;
  accumulationTo: string;
}

export interface OffInvoicePromotionList {
  kavOffInvoicePromotions: OffInvoicePromotion[];
  totalCount: number;
}

export interface OffInvoiceSlab {
  slabCode?: string;
  /** Its paragraphs are separated by "::". */
  slabDescription?: string;
}

export interface OffInvoicePromotionDetails extends OffInvoiceSlab {
  desc: string;
  promotionEndInDays?: number;
  /** "Regular" counts what is bought, "Display" judges how products are displayed. */
  type: string;
  /** "NO": the outlet is not bound to one slab and sees all of `slabDetails`. */
  enrollment?: string;
  slabDetails?: OffInvoiceSlab[];
  outletTarget?: string;
  accumulations?: { productName: string; actualUOM: string; actualQuantity: number }[];
  accumulationTo?: string;
  displayResult?: string;
  benefitAchievement?: string;
  payments?: { status?: string };
}
