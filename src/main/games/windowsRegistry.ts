import { outputOf } from '../processes/outputOf';
import type { Machine } from './machine';

const TIMEOUT_MS = 5000;

/** Values of the Windows registry, in this order; empty where there is none. */
export async function registryValues(
  { platform }: Machine,
  wanted: readonly (readonly [key: string, name: string])[],
): Promise<string[]> {
  if (platform !== 'win32') return wanted.map(() => '');
  const reads = wanted.map(
    ([key, name]) =>
      `[string](Get-ItemProperty -LiteralPath 'Registry::${key}' -Name '${name}' -ErrorAction SilentlyContinue).'${name}'`,
  );
  // Else the letters of other languages are lost.
  const script = ['[Console]::OutputEncoding = [Text.Encoding]::UTF8', ...reads].join('; ');
  const args = ['-NoProfile', '-NonInteractive', '-Command', script];
  const text = await outputOf('powershell.exe', args, { ms: TIMEOUT_MS }).catch(() => '');
  const lines = text.split(/\r?\n/);
  return wanted.map((_, i) => lines[i]?.trim() ?? '');
}
