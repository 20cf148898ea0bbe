import { isRecord, parseObjectText } from '#shared/json';
import { followProxies } from '../../main/service/systemProxy';

/** Has this process reach the internet as the system's proxy settings say; only the program can ask them. */
export function followSystemProxy(snapshot = process.env.KEZ_SYSTEM_PROXY): void {
  const { default: otherwise, origins } = parseObjectText(snapshot ?? '') ?? {};
  if (!isRecord(origins)) return;
  followProxies(async (url) => String(origins[new URL(url).origin] ?? otherwise ?? 'DIRECT'));
}
