import { isRecord, parseObjectText } from '#shared/json';

/** Has this process reach the internet as the system's proxy settings say; only the program can ask them. */
export async function followSystemProxy(snapshot = process.env.KEZ_SYSTEM_PROXY): Promise<void> {
  const { default: otherwise, origins } = parseObjectText(snapshot ?? '') ?? {};
  if (!isRecord(origins)) return;
  const { followProxies } = await import('../../main/service/systemProxy');
  followProxies(async (url) => String(origins[new URL(url).origin] ?? otherwise ?? 'DIRECT'));
}
