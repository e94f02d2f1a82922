import { DOCUMENT, inject, Service } from '@angular/core';

export type PageScript = 'visualWebsite' | 'hotJar' | 'googleAnalytics' | 'ensighten' | 'emula';

/** Adds scripts to the page itself, each once. The build takes them from src/scripts. */
@Service()
export class DynamicScriptLoaderService {
  private readonly document = inject(DOCUMENT);
  private readonly loaded = new Set<PageScript>();

  load(name: PageScript): void {
    if (this.loaded.has(name)) return;
    this.loaded.add(name);
    const script = this.document.createElement('script');
    script.src = `/scripts/${name}.js`;
    script.onerror = () => console.error(`Error with injecting script ${name}`);
    this.document.head.append(script);
  }
}
