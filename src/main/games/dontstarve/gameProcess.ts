import { outputOf } from '../../processes/outputOf';

const NAMES = /^dontstarve_steam(_x64)?(\.exe)?$/i;

const POWERSHELL = `Get-CimInstance Win32_Process -Filter "Name like 'dontstarve_steam%'" | ForEach-Object { $_.Name + '|' + $_.CreationDate.ToString('o') }`;

interface GameProcess {
  running: boolean;
  /** In milliseconds since 1970. `undefined` if unknown. */
  startedAt?: number;
}

const startedAt = (text: string): GameProcess => {
  const time = Date.parse(text);
  return Number.isNaN(time) ? { running: true } : { running: true, startedAt: time };
};

/** Reads lines such as "Name.exe|2027-01-01T12:00:00.0000000+01:00". */
export function readWindowsProcesses(text: string): GameProcess {
  for (const line of text.split(/\r?\n/)) {
    const [name = '', created = ''] = line.split('|');
    if (NAMES.test(name.trim())) return startedAt(created.trim());
  }
  return { running: false };
}

/** Reads lines such as "Fri Jan  1 12:00:00 2027 /path/to/dontstarve_steam -skip_intro". */
export function readUnixProcesses(text: string): GameProcess {
  for (const line of text.split('\n')) {
    const [, time = '', command = ''] = /^\s*((?:\S+\s+){5})(.*)$/.exec(line) ?? [];
    // Linux cuts off process names, so search the whole command.
    const program = command.split(/[\\/]/).find((part) => NAMES.test(part.split(' ')[0] ?? ''));
    if (program) return startedAt(time.replace(/\s+/g, ' ').trim());
  }
  return { running: false };
}

/** Finds the running game. If that fails, reports it as not running. */
export async function findGameProcess(platform: NodeJS.Platform): Promise<GameProcess> {
  try {
    if (platform === 'win32') {
      const args = ['-NoProfile', '-NonInteractive', '-Command', POWERSHELL];
      return readWindowsProcesses(await outputOf('powershell', args));
    }
    return readUnixProcesses(await outputOf('ps', ['-axww', '-o', 'lstart=,args=']));
  } catch {
    return { running: false };
  }
}
