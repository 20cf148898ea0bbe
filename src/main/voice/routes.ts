import { kezVoicesActive } from '#shared/voice/engines';
import { loadConfig } from '../config/store';
import { getAiBackendKind } from '../llm/backendKind';
import { getElevenLabsKey } from './keys';

/** How to send a line to ElevenLabs. */
export type Route =
  | { kind: 'direct'; key: string }
  /**
   * Through the hosted service. `kezVoices` is for users who chat through their ChatGPT account.
   */
  | { kind: 'proxy'; kezVoices?: true }
  | { kind: 'unconfigured' };

export const PROXY_ROUTE: Route = { kind: 'proxy' };
const KEZ_VOICES_ROUTE: Route = { kind: 'proxy', kezVoices: true };

const devKey = () => process.env.KEZ_TTS_DEV_KEY || null;

/** Returns the user's key if it pays for all lines. */
async function resolveElevenLabsKey(): Promise<string | null> {
  // Read both at once, so that both belong to the same profile.
  const [kind, key] = await Promise.all([getAiBackendKind(), resolveOwnVoiceKey()]);
  return kind === 'local' ? key : devKey();
}

/** Returns the key for the user's own voices. */
export const resolveOwnVoiceKey = async (): Promise<string | null> =>
  devKey() ?? getElevenLabsKey().catch(() => null);

export async function resolveElevenLabsRoute(): Promise<Route> {
  const [kind, key] = await Promise.all([
    getAiBackendKind().catch(() => 'local'),
    resolveElevenLabsKey().catch(() => null),
  ]);
  if (key) return { kind: 'direct', key };
  return kind === 'local' ? { kind: 'unconfigured' } : PROXY_ROUTE;
}

const kezVoicesSelected = (): Promise<boolean> =>
  loadConfig().then(
    (config) => kezVoicesActive(config),
    () => false,
  );

export const resolveSpeakRoute = async (): Promise<Route> =>
  (await kezVoicesSelected()) ? KEZ_VOICES_ROUTE : resolveElevenLabsRoute();

interface LineRoute {
  route: Route;
  /** The user's own key pays for this line, although the others use the hosted service. */
  ownKeyOnCloud: boolean;
}

/** Returns the route for a line. `own` means one of the user's own voices. */
export async function resolveTtsRoute({ own }: { own: boolean }): Promise<LineRoute> {
  const [route, key] = await Promise.all([resolveSpeakRoute(), own ? resolveOwnVoiceKey() : null]);
  return route.kind === 'proxy' && key
    ? { route: { kind: 'direct', key }, ownKeyOnCloud: true }
    : { route, ownKeyOnCloud: false };
}
