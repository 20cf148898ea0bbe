import { hostedApiUrl } from '../../hosted/hosted';
import { PROXY_ROUTE, resolveSpeakRoute } from '../routes';
import { elevenLabsUrl } from '../services';

const MIN_INTERVAL_MS = 3000;
const TIMEOUT_MS = 3000;

let last = 0;

/** Opens the connection in advance for a line that will soon be spoken. Returns at once. */
export function prewarmTts(): void {
  if (Date.now() - last < MIN_INTERVAL_MS) return;
  last = Date.now();
  void connect().catch(() => {});
}

async function connect(): Promise<void> {
  const { kind } = await resolveSpeakRoute().catch(() => PROXY_ROUTE);
  if (kind === 'unconfigured') return;
  const { origin } = new URL(kind === 'direct' ? elevenLabsUrl() : hostedApiUrl());
  await fetch(origin, { method: 'HEAD', signal: AbortSignal.timeout(TIMEOUT_MS) });
}
