import { MobileAppEdition } from './native-app-state';

/** The published phone apps by their application ids, most with one for each platform. */
export const appEditions: Partial<Record<string, MobileAppEdition>> = {
  'com.brevanto.zub': MobileAppEdition.ZUB,
  'com.brevanto.zub.ios': MobileAppEdition.ZUB,
  'com.brevanto.quorin': MobileAppEdition.QUORIN,
  'com.brevanto.quorin.ios': MobileAppEdition.QUORIN,
  'com.brevanto.tessaly': MobileAppEdition.TESSALY,
  'com.brevanto.tessaly.ios': MobileAppEdition.TESSALY,
  'com.brevanto.velmor': MobileAppEdition.VELMORS,
};
