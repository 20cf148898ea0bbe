import { parseObjectText } from '#shared/json';
import { limitedFetch } from '../../models/http';
import { chatgptIssuer, openaiUrl } from '../catalogue';

const DISCOVERY_TIMEOUT_MS = 8000;

export const CHATGPT_AGENT_NAME = 'Kez';
/** What an installation calls itself before the issuer has given it a name. */
export const CHATGPT_DYNAMIC_CLIENT_ID = 'dynamic_agent_client';
/** Without it an account's tokens can't ask a model. */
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

/** Where the issuer does what, by its own word or else by custom. Never rejects. */
export async function discoverEndpoints(): Promise<Endpoints> {
  const issuer = chatgptIssuer();
  const told = await readDiscovery(issuer);
  const found = (name: string) => safeAddress(told[name], issuer);
  return {
    authorization: found('authorization_endpoint') ?? `${issuer}/api/accounts/authorize`,
    token: found('token_endpoint') ?? `${issuer}/api/accounts/oauth/token`,
    jwks: found('jwks_uri') ?? `${issuer}/.well-known/jwks.json`,
    revocation: found('revocation_endpoint') ?? null,
  };
}

async function readDiscovery(issuer: string): Promise<Record<string, unknown>> {
  try {
    const signal = AbortSignal.timeout(DISCOVERY_TIMEOUT_MS);
    const response = await limitedFetch(`${issuer}/.well-known/openid-configuration`, { signal });
    const told = response.ok ? parseObjectText(await response.text()) : undefined;
    return told?.issuer === issuer ? told : {};
  } catch {
    return {};
  }
}

/** Tokens travel encrypted only; the issuer's own address may be that of a local one. */
function safeAddress(address: unknown, issuer: string): string | undefined {
  if (typeof address !== 'string' || !URL.canParse(address)) return undefined;
  const { protocol, origin } = new URL(address);
  return protocol === 'https:' || origin === issuer ? address : undefined;
}
