/*
 * Takes PriceJobs through whole jobs with a fake clock and faked HTTP answers. A test starts or
 * restores a job, answers its status requests one by one, moves the clock over the pauses between
 * them, and then looks at the signals and at what is left in localStorage. The order matters: a
 * request has to be there before it can be answered.
 */
import { TestBed } from '@angular/core/testing';
import type { PriceJobResult } from '#app/api/prices/types';
import { FileDownloadUtil } from '#app/core/files/file-download-util';
import { startStore } from '../../../testing/store-test-bed';
import { PriceJobs } from './price-jobs';

const root = '/storefrontapi/kav/distributor/prices';
const xlsx = new Blob(['xlsx']);

function start() {
  const fileDownload = vi.fn(async () => undefined);
  const { http } = startStore(PriceJobs, { provide: FileDownloadUtil, useValue: { fileDownload } });
  const jobs = TestBed.inject(PriceJobs);
  // Besides answering, this asserts that exactly one status request is open, so a question asked
  // too early or twice fails the test.
  const status = (reply: PriceJobResult) => http.expectOne(`${root}/jobs/j1/status`).flush(reply);
  const stored = () => Object.keys(localStorage).filter((key) => key.startsWith('pricelist'));
  return { fileDownload, http, jobs, status, stored };
}

// Months count from 0, so this is 3 March 2025, 14:05:09 local time. The file name checked below
// depends on it.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2025, 2, 3, 14, 5, 9) }));
afterEach(() => void vi.useRealTimers());

it('asks again a while after each answer, and saves the file under its own name', async () => {
  const { fileDownload, http, jobs, status, stored } = start();
  jobs.download('latest');
  // The first job is still running, so this call must do nothing. A second request would make
  // expectOne below fail.
  jobs.download('latest');
  http.expectOne(`${root}/export/latest`).flush({ jobId: 'j1', pending: true });
  expect(stored()).toHaveLength(3);
  status({ pending: true });
  // One millisecond short of the pause of 1500, so no question may have been sent yet.
  vi.advanceTimersByTime(1499);
  http.expectNone(`${root}/jobs/j1/status`);
  vi.advanceTimersByTime(1);
  status({ succeeded: true, errors: [] });
  const file = http.expectOne(`${root}/jobs/j1/get-file`);
  expect([file.request.body, file.request.responseType]).toEqual([{}, 'blob']);
  file.flush(xlsx);
  // The faked download answers with a promise. Moving the clock by nothing lets that promise
  // settle, and only then does the job end.
  await vi.advanceTimersByTimeAsync(0);
  // The clock began at 14:05:09 and has moved on by 1.5 seconds; the half second is cut off, which
  // gives 14-05-10.
  expect(fileDownload).toHaveBeenCalledExactlyOnceWith(xlsx, 'latest_prices_2025-03-03_14-05-10.xlsx');
  expect([jobs.outcome(), jobs.isRunning(), stored()]).toEqual(['succeeded', false, []]);
});

it('waits for its file also in a browser that is full', () => {
  // Each write to the storage throws here. The job must still be followed to its file, from what
  // is held in memory.
  const write = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError');
  });
  const { http, jobs, status } = start();
  jobs.download('latest');
  http.expectOne(`${root}/export/latest`).flush({ jobId: 'j1', pending: true });
  status({ succeeded: true });
  http.expectOne(`${root}/jobs/j1/get-file`);
  write.mockRestore();
});

it('goes on with the job that the last visit has left, until its time is up', () => {
  // Has to be written before start(), since PriceJobs looks for a stored job in its constructor.
  localStorage.setItem('pricelist_uploading_job_id', 'j1');
  localStorage.setItem('pricelist_uploading_end_datetime', new Date(Date.now() + 1000).toISOString());
  const { jobs, status, stored } = start();
  status({ pending: true });
  expect([jobs.kind(), jobs.isRunning()]).toEqual(['upload', true]);
  vi.advanceTimersByTime(1500);
  // The end was 1000 ms away and 1500 have passed, so a job still pending now counts as timed out.
  // The first answer came before the end and only led to another question.
  status({ pending: true });
  expect([jobs.outcome(), jobs.isRunning(), stored()]).toEqual(['timeout', false, []]);
});

it('goes on waiting after a question that nobody has answered, but not for a job that is gone', () => {
  const { http, jobs, status } = start();
  jobs.download('template');
  http.expectOne(`${root}/export/template`).flush({ jobId: 'j1', pending: true });
  const fail = (status: number) =>
    http.expectOne(`${root}/jobs/j1/status`).flush(null, { status, statusText: 'No' });
  // A 502 says nothing about the job and is taken as "still pending"; the 404 further down is a
  // refusal and ends the wait.
  fail(502);
  vi.advanceTimersByTime(1500);
  status({ pending: true });
  expect(jobs.isRunning()).toBe(true);
  vi.advanceTimersByTime(1500);
  fail(404);
  expect(jobs.isRunning()).toBe(false);
});

it('leaves its job for the next visit', () => {
  const { http, jobs, status, stored } = start();
  jobs.download('template');
  http.expectOne(`${root}/export/template`).flush({ jobId: 'j1', pending: true });
  status({ pending: true });
  // Destroys the service, which stops the questions but does not forget the job: its three entries
  // stay in the storage.
  TestBed.resetTestingModule();
  vi.advanceTimersByTime(5000);
  http.expectNone(`${root}/jobs/j1/status`);
  expect(stored()).toHaveLength(3);
});

describe('a file of prices', () => {
  const file = new File(['xlsx'], 'prices.xlsx');
  const errors = [{ code: 'wrong-sku', label: 'SKU-9' }];

  it('is sent as a form, and what it says can be looked at', () => {
    const { http, jobs, status } = start();
    jobs.upload(file);
    expect(jobs.progress()).toBe('sending');
    const sent = http.expectOne(`${root}/import`);
    const fields = [...(sent.request.body as FormData).entries()];
    // A File is compared by its name, the other field by its text.
    expect(fields.map(([name, value]) => [name, value instanceof File ? value.name : value])).toEqual([
      ['file', 'prices.xlsx'],
      ['Content-Disposition', 'multipart/form-data'],
    ]);
    const pricelistRows = [
      {
        outletName: 'Harbour Bar',
        outletOuterId: '7',
        outletType: 'Bar',
        outletUserGroup: 'Bars',
        prices: [],
      },
    ];
    sent.flush({ jobId: 'j1', pending: true, pricelistRows });
    expect(jobs.progress()).toBe('pending');
    // This answer brings no rows. Those expected below came with the answer to the import and must
    // outlast the job.
    status({ succeeded: true });
    expect([jobs.outcome(), jobs.pricelist()]).toEqual(['succeeded', pricelistRows]);
  });

  it.each([
    ['at once', [{ errors }]],
    ['by its job', [{ jobId: 'j1', pending: true }, { errors }]],
  ])('can be refused %s', (_, [answer = {}, later]) => {
    const { http, jobs, status, stored } = start();
    jobs.upload(file);
    http.expectOne(`${root}/import`).flush(answer);
    // The first case has a single answer: without a pending job no status is asked for, and the
    // errors count at once.
    if (later) status(later);
    expect([jobs.outcome(), jobs.errors(), jobs.isRunning(), stored()]).toEqual([
      'errors',
      errors,
      false,
      [],
    ]);
    jobs.abandon();
    expect(jobs.kind()).toBeNull();
  });
});
