import { codeOf } from '#shared/codedError';
import type { FromBot, ToBot } from '#shared/games/botMessages';
import { followAccessToken } from '../../account/botToken';
import { getCurrentAuthState } from '../../hosted/authState';
import { getProxyJwt } from '../../hosted/proxyJwt';
import { getAccessToken, onChatgptToken } from '../../llm/chatgpt/accessToken';
import type { AccessToken } from '../../llm/chatgpt/accounts';
import { reportError } from '../../llm/chatgpt/session';
import { loggerFor } from '../../service/log';

const log = loggerFor('kez/sup');
/** A bot may keep asking if the service refuses its token. */
const REQUEST_SPACING_MS = 8000;
const ERROR_CHARS = 200;

type Post = (message: ToBot) => boolean;

/** Supplies a bot with fresh tokens for its model. */
export interface TokenSupply {
  onMessage(message: FromBot): void;
  stop(): void;
}

/** Supplies tokens for the hosted service. A development run may have one that never changes. */
export function hostedTokens(post: Post, first: string): TokenSupply {
  let latest = first;
  let askedAt = Number.NEGATIVE_INFINITY;
  let renewed = Promise.resolve(first);
  let isStopped = false;
  const sendToken = (jwt: string | null) => {
    if (isStopped) return;
    latest = jwt ?? '';
    post({ type: 'jwt', jwt });
  };
  const warn = (error: Error) => log.warn(`no new token for a bot: ${error.message}`);
  const renew = async () => {
    const refused = latest;
    const now = Date.now();
    if (now - askedAt >= REQUEST_SPACING_MS) {
      askedAt = now;
      renewed = getProxyJwt({ refused }).catch((error) => {
        warn(error);
        // The bot waits for an answer before it tells the player that the sign-in has expired.
        return refused;
      });
    }
    sendToken(await renewed);
  };

  const isSignedIn = getCurrentAuthState().kind === 'signed_in';
  const following = isSignedIn ? followAccessToken(sendToken) : undefined;
  following?.catch(warn);
  return {
    onMessage({ type }) {
      if (type === 'request-jwt') void renew();
    },
    stop() {
      isStopped = true;
      following?.then((unfollow) => unfollow()).catch(() => {});
    },
  };
}

/** Supplies tokens for the user's ChatGPT plan. */
export function chatgptTokens(post: Post, first: string): TokenSupply {
  let latest = first;
  const sendToken = ({ token, expiresAt }: AccessToken) => {
    latest = token;
    post({ type: 'chatgpt-token', token, expiresAt });
  };
  const sendRefusal = (code: string, error?: string) =>
    post({ type: 'chatgpt-token', token: null, expiresAt: null, code, ...(error && { error }) });

  const answer = async (force = false) => {
    try {
      sendToken(await getAccessToken({ refused: force ? latest : undefined }));
    } catch (error) {
      const { message } = error as Error;
      sendRefusal(codeOf(error) ?? 'CHATGPT_UNAVAILABLE', message.slice(0, ERROR_CHARS));
    }
  };
  /** Report a refusal, so that the rest of the program doesn't use the same token. */
  const noteRefusal = async (code: string) => {
    const token = await getAccessToken().catch(() => null);
    if (token) reportError({ code }, token.accountId);
  };
  const unfollow = onChatgptToken((token) => {
    if (token) sendToken(token);
    else sendRefusal('CHATGPT_SIGNED_OUT');
  });
  return {
    onMessage(message) {
      if (message.type === 'request-chatgpt-token') void answer(message.force);
      else if (message.type === 'error') void noteRefusal(message.error);
    },
    stop: unfollow,
  };
}
