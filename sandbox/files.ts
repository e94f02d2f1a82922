/*
 * Builds small files in memory as Blobs: a one-page PDF, a spreadsheet and an HTML page. pdf
 * assembles its text by hand and keeps count of where each object starts, while workbook writes
 * XML parts and has zip join them as bytes. The two constants at the end pair a path with a
 * function that makes the file anew on each call.
 */
import { crc32 } from 'node:zlib';

type Cell = string | number;

/** One page with a line of text for each row. */
export function pdf(rows: Cell[][]): Blob {
  // Only printable ASCII is left: NFKD splits an accented letter and the filter drops the accent,
  // so "Győr" becomes "Gyor". The lengths and offsets below rely on it, since they count
  // characters where PDF wants bytes.
  const lines = rows.map((row) =>
    row
      .join('   ')
      .normalize('NFKD')
      .replace(/[^ -~]/g, ''),
  );
  // Brackets delimit a PDF string, so those in the text get a backslash, as does a backslash
  // itself.
  const text = lines.map((line) => `(${line.replace(/[\\()]/g, '\\$&')}) Tj T*`).join('\n');
  // Lines are 16 points apart and start at height 790, so the fiftieth stands at 790 - 49 * 16 =
  // 6, the last on the page.
  const content = `BT /F1 11 Tf 16 TL 50 790 Td\n${text}\nET`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F1 5 0 R>>>>>>',
    `<</Length ${content.length}>>stream\n${content}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
  ];
  let file = '%PDF-1.4\n';
  // The callback also appends to file, so the order of objects counts. Object 1 starts after the
  // nine characters of the header, at 0000000009; each entry must be exactly 20 bytes long.
  const offsets = objects.map((object, index) => {
    const offset = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  // Five objects and the free entry 0 make 6.
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}`;
  // The table is not yet part of file, so the length of file is where the table will start.
  const trailer = `trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`;
  return new Blob([file + table + trailer], { type: 'application/pdf' });
}

const spreadsheet = 'application/vnd.openxmlformats-officedocument.spreadsheetml';
const relations = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
const packages = 'http://schemas.openxmlformats.org/package/2006';
const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';

/** A workbook with one sheet of up to ten columns. Its parts lie where those who read it look for them. */
export function workbook(rows: Cell[][]): Blob {
  // Texts stand in the cell itself, which spares a part for shared strings. Ampersands and
  // less-than signs become character references, or they would break the XML.
  const cell = (value: Cell, address: string): string =>
    typeof value === 'number'
      ? `<c r="${address}"><v>${value}</v></c>`
      : `<c r="${address}" t="inlineStr"><is><t>${value.replace(/[<&]/g, (sign) => `&#${sign.charCodeAt(0)};`)}</t></is></c>`;
  const sheet = rows.map((row, index) => {
    // The third value of the first row gets the address C1.
    const cells = row.map((value, column) => cell(value, `${'ABCDEFGHIJ'[column]}${index + 1}`));
    return `<row r="${index + 1}">${cells.join('')}</row>`;
  });
  // Both relation parts can use r1, as ids count within one part; the workbook names its sheet by
  // it. Targets are relative to the folder of the part that they belong to.
  const relation = (type: string, target: string): string =>
    `<Relationships xmlns="${packages}/relationships"><Relationship Id="r1" Type="${relations}/${type}" Target="${target}"/></Relationships>`;
  const data = zip({
    '[Content_Types].xml': `<Types xmlns="${packages}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${spreadsheet}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${spreadsheet}.worksheet+xml"/></Types>`,
    '_rels/.rels': relation('officeDocument', 'xl/workbook.xml'),
    'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${relations}"><sheets><sheet name="Sheet1" sheetId="1" r:id="r1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': relation('worksheet', 'worksheets/sheet1.xml'),
    'xl/worksheets/sheet1.xml': `<worksheet xmlns="${main}"><sheetData>${sheet.join('')}</sheetData></worksheet>`,
  });
  return new Blob([data], { type: `${spreadsheet}.sheet` });
}

const numbers = (...fields: [value: number, bytes: 2 | 4][]): Buffer =>
  Buffer.concat(
    fields.map(([value, bytes]) => {
      const field = Buffer.alloc(bytes);
      field.writeUIntLE(value, 0, bytes);
      return field;
    }),
  );

/** Packs texts into an archive without compressing them. */
function zip(files: Record<string, string>): Buffer<ArrayBuffer> {
  const entries: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [name, text] of Object.entries(files)) {
    const data = Buffer.from(text);
    const size = data.length;
    // The entry and the directory repeat these same bytes. Nothing is compressed, so both sizes
    // are equal, and they count bytes, not characters.
    const facts = numbers([20, 2], [0, 2], [0, 2], [0, 2], [33, 2], [crc32(data), 4], [size, 4], [size, 4]);
    // Counts characters, which equals bytes as long as names are ASCII, like those that workbook
    // passes.
    const nameSize = numbers([name.length, 2], [0, 2]);
    const entry = Buffer.concat([numbers([0x04034b50, 4]), facts, nameSize, Buffer.from(name), data]);
    entries.push(entry);
    directory.push(
      numbers([0x02014b50, 4], [20, 2]),
      facts,
      nameSize,
      numbers([0, 2], [0, 2], [0, 2], [0, 4], [offset, 4]),
      Buffer.from(name),
    );
    // Moves on only after the directory has noted where this entry starts; after the loop it is
    // where the directory itself begins.
    offset += entry.length;
  }
  const index = Buffer.concat(directory);
  const count = entries.length;
  const end = numbers(
    [0x06054b50, 4],
    [0, 2],
    [0, 2],
    [count, 2],
    [count, 2],
    [index.length, 4],
    [offset, 4],
  );
  return Buffer.concat([...entries, index, end, numbers([0, 2])]);
}

/** The empty sheet for an order of many lines. */
export const bulkOrderSheet = {
  path: '/files/template.xlsx',
  write: (): Blob => workbook([['SKUCode', 'Quantity', 'PoNumber', 'ProductName']]),
};

/** Where the carrier shows a truck on its way. */
export const trackingPage = {
  path: '/files/tracking.html',
  write: (): Blob =>
    new Blob(['<!doctype html><title>Carrier</title><h1>Your truck is near Brno</h1>'], {
      type: 'text/html',
    }),
};
