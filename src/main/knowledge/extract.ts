import { parse } from 'node:path';
import { msg } from '#shared/i18n/message';
import { KNOWLEDGE_UPLOAD_MAX_BYTES } from '#shared/limits';
import { toKnowledgeText, toKnowledgeTitle } from './cleanText';
import { readDocx } from './docx';

const TEXT_EXTS = ['.md', '.markdown', '.txt', '.text'];
/** The largest share of unreadable characters in a text. */
const MAX_UNREADABLE = 0.02;

/** The reason why a file can't be read, for the user. */
class KnowledgeExtractError extends Error {
  override name = 'KnowledgeExtractError';
}

export function extractKnowledgeText(
  name: string,
  bytes: Uint8Array,
): { title: string; content: string } {
  // Split at backslashes on every system: the name may come from Windows.
  const base = name.split(/[/\\]/).at(-1) || 'file';
  const refuse = (why: string): never => {
    throw new KnowledgeExtractError(`"${base}" ${why}`);
  };
  if (bytes.length === 0) refuse('is empty.');
  if (bytes.length > KNOWLEDGE_UPLOAD_MAX_BYTES) {
    refuse('is larger than 512 KB. Split it into smaller files and try again.');
  }
  const content = toKnowledgeText(textOf(parse(base).ext.toLowerCase(), bytes, refuse));
  if (!content) refuse('contains no readable text.');
  return { title: toKnowledgeTitle(parse(base).name), content };
}

function textOf(extension: string, bytes: Uint8Array, refuse: (why: string) => never): string {
  if (TEXT_EXTS.includes(extension)) return decodeUtf8Strict(bytes, refuse);
  if (extension === '.docx') {
    try {
      return readDocx(bytes);
    } catch {
      throw new KnowledgeExtractError(
        msg('This .docx file could not be read. Save it as .txt or .md and try again.'),
      );
    }
  }
  return refuse(
    extension === '.doc'
      ? 'is a legacy .doc file, which cannot be read safely. Save it as .txt, .md, or .docx and try again.'
      : 'is not a supported type. Upload .md, .txt, .text, or .docx files.',
  );
}

function decodeUtf8Strict(bytes: Uint8Array, refuse: (why: string) => never): string {
  if (bytes.includes(0)) {
    refuse('looks like a binary file, not text. Save it as .txt or .md and try again.');
  }
  const text = new TextDecoder().decode(bytes);
  const unreadable = text.split('\uFFFD').length - 1;
  if (unreadable > text.length * MAX_UNREADABLE) {
    refuse('does not look like readable text. Save it as .txt or .md and try again.');
  }
  return text;
}
