import { isRecord, parseObjectText } from '#shared/json';

/** Follows the system's proxy settings. The program reads them, as this process can't. */
export async function followSystemProxy(snapshot = process.env.KEZ_SYSTEM_PROXY): Promise<void> {
  const { default: otherwise, origins } = parseObjectText(snapshot ?? '') ?? {};
  if (!isRecord(origins)) return;
  const { followProxies } = await import('../../main/service/systemProxy');
  followProxies(async (url) => String(origins[new URL(url).origin] ?? otherwise ?? 'DIRECT'));
}
