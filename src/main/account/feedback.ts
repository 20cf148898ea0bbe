import type { FeedbackSubmitArgs, ReportSubmitArgs } from '#shared/ipc/arguments';
import { isRecord } from '#shared/json';
import { currentSession } from '../hosted/client';
import { hostedApiUrl } from '../hosted/hosted';
import { capture } from '../telemetry/analytics';

const TIMEOUT_MS = 15_000;

type Failure = { ok: false; code: string; status?: number; reason?: string };

/** Sends what the user wrote to the makers, and tells analytics whether it arrived. */
export async function submitFeedback(args: FeedbackSubmitArgs): Promise<{ ok: true } | Failure> {
  const { body, email, form, gameHintShown } = args;
  const formProps = form && { form, game_hint_shown: gameHintShown === true };
  const failed = (code: string, status?: number, reason?: string) =>
    capture('feedback_failed', {
      ...{ code, status: status ?? null, reason: reason ?? null },
      ...formProps,
    });
  try {
    const result = await sendFeedback({ body, email });
    if (result.ok) capture('feedback_submitted', formProps);
    else failed(result.code, result.status, result.reason);
    return result;
  } catch (error) {
    failed('EXCEPTION', undefined, 'exception');
    throw error;
  }
}

async function sendFeedback(
  body: Pick<FeedbackSubmitArgs, 'body' | 'email'>,
): Promise<{ ok: true } | Failure> {
  const sent = await post('/feedback', body);
  if (!(sent instanceof Response)) return sent;
  const fail = (reason: string): Failure => ({
    ...{ ok: false, code: 'PROXY_NETWORK', status: sent.status, reason },
  });
  try {
    const answer: unknown = await sent.json();
    return isRecord(answer) && answer.ok === true ? { ok: true } : fail('not_ok_body');
  } catch {
    return fail('bad_body');
  }
}

/** Reports a companion that somebody else made. */
export async function submitReport(
  args: ReportSubmitArgs,
): Promise<{ ok: true } | { ok: false; code: string }> {
  const sent = await post('/report', args);
  capture('report_submitted');
  return sent instanceof Response ? { ok: true } : { ok: false, code: sent.code };
}

/** What the hosted API answered when it took the message, or why it didn't. */
async function post(path: string, body: object): Promise<Response | Failure> {
  const session = await currentSession();
  if (!session) return { ok: false, code: 'PROXY_NO_SESSION' };
  const signal = AbortSignal.timeout(TIMEOUT_MS);
  try {
    const response = await fetch(hostedApiUrl() + path, {
      method: 'POST',
      headers: {
        authorization: `Bearer ${session.accessToken}`,
        'content-type': 'application/json',
        accept: 'application/json',
      },
      body: JSON.stringify(body),
      signal,
    });
    const { ok, status } = response;
    if (ok) return response;
    return status === 429
      ? { ok: false, code: 'PROXY_RATE_LIMITED', status }
      : { ok: false, code: 'PROXY_NETWORK', status, reason: 'http_error' };
  } catch {
    return {
      ok: false,
      code: 'PROXY_NETWORK',
      reason: signal.aborted ? 'timeout' : 'fetch_failed',
    };
  }
}
