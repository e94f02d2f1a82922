import { Service } from '@angular/core';
import { Observable } from 'rxjs';
import type { readOrderFile } from './order-file';

type Reading = Awaited<ReturnType<typeof readOrderFile>>;

/** Real orders take a moment. A file can be made to take for ever. */
const patience = 10_000;

/** Reads an order beside the page, which goes on meanwhile whatever the file holds. */
@Service()
export class OrderFileReader {
  /** Yields once. Null for what is no order, or cannot be read in time. */
  read(file: File): Observable<Reading> {
    return new Observable((subscriber) => {
      const worker = new Worker(new URL('./order-file.worker', import.meta.url), { type: 'module' });
      const conclude = (reading: Reading) => {
        subscriber.next(reading);
        subscriber.complete();
      };
      const end = setTimeout(() => conclude(null), patience);
      worker.onmessage = ({ data }: MessageEvent<Reading>) => conclude(data);
      worker.onerror = (event) => subscriber.error(event);
      worker.postMessage(file);
      return () => {
        clearTimeout(end);
        worker.terminate();
      };
    });
  }
}
