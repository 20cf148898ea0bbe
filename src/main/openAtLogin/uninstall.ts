import { win32 } from 'node:path';
import { execaSync } from 'execa';
import { WIN_RUN_NAME } from './loginItem';

const CURRENT_VERSION = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion';
const RUN_KEY = `${CURRENT_VERSION}\\Run`;
const APPROVED_KEY = `${CURRENT_VERSION}\\Explorer\\StartupApproved\\Run`;
const REG_MS = 3000;

/** Takes away the Windows login item, if it starts the installation in `root`. */
export function removeLoginValueForUninstall(root: string, log: (line: string) => void): void {
  if (!runValueBelongsTo(root, reg('query', RUN_KEY))) return;
  reg('delete', RUN_KEY, '/f');
  reg('delete', APPROVED_KEY, '/f');
  log('uninstall: removed the open-at-login item');
}

/** What the system's tool says of the value; nothing when there is no such value. */
function reg(action: 'query' | 'delete', key: string, ...options: string[]): string {
  const args = [action, key, '/v', WIN_RUN_NAME, ...options];
  const { failed, stdout } = execaSync('reg.exe', args, { timeout: REG_MS, reject: false });
  return failed ? '' : stdout;
}

function runValueBelongsTo(root: string, answer: string): boolean {
  const value = new RegExp(
    `^\\s*${WIN_RUN_NAME}\\s+REG_(?:EXPAND_)?SZ\\s+(?:"([^"]+)"|(\\S+))`,
    'm',
  );
  const [, quoted, bare] = value.exec(answer) ?? [];
  const program = (quoted ?? bare ?? '').toLowerCase();
  const folder = win32.normalize(root).replace(/\\+$/, '').toLowerCase();
  return program.startsWith(`${folder}\\`);
}
