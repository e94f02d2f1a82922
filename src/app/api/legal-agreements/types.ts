export interface LegalDocument {
  /** HTML; an address for announcements and subscriptions. */
  content: string;
  /** Compared with the dates on which the contact accepted the document. */
  modifiedDate: string;
}
