import { expect, test } from 'vitest';
import { parseSignatureRows, signatureVerdict } from './signatures';

const PUBLISHER = 'CN=Kez, C=DE';
const row = (name: string, status = 'Valid', subject = PUBLISHER) => ({ name, status, subject });
const PROGRAMS = [row('kez.exe'), row('Squirrel.exe')];

test.each([
  ['passes', [row('file0'), ...PROGRAMS], 1, undefined],
  ['lacks a file', PROGRAMS, 1, 'checked 0 of 1 files'],
  ['lacks the tool', [row('Kez.exe')], 0, 'the package has no Squirrel.exe'],
  ['was changed', [...PROGRAMS, row('Kez.exe', 'HashMismatch')], 0, 'Kez.exe: HashMismatch'],
  [
    'is signed by another publisher',
    [row('Kez.exe', 'Valid', 'CN=Eve'), ...PROGRAMS],
    0,
    'signed by CN=Eve',
  ],
  ['is unsigned', [row('Kez.exe', 'Valid', ''), ...PROGRAMS], 0, 'signed by nobody'],
])('judges a package that %s', (_, rows, files, reason) => {
  expect(signatureVerdict(rows, PUBLISHER, { files, package: true })).toEqual(
    reason ? { ok: false, reason: expect.stringContaining(reason) } : { ok: true },
  );
});

test('an empty check passes nothing', () => {
  expect(signatureVerdict([], PUBLISHER, { files: 0, package: false }).ok).toBe(false);
});

test('reads the result rows of PowerShell, and ignores other output', () => {
  const output = 'Loading\r\n{"name":"Kez.exe","status":"NotSigned"}\r\n{"name":1}\r\n{broken';
  expect(parseSignatureRows(output)).toEqual([row('Kez.exe', 'NotSigned', '')]);
  expect(() => parseSignatureRows(null)).toThrow('did not run');
  expect(() => parseSignatureRows('{"error":"no such file"}')).toThrow('no such file');
});
