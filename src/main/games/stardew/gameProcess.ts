import type { StardewGameRunning } from '#shared/stardew/install';
import { outputOf } from '../../processes/outputOf';

/** Whether a process list has the game and its mod loader. */
export function readProcesses(list: string, platform: NodeJS.Platform): StardewGameRunning {
  const isWindows = platform === 'win32';
  const has = (line: RegExp) => list.split(/\r?\n/).some((text) => line.test(text));
  const smapi = has(isWindows ? /^"StardewModdingAPI\.exe"/i : /StardewModdingAPI(?:\s|$)/);
  const game = has(
    isWindows ? /^"Stardew Valley\.exe"/i : /(?:(?:^|\/)Stardew Valley|\/StardewValley)(?:\s|$)/,
  );
  return smapi || game ? { running: true, smapi } : { running: false, smapi: null };
}

export async function findGameProcess(
  platform: NodeJS.Platform = process.platform,
): Promise<StardewGameRunning> {
  try {
    const list =
      platform === 'win32'
        ? await outputOf('tasklist', ['/FO', 'CSV', '/NH'])
        : await outputOf('ps', ['-axww', '-o', 'args=']);
    return readProcesses(list, platform);
  } catch {
    return { running: null, smapi: null };
  }
}
