import { chatgptIssuer } from '../catalogue';

const JWKS_TIMEOUT_MS = 8000;
const SKEW_SECONDS = 5;

/** What the issuer says about the user who signed in. */
export interface IdClaims {
  sub: string;
  email?: unknown;
}

/** Checks that a token is the issuer's answer to this sign-in, and returns its claims. */
export async function verifyIdToken(
  idToken: string,
  { jwks, clientId, nonce }: { jwks: string; clientId: string; nonce: string },
): Promise<IdClaims> {
  const { createRemoteJWKSet, errors, jwtVerify } = await import('jose');
  const keys = createRemoteJWKSet(new URL(jwks), { timeoutDuration: JWKS_TIMEOUT_MS });
  const { payload } = await jwtVerify(idToken, keys, {
    issuer: chatgptIssuer(),
    audience: clientId,
    algorithms: ['RS256', 'RS384', 'RS512', 'PS256', 'ES256', 'ES384'],
    clockTolerance: SKEW_SECONDS,
    requiredClaims: ['exp'],
  });
  if (payload.nonce !== nonce) {
    throw new errors.JWTClaimValidationFailed('another sign-in', payload, 'nonce');
  }
  if (!payload.sub) throw new errors.JWTClaimValidationFailed('nobody named', payload, 'sub');
  return { ...payload, sub: payload.sub };
}
