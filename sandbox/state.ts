import { type SecurityState, seedSecurity } from './areas/security.ts';
import { seedSettings, type SettingsState } from './areas/settings.ts';

export type { Account } from './areas/security.ts';

/** Everything the stand-in remembers. Each area seeds its own part. */
export interface State extends SecurityState, SettingsState {}

export const seed = (options: SeedOptions): State => ({ ...seedSecurity(), ...seedSettings(options) });

export interface SeedOptions {
  /** Code of the language that the server offers first, and so of a new visitor's screen. */
  firstLanguage?: string;
}
