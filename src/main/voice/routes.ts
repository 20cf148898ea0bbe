import { kezVoicesActive } from '#shared/voice/engines';
import { loadConfig } from '../config/store';
import { getAiBackendKind } from '../llm/backendKind';
import { getElevenLabsKey } from './keys';

/** How a line reaches ElevenLabs. */
export type Route =
  | { kind: 'direct'; key: string }
  /** Through the hosted service; `kezVoices` for those who answer with a ChatGPT account. */
  | { kind: 'proxy'; kezVoices?: true }
  | { kind: 'unconfigured' };

export const PROXY_ROUTE: Route = { kind: 'proxy' };
const KEZ_VOICES_ROUTE: Route = { kind: 'proxy', kezVoices: true };

const devKey = () => process.env.KEZ_TTS_DEV_KEY || null;

/** The user's key, where it pays for every line. */
async function resolveElevenLabsKey(): Promise<string | null> {
  // Both at once, so that both come from the same profile.
  const [kind, key] = await Promise.all([getAiBackendKind(), resolveOwnVoiceKey()]);
  return kind === 'local' ? key : devKey();
}

/** The user's key for voices of their own. */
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
  /** One of the user's own voices, paid by their own key, beside the hosted service. */
  ownKeyOnCloud: boolean;
}

/** `own` for one of the user's own voices. */
export async function resolveTtsRoute({ own }: { own: boolean }): Promise<LineRoute> {
  const [route, key] = await Promise.all([resolveSpeakRoute(), own ? resolveOwnVoiceKey() : null]);
  return route.kind === 'proxy' && key
    ? { route: { kind: 'direct', key }, ownKeyOnCloud: true }
    : { route, ownKeyOnCloud: false };
}
