import { strFromU8, Unzip, UnzipInflate } from 'fflate';

const DOCUMENT = 'word/document.xml';
/** Far more than real documents need. Protects against zip bombs. */
const MAX_DOCUMENT_BYTES = 16 * 1024 * 1024;
/** Unpack in small steps: the output may be a thousand times as long. */
const STEP_BYTES = 4096;

/** Returns the text of a Word document. Throws if the file is damaged or isn't one. */
export const readDocx = (bytes: Uint8Array): string => docxXmlToText(unpackDocument(bytes));

function unpackDocument(bytes: Uint8Array): string {
  const pieces: Uint8Array[] = [];
  let size = 0;
  let isComplete = false;
  const zip = new Unzip((file) => {
    if (file.name !== DOCUMENT) return;
    file.ondata = (error, piece, last) => {
      if (error) throw error;
      size += piece.length;
      if (size > MAX_DOCUMENT_BYTES) throw new Error('the document has no end');
      pieces.push(piece);
      isComplete ||= last;
    };
    file.start();
  });
  zip.register(UnzipInflate);
  for (let at = 0; at < bytes.length && !isComplete; at += STEP_BYTES) {
    zip.push(bytes.subarray(at, at + STEP_BYTES), at + STEP_BYTES >= bytes.length);
  }
  if (!isComplete) throw new Error('there is no document in it');
  return strFromU8(Buffer.concat(pieces));
}

/** Far more than an entry keeps. */
const MAX_TEXT_CHARS = 1_000_000;

const docxXmlToText = (xml: string): string =>
  decodeXmlEntities(
    xml
      // Remove tracked deletions and field codes.
      .replace(/<w:(delText|instrText)\b[^<>]*>[^<]*<\/w:\1\s*>/g, '')
      .replace(/<w:tab\b[^<>]*>/g, '\t')
      .replace(/<w:br\b[^<>]*>|<\/w:p\s*>/g, '\n')
      .replace(/<[^<>]*>/g, '')
      .slice(0, MAX_TEXT_CHARS),
  );

const XML_ENTITIES: Readonly<Record<string, string>> = {
  quot: '"',
  apos: "'",
  lt: '<',
  gt: '>',
  amp: '&',
};

/** Decodes in one pass, so that "&amp;lt;" becomes "&lt;" and not "<". */
const decodeXmlEntities = (text: string): string =>
  text.replace(
    /&(?:#x([\da-f]{1,8})|#(\d{1,10})|(quot|apos|lt|gt|amp));/gi,
    (_, hex?: string, decimal?: string, name = '') => {
      const named = XML_ENTITIES[name.toLowerCase()];
      if (named) return named;
      const code = hex ? Number.parseInt(hex, 16) : Number(decimal);
      const isText = code === 9 || code === 10 || (code >= 32 && code <= 0x10ffff);
      return isText ? String.fromCodePoint(code) : '';
    },
  );
