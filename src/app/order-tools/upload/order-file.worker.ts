/*
 * Reads each order file it is sent and posts back the outcome.
 */
import { readOrderFile } from './order-file';

addEventListener('message', ({ data }: MessageEvent<File>) => {
  void readOrderFile(data).then((rows) => postMessage(rows));
});
