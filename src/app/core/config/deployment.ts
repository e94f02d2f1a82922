import { Service } from '@angular/core';

/** Where the page's scripts find those of other makers. They know these names. */
interface OutsideScripts {
  /** Host. */
  tagManager?: string;
  /** Host and path. */
  optimize?: string;
  /** Host. */
  checkout?: string;
  hotJarSite?: number;
  visualWebsiteAccount?: number;
  /** Id of the one store whose chat speaks Portuguese. */
  brazilianChatStore?: string;
}

/** What whoever deploys the client decides, in the file deployment.json beside it. The README explains each. */
export interface DeploymentSettings {
  outsideSystems?: string[];
  encryptSecretKey?: string;
  documentHosts?: string[];
  cardScript?: string;
  cardPages?: string;
  cardFieldsScript?: string;
  outsideScripts?: OutsideScripts;
  optimizelyScript?: string;
  optimizelySdkKey?: string;
  remittancePhone?: string;
  remittanceEmail?: string;
  appStorePages?: Record<string, string>;
  countryFolder?: string;
  countryTestCode?: string;
}

/** Reads the settings of the deployment when they are needed first. Without the file nothing is set. */
@Service()
export class Deployment {
  private settings?: Promise<DeploymentSettings>;

  read(): Promise<DeploymentSettings> {
    return (this.settings ??= requestSettings().catch(() => {
      this.settings = undefined;
      return {};
    }));
  }
}

async function requestSettings(): Promise<DeploymentSettings> {
  const reply = await fetch('/deployment.json');
  return reply.ok ? ((await reply.json()) as DeploymentSettings) : {};
}
