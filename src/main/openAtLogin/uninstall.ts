import { win32 } from 'node:path';
import koffi from 'koffi';
import { WIN_RUN_NAME } from './loginItem';

const CURRENT_VERSION = 'Software\\Microsoft\\Windows\\CurrentVersion';
const RUN_KEY = `${CURRENT_VERSION}\\Run`;
const APPROVED_KEY = `${CURRENT_VERSION}\\Explorer\\StartupApproved\\Run`;

// Declared as in the Windows documentation.
const advapi32 = koffi.load('advapi32.dll');
const getValue = advapi32.func(
  'int32 RegGetValueW(intptr_t, str16, str16, uint32, void *, _Out_ uint8 *, _Inout_ uint32 *)',
);
const deleteValue = advapi32.func('int32 RegDeleteKeyValueW(intptr_t, str16, str16)');

const CURRENT_USER = -0x7fff_ffff;
const STRING = 2;
const MAX_BYTES = 4096;

/** Removes the Windows login item if it starts the installation in `root`. */
export function removeLoginValueForUninstall(root: string, log: (line: string) => void): void {
  if (!belongsTo(root, loginCommand())) return;
  for (const key of [RUN_KEY, APPROVED_KEY]) deleteValue(CURRENT_USER, key, WIN_RUN_NAME);
  log('uninstall: removed the open-at-login item');
}

/** Returns the command of the login item, or '' if there is none. */
function loginCommand(): string {
  const text = Buffer.alloc(MAX_BYTES);
  const size = [text.length];
  const failure = getValue(CURRENT_USER, RUN_KEY, WIN_RUN_NAME, STRING, null, text, size);
  // Remove the terminating zero.
  return failure ? '' : text.toString('utf16le', 0, size[0]).replace(/\0+$/, '');
}

function belongsTo(root: string, command: string): boolean {
  const [, quoted, bare] = /^\s*(?:"([^"]+)"|(\S+))/.exec(command) ?? [];
  const program = (quoted ?? bare ?? '').toLowerCase();
  const folder = win32.normalize(root).replace(/\\+$/, '').toLowerCase();
  return program.startsWith(`${folder}\\`);
}
