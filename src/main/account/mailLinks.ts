import { SESSION_KEY, sessionStore } from '../hosted/sessionStore';
import {
  createReturnServer,
  listenOnLoopback,
  type ReturnPage,
  stopHttpServer,
} from '../service/browserReturn';
import { onProgramEnd } from '../service/endings';
import { logger } from '../service/log';
import { revealMainWindow } from '../windows/reveal';
import { authCall } from './authCall';

const PORT = 54_321;
const PATH = '/auth/callback';
const PROOF_KEY = `${SESSION_KEY}-code-verifier`;

/** The target of links in the backend's mails. The backend accepts only this address. */
export const MAIL_LINK_URL = `http://127.0.0.1:${PORT}${PATH}`;

const signedIn: ReturnPage = {
  title: 'Signed in - Kez',
  heading: "You're signed in.",
  text: 'You can close this tab and return to Kez.',
};
const recovery: ReturnPage = {
  title: 'Reset your password - Kez',
  heading: 'Almost there.',
  text: 'Return to Kez to choose a new password.',
};
const failed: ReturnPage = {
  status: 400,
  title: 'Sign-in failed - Kez',
  heading: 'Sign-in failed.',
  text: 'The link may have expired. Please return to Kez and request a new sign-in.',
};

/** Handles links from the backend's mails while the program runs. */
export async function answerMailLinks(port = PORT): Promise<number> {
  const server = createReturnServer(PATH, answer);
  const usedPort = await listenOnLoopback(server, port);
  onProgramEnd('servers', 'mail links', () => stopHttpServer(server));
  logger.info(`auth loopback callback listening on port ${usedPort}`);
  return usedPort;
}

async function answer(query: URLSearchParams): Promise<ReturnPage> {
  const error = query.get('error_code') ?? query.get('error');
  if (error !== null) return refuse(/^\w{1,48}$/.test(error) ? error : 'other');
  // Sign-ins with a `state` return to another address.
  if (query.has('state')) return refuse('unexpected state');
  const code = query.get('code');
  if (!code) return refuse('no code');
  // Redeem one link at a time: all use the same `PROOF_KEY`.
  const page = redeeming.then(() => redeem(code));
  redeeming = page.catch(() => {});
  return page;
}

let redeeming: Promise<unknown> = Promise.resolve();
/** The last successful code. Users may click a link twice, and browsers may reload its tab. */
let redeemed: { code: string; page: ReturnPage } | undefined;

/** Redeems a link's code. The stored proof shows that the mail was requested on this device. */
async function redeem(code: string): Promise<ReturnPage> {
  if (redeemed?.code === code) return redeemed.page;
  const proof = await sessionStore.getItem(PROOF_KEY);
  if (!proof) return refuse('no mail was asked for');
  const { data, failure } = await authCall((auth) => auth.exchangeCodeForSession(code));
  if (failure) {
    // The client deletes the proof even for the link of an older mail. Restore it for the newest
    // one.
    await sessionStore.setItem(PROOF_KEY, proof).catch(() => {});
    return refuse(failure.message);
  }
  revealMainWindow('sign_in');
  const isRecovery = 'redirectType' in data && data.redirectType === 'recovery';
  const page = isRecovery ? recovery : signedIn;
  redeemed = { code, page };
  return page;
}

function refuse(reason: string): ReturnPage {
  logger.warn(`a mail's link was refused: ${reason}`);
  return failed;
}
