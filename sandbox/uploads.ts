import { readSheet, type SheetData } from 'read-excel-file/node';

/** A file that the client has sent, with what stands in it: a handler answers at once, and reading takes a moment. */
export interface Upload {
  name: string;
  /** Null for a file that is no spreadsheet. */
  rows: SheetData | null;
}

export async function readUpload(
  body: Buffer<ArrayBuffer>,
  contentType: string,
): Promise<Upload | undefined> {
  const form = await new Response(body, { headers: { 'Content-Type': contentType } }).formData();
  const file = form.get('file');
  if (!(file instanceof File)) return undefined;
  const content = Buffer.from(await file.arrayBuffer());
  return { name: file.name, rows: await readSheet(content).catch(() => null) };
}
