import { parseObjectText } from '#shared/json';
import { limitedFetch } from '../../models/http';
import { chatgptIssuer, openaiUrl } from '../catalogue';

const DISCOVERY_TIMEOUT_MS = 8000;

export const CHATGPT_AGENT_NAME = 'Kez';
/** The name of an installation until the issuer gives it one. */
export const CHATGPT_DYNAMIC_CLIENT_ID = 'dynamic_agent_client';
/** Without this scope, an account's tokens can't be used to ask a model. */
export const CHATGPT_PLAN_SCOPE = 'chatgpt.tokens.use.direct';
export const CHATGPT_SCOPES = [
  'openid',
  'profile',
  'email',
  'offline_access',
  'resource.invoke',
  CHATGPT_PLAN_SCOPE,
];

/** The API that the tokens are for. */
export const chatgptApi = () => `${openaiUrl()}/v1`;

export interface Endpoints {
  authorization: string;
  token: string;
  jwks: string;
  revocation: string | null;
}

/** Returns the addresses that the issuer publishes, or else its usual ones. Never rejects. */
export async function discoverEndpoints(): Promise<Endpoints> {
  const issuer = chatgptIssuer();
  const published = await readDiscovery(issuer);
  const endpoint = (name: string) => safeAddress(published[name], issuer);
  return {
    authorization: endpoint('authorization_endpoint') ?? `${issuer}/api/accounts/authorize`,
    token: endpoint('token_endpoint') ?? `${issuer}/api/accounts/oauth/token`,
    jwks: endpoint('jwks_uri') ?? `${issuer}/.well-known/jwks.json`,
    revocation: endpoint('revocation_endpoint') ?? null,
  };
}

async function readDiscovery(issuer: string): Promise<Record<string, unknown>> {
  try {
    const signal = AbortSignal.timeout(DISCOVERY_TIMEOUT_MS);
    const response = await limitedFetch(`${issuer}/.well-known/openid-configuration`, { signal });
    const published = response.ok ? parseObjectText(await response.text()) : undefined;
    return published?.issuer === issuer ? published : {};
  } catch {
    return {};
  }
}

/** Accepts encrypted addresses, and the issuer's own, which is unencrypted only in local tests. */
function safeAddress(address: unknown, issuer: string): string | undefined {
  if (typeof address !== 'string' || !URL.canParse(address)) return undefined;
  const { protocol, origin } = new URL(address);
  return protocol === 'https:' || origin === issuer ? address : undefined;
}
