/** The period of a list screen; both ends are missing until the screen has chosen them. */
export interface DateRange {
  fromDate?: Date;
  toDate?: Date;
}
