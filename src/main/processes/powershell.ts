import { win32 } from 'node:path';

/** Returns the path of Windows' own PowerShell. Another version may come first on the `PATH`. */
export const powershellPath = (): string =>
  win32.join(
    process.env.SystemRoot || process.env.windir || 'C:\\Windows',
    'System32\\WindowsPowerShell\\v1.0\\powershell.exe',
  );
