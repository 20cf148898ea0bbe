import { expect, test } from 'vitest';
import { parseSignatureRows, signatureVerdict } from './signatures';

const PUBLISHER = 'Kez GmbH';
const row = (name: string, status = 'Valid', subject = 'CN=Kez GmbH, L=Berlin') => ({
  name,
  status,
  subject,
});
const OWN = row('file0');
const PROGRAMS = [row('kez.exe'), row('Squirrel.exe')];
const FAILURE = { error: 'the disk is full' };

test.each([
  ['passes', [OWN, row('file1'), ...PROGRAMS], 2, undefined],
  [
    'is signed with a renewed certificate',
    [OWN, row('Kez.exe', 'Valid', 'CN=Kez GmbH, L=Hamburg'), ...PROGRAMS],
    1,
    undefined,
  ],
  ['lacks a file', [OWN, ...PROGRAMS], 2, 'checked 1 of 2 files'],
  ['lacks the tool', [OWN, row('Kez.exe')], 1, 'the package has no Squirrel.exe'],
  ['was changed', [OWN, ...PROGRAMS, row('Kez.exe', 'HashMismatch')], 1, 'Kez.exe: HashMismatch'],
  [
    'is signed by another publisher',
    [OWN, row('Kez.exe', 'Valid', 'CN=Eve'), ...PROGRAMS],
    1,
    'signed by CN=Eve',
  ],
  ['is unsigned', [OWN, row('Kez.exe', 'Valid', ''), ...PROGRAMS], 1, 'signed by nobody'],
  ['was changed, before a failure', [OWN, row('Kez.exe', 'HashMismatch'), FAILURE], 1, 'Mismatch'],
])('judges a package that %s', (_, rows, files, reason) => {
  expect(signatureVerdict(rows, PUBLISHER, { files, package: true })).toEqual(
    reason ? { ok: false, reason: expect.stringContaining(reason) } : { ok: true },
  );
});

test.each([
  ['PowerShell gives no answer', [], 'no answer'],
  ['the check fails', [OWN, FAILURE], 'the disk is full'],
  [
    'the computer refuses even the running program',
    [row('file0', 'UnknownError'), row('Kez.exe', 'UnknownError')],
    'file0: UnknownError',
  ],
])('a package passes if %s', (_, rows, reason) => {
  expect(signatureVerdict(rows, PUBLISHER, { files: 1, package: true })).toEqual({
    ok: true,
    skipped: expect.stringContaining(reason),
  });
});

test('reads the result rows of PowerShell, and ignores other output', () => {
  const output = 'Loading\r\n{"name":"Kez.exe","status":"NotSigned"}\r\n{"name":1}\r\n{broken';
  expect(parseSignatureRows(output)).toEqual([row('Kez.exe', 'NotSigned', '')]);
});
