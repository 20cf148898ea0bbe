import { codeOf } from '#shared/codedError';
import { errorMessageOf } from '#shared/ipc/rejection';

const DEEPEST = 5;
const MAX_MEMBERS = 8;

/** How the system, the HTTP client and TLS name a server that can't be reached, or is lost midway. */
const UNREACHED = new RegExp(
  `^(${[
    'OUT_OF_REACH|CLOUD_SYNC_TIMEOUT|CHATGPT_OAUTH_NETWORK',
    'ECONN(REFUSED|RESET|ABORTED)|E(HOST|NET)UNREACH|ENETDOWN|ENOTFOUND|EAI_AGAIN|EPIPE|E(SOCKET)?TIMEDOUT',
    'UND_ERR_(.*TIMEOUT|SOCKET|CLOSED|DESTROYED|PRX_.*|SOCKS5.*)',
    // Whoever stands in between answers in the server's place, as a hotel's sign-in page does.
    'CERT_.*|DEPTH_ZERO_.*|SELF_SIGNED_.*|UNABLE_TO_(GET|VERIFY)_.*|ERR_(TLS|SSL)_.*',
  ].join('|')})$`,
);

interface Link {
  code?: unknown;
  name?: unknown;
  status?: unknown;
  cause?: unknown;
  errors?: unknown;
}

/** An error, what caused it and what it gathers. */
function* linksOf(thrown: unknown, depth = 0, seen = new Set<unknown>()): Generator<Link> {
  if (typeof thrown !== 'object' || thrown === null || depth > DEEPEST || seen.has(thrown)) return;
  seen.add(thrown);
  const link: Link = thrown;
  yield link;
  const members = Array.isArray(link.errors) ? link.errors.slice(0, MAX_MEMBERS) : [];
  for (const next of [link.cause, ...members]) yield* linksOf(next, depth + 1, seen);
}

export const codesOf = (thrown: unknown): string[] =>
  [...linksOf(thrown)].flatMap(({ code }) =>
    typeof code === 'string' && code ? code.toUpperCase() : [],
  );

/** Whether the network is gone, or the server: nobody said no, since nobody was there to say it. */
export const isOutOfReach = (error: unknown): boolean =>
  codesOf(error).some((code) => UNREACHED.test(code));

/** Whether somebody here gave up waiting for the answer. */
export const isLate = (error: unknown): boolean =>
  [...linksOf(error)].some(
    ({ name, code }) => name === 'TimeoutError' || name === 'AbortError' || code === 'LLM_TIMEOUT',
  );

/** Whether the very same request may work later: nobody answered, or only that they can't just now. */
export const mayWorkLater = (error: unknown): boolean =>
  isOutOfReach(error) ||
  isLate(error) ||
  [...linksOf(error)].some(
    ({ status }) =>
      status === 408 || status === 429 || (Number(status) >= 500 && Number(status) < 600),
  );

/** What a page is told of a failure: it knows by the code that the network is what failed. */
export function messageFor(error: unknown): string {
  const message = errorMessageOf(error);
  return isOutOfReach(error) && codeOf(error) !== 'OUT_OF_REACH'
    ? `OUT_OF_REACH: ${message}`
    : message;
}
