/**
 * Describes the packages that drinks are sold in, as records to be handed to `drink`. Crates,
 * packs and trays go through one builder, which puts the size into the name, as in "Crate of 24".
 */
export interface Package {
  unitType: 'Bottle' | 'Can' | 'Keg';
  packageType: string;
  packageName: string;
  packageSize: number;
  /** Unit code. */
  code: string;
  emptiesDeposit?: number;
  returnableEmptySku?: string;
}

const bottles = (packageType: string, code: string, packageSize: number): Package => ({
  unitType: 'Bottle',
  packageType,
  packageName: `${packageType} of ${packageSize}`,
  packageSize,
  code,
});

/**
 * The deposit and the SKU of the empty follow the size: 20 gives 16000 and EMP2, 24 gives 17200
 * and EMP1.
 */
export const crate = (packageSize: 20 | 24): Package => ({
  ...bottles('Crate', 'CRT', packageSize),
  emptiesDeposit: packageSize === 20 ? 16000 : 17200,
  returnableEmptySku: packageSize === 20 ? 'EMP2' : 'EMP1',
});

export const pack = (packageSize: number): Package => bottles('Pack', 'PAC', packageSize);

/**
 * The unit type has to come after the spread, or "Bottle" would win.
 */
export const tray = (packageSize: number): Package => ({
  ...bottles('Tray', 'CS', packageSize),
  unitType: 'Can',
});

export const keg: Package = {
  unitType: 'Keg',
  packageType: 'Keg',
  packageName: 'Keg',
  packageSize: 1,
  code: 'KEG',
  emptiesDeposit: 100000,
  returnableEmptySku: 'EMP3',
};
