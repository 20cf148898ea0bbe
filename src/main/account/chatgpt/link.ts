import type { ChatgptLinkResult, ChatgptLoginStatus, ChatgptUnlinkResult } from '#shared/account';
import { signedInUserId } from '../../hosted/authState';
import { currentSession, type HostedSession } from '../../hosted/client';
import type { ChatgptLogin } from '../../llm/chatgpt/authorizeInBrowser';
import { discardLogin } from '../../llm/chatgpt/signIn';
import { currentUserId } from '../../profile/scope';
import { logger } from '../../service/log';
import { beginAttempt, pendingCode } from './attempt';
import { signInInBrowser } from './browserSignIn';
import { keepAccount } from './plan';
import { clearRegistration, loadRegistration, rememberLogin } from './registration';
import { callChatgptAuth, cancelled, type Failed, fail, notSignedIn, refusalOf } from './service';

/** Lets the user sign in to the current account with a ChatGPT identity. */
export async function linkChatgpt(): Promise<ChatgptLinkResult> {
  const session = await currentSession().catch(() => null);
  if (!session) return notSignedIn;
  const isCurrent = beginAttempt();
  const signedIn = await signInInBrowser({ isCurrent });
  if ('failed' in signedIn) return signedIn.failed;
  const { login } = signedIn;
  const linked = await linkIdentity(login, session);
  if (!linked.ok || currentUserId() !== session.userId) {
    void discardLogin(login);
    return linked.ok ? cancelled : linked;
  }
  const adopted = await keepAccount(login, { isOffered: true });
  const planEnabled = adopted.ok && adopted.planEnabled;
  await rememberLogin(login, session.userId);
  const { email } = login.claims;
  return { ok: true, planEnabled, email: typeof email === 'string' ? email : null };
}

/** Links the identity in the hosted API, if the account of `requester` is still signed in. */
export async function linkIdentity(
  { clientId, tokens }: ChatgptLogin,
  requester: HostedSession,
): Promise<{ ok: true; userId: string } | Failed> {
  // The old token may have expired while the user was in the browser.
  const session = (await currentSession().catch(() => null)) ?? requester;
  if (session.userId !== requester.userId) return cancelled;
  const answer = await callChatgptAuth(
    'link',
    { id_token: tokens.id_token, client_id: clientId },
    { accessToken: session.accessToken },
  );
  const isLinked = answer.status === 200 && answer.body.status === 'linked';
  return isLinked ? { ok: true, userId: session.userId } : refusalOf(answer);
}

/** Unlinks the ChatGPT identity. Companions can still use its plan. */
export async function unlinkChatgpt(): Promise<ChatgptUnlinkResult> {
  const session = await currentSession().catch(() => null);
  if (!session) return notSignedIn;
  const answer = await callChatgptAuth('unlink', {}, { accessToken: session.accessToken });
  const { status, body } = answer;
  if (status === 404) return fail('unavailable', 'Unlinking is not available yet');
  if (status !== 200 || body.status !== 'unlinked') return refusalOf(answer);
  if ((await loadRegistration())?.user_id === session.userId) {
    await clearRegistration().catch((error: Error) =>
      logger.warn(`chatgpt-login: could not forget the registration: ${error.message}`),
    );
  }
  const removed = body.removed === true;
  logger.info(`chatgpt-login: unlinked (${removed ? 'link removed' : 'no link on the server'})`);
  return { ok: true, removed };
}

/** Returns the stored state, without asking the server. */
export async function chatgptLoginStatus(): Promise<ChatgptLoginStatus> {
  const userId = signedInUserId();
  const registration = userId ? await loadRegistration() : null;
  const linked = registration !== null && registration.user_id === userId;
  return {
    linked,
    email: linked ? registration.email : null,
    awaitingCode: pendingCode() !== undefined,
  };
}
