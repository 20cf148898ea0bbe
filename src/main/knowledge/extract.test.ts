import { strToU8, type Zippable, zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { extractKnowledgeText } from './extract';

const text = (content: string, name = 'C:\\notes\\About me.md') =>
  extractKnowledgeText(name, Buffer.from(content));
const docx = (files: Zippable, level: 0 | 6 = 6) =>
  extractKnowledgeText('story.docx', zipSync(files, { level }));
const document = (xml: string) => ({
  'word/styles.xml': strToU8('<w:p/>'),
  'word/document.xml': strToU8(xml),
});
const UNREADABLE = 'This .docx file could not be read. Save it as .txt or .md and try again.';

test('invisible characters are removed from a text, and a long text is cut', () => {
  expect(text('\uFEFFI like\u200B tea.\r\n\r\n\r\n\r\nA lot.\u0007')).toEqual({
    title: 'About me',
    content: 'I like tea.\n\nA lot.',
  });
  const { content } = text('ü'.repeat(35_000));
  expect(Buffer.byteLength(content)).toBeLessThanOrEqual(65_536);
  expect(content).toMatch(/ü\n\n\[truncated: file exceeded the knowledge size limit\]$/);
});

test.each([
  ['a.txt', Buffer.alloc(0), '"a.txt" is empty.'],
  ['a.txt', Buffer.alloc(10_000_000, 'a'), '"a.txt" is larger than 512 KB. Split it'],
  ['a.txt', Buffer.from('a\0b'), '"a.txt" looks like a binary file'],
  ['a.txt', Buffer.from([...Buffer.from('abcdefghi'), 0xff]), 'does not look like readable text'],
  ['a.txt', Buffer.from(' \n'), 'contains no readable text.'],
  ['a.DOC', Buffer.from('a'), 'is a legacy .doc file'],
  ['a.pdf', Buffer.from('a'), 'is not a supported type'],
  ['a.docx', Buffer.from('a'), UNREADABLE],
])('%s is refused with a message for the user', (name, bytes, why) => {
  expect(() => extractKnowledgeText(name, bytes)).toThrow(why);
});

test.each([0, 6] as const)('reads the paragraphs of a Word document (level %i)', (level) => {
  const xml =
    '<w:p w:id="1"><w:r><w:t>one</w:t><w:tab/><w:t>two</w:t></w:r></w:p><w:p>&amp;lt; &#x41;&#99999999;&#7;</w:p>';
  expect(docx(document(xml), level).content).toBe('one\ttwo\n&lt; A');
});

test('deleted text and field codes in a Word document are left out', () => {
  const xml =
    '<w:p><w:r><w:t>I live in </w:t></w:r><w:del w:id="1"><w:r><w:delText xml:space="preserve">Paris</w:delText></w:r></w:del><w:ins w:id="2"><w:r><w:t>Rome</w:t></w:r></w:ins><w:r><w:instrText> PAGE </w:instrText></w:r></w:p>';
  expect(docx(document(xml)).content).toBe('I live in Rome');
});

test('a tag that never closes doesn’t slow down reading', () => {
  const begun = performance.now();
  expect(docx(document(`a<${'a'.repeat(1_000_000)}`)).content).toMatch(/^a<aaa/);
  expect(performance.now() - begun).toBeLessThan(5000);
});

test('a Word document that is damaged, has no text or is too large is refused', () => {
  const whole = zipSync(document('<w:p>hello</w:p>'.repeat(9000)));
  expect(() => extractKnowledgeText('a.docx', whole.subarray(0, whole.length / 2))).toThrow(
    UNREADABLE,
  );
  expect(() => docx({ 'word/other.xml': strToU8('a') })).toThrow(UNREADABLE);
  // Zeros compress well: this small file would unpack to 20 MB.
  expect(() => docx({ 'word/document.xml': new Uint8Array(20_000_000) })).toThrow(UNREADABLE);
});
