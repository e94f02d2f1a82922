import { DOCUMENT, inject, Service } from '@angular/core';
import { loadScript } from '#app/core/page-scripts/load-script';

export type PageScript = 'visualWebsite' | 'hotJar' | 'googleAnalytics' | 'ensighten' | 'emula' | 'chatbot';

interface ScriptResult {
  script: PageScript;
  loaded: boolean;
  status: 'Loaded' | 'Already Loaded';
}

/** The country's own configuration brings the chat bot, so the client has no script for it. */
const withoutFile: readonly PageScript[] = ['chatbot'];

/** Adds scripts to the page itself, each once. The build takes them from src/scripts. */
@Service()
export class DynamicScriptLoaderService {
  private readonly document = inject(DOCUMENT);
  private readonly loaded = new Set<PageScript>();

  load(...names: PageScript[]): Promise<ScriptResult[]> {
    return Promise.all(names.map((name) => this.loadOne(name)));
  }

  private async loadOne(script: PageScript): Promise<ScriptResult> {
    if (withoutFile.includes(script)) return { script, loaded: false, status: 'Loaded' };
    if (this.loaded.has(script)) return { script, loaded: true, status: 'Already Loaded' };
    this.loaded.add(script);
    try {
      await loadScript(this.document, `/scripts/${script}.js`);
      return { script, loaded: true, status: 'Loaded' };
    } catch {
      console.error(`Error with injecting script ${script}`);
      // The next one to ask may have more luck.
      this.loaded.delete(script);
      return { script, loaded: false, status: 'Loaded' };
    }
  }
}
