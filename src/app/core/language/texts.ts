import { inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { merge } from 'rxjs';

/** Texts for computed values: they follow the language, and texts that arrive later. Templates use the pipe. */
export function injectTexts(): (key: string, values?: object) => string {
  const service = inject(TranslateService);
  const changes = toSignal(merge(service.onLangChange, service.onTranslationChange));
  return (key, values) => {
    changes();
    return service.instant(key, values) as string;
  };
}
