/** The fields "pecentage" and "archievedStatus" are spelt as the server spells them. */
export interface SdipStatistics {
  quarter: number;
  year: number;
  /** Progress of the quarter; 1 is all of the target. */
  pecentage: number;
  daysLeft: number;
  sdipStatisticsByVolumes?: SdipStatisticsByVolume[] | null;
  totalActualByMonths: number;
  sdipStatisticsByGroups?: SdipStatisticsByGroup[] | null;
  totalActualByGroups: number;
  /** The past quarters. */
  sdipStatisticsByIncentives?: SdipStatisticsByIncentive[] | null;
}

export interface SdipStatisticsRequest {
  outletId: string;
  /** 1 to 4. */
  quarter: number;
  year: number;
}

/** Volumes count cases; a target of 0 or less means that there is none. */
interface SdipProgress {
  actual: number;
  target: number;
  pecentage: number;
}

export interface SdipStatisticsByVolume extends SdipProgress {
  /** 1 to 12. */
  month: number;
}

export interface SdipStatisticsByGroup extends SdipProgress {
  group: string;
  lastUpdatedDate: string;
  sdipStatisticsByGroupDetails?: SdipStatisticsByGroupDetail[] | null;
}

export interface SdipStatisticsByGroupDetail {
  brandGroup: string;
  unitType: string;
  unitName: string;
  actual: number;
  imageUrl?: string;
  images?: string[];
}

export interface SdipStatisticsByIncentive {
  quarter: number;
  year: number;
  actual: number;
  target: number;
  archievedStatus: boolean;
  /** The reward, in minor units of the currency. */
  incentive: number;
}
