import { outputOf } from '../processes/outputOf';
import type { Machine } from './machine';

/** Returns registry values in the requested order. Missing ones are empty. */
export async function registryValues(
  { platform }: Machine,
  requested: readonly (readonly [key: string, name: string])[],
): Promise<string[]> {
  if (platform !== 'win32') return requested.map(() => '');
  const reads = requested.map(
    ([key, name]) =>
      `[string](Get-ItemProperty -LiteralPath 'Registry::${key}' -Name '${name}' -ErrorAction SilentlyContinue).'${name}'`,
  );
  // Otherwise PowerShell garbles non-ASCII letters.
  const script = ['[Console]::OutputEncoding = [Text.Encoding]::UTF8', ...reads].join('; ');
  const args = ['-NoProfile', '-NonInteractive', '-Command', script];
  const text = await outputOf('powershell.exe', args).catch(() => '');
  const lines = text.split(/\r?\n/);
  return requested.map((_, i) => lines[i]?.trim() ?? '');
}
