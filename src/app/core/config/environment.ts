import { isDevMode } from '@angular/core';

/** Constants of the build. */
export const environment = {
  production: !isDevMode(),
  appTitle: 'Brevanto B2B theme',
  /** The client can be installed: its background worker is registered and watched for new versions. */
  pwa: true,
  darozScriptsPath: 'brevanto-b2b',
  loyaltyStatement: { loyaltyProgram: 'Tolvara', count: 2 },
  exportOrdersTypes: ['pdf', 'xlsx'],
  brevantoValuesRedirectionLinks: ['/feedback', '/promotions', '/privacy-policy'],
  /** Where the telemetry service listens. */
  telemetry: 'https://dc.services.visualstudio.com',
  /** Only links to these hosts are shown as videos. */
  videos: {
    hosts: ['www.youtube.com', 'youtube.com', 'm.youtube.com', 'www.youtube-nocookie.com', 'youtu.be'],
    player: 'https://www.youtube-nocookie.com/embed/',
  },
  /** Phone apps that open these hosts must be replaced. */
  hostsOfOldApps: ['beta-eg.brevanto.example', 'test-eg.brevanto.example'],
};

export type Environment = typeof environment;
