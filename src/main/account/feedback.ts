import type { FeedbackSubmitArgs, ReportSubmitArgs } from '#shared/ipc/arguments';
import { isRecord } from '#shared/json';
import { currentSession } from '../hosted/client';
import { hostedApiUrl } from '../hosted/hosted';
import { isLate } from '../service/reach';
import { request } from '../service/request';
import { capture } from '../telemetry/analytics';

type Failure = { ok: false; code: string; status?: number; reason?: string };

/** Sends the user's message to the team, and tracks whether it arrived. */
export async function submitFeedback(args: FeedbackSubmitArgs): Promise<{ ok: true } | Failure> {
  const { body, email, form, gameHintShown } = args;
  const formProps = form && { form, game_hint_shown: gameHintShown === true };
  const failed = (code: string, status?: number, reason?: string) =>
    capture('feedback_failed', {
      code,
      status: status ?? null,
      reason: reason ?? null,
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
  const sent = await send('/feedback', body);
  if (!sent.ok) return sent;
  const { status, json } = sent;
  if (isRecord(json) && json.ok === true) return { ok: true };
  const reason = json === undefined ? 'bad_body' : 'not_ok_body';
  return { ok: false, code: 'PROXY_NETWORK', status, reason };
}

/** Reports another user's companion. */
export async function submitReport(
  args: ReportSubmitArgs,
): Promise<{ ok: true } | { ok: false; code: string }> {
  const sent = await send('/report', args);
  capture('report_submitted');
  return sent.ok ? { ok: true } : { ok: false, code: sent.code };
}

/** Sends a message to the hosted API. Returns its answer, or the reason for a failure. */
async function send(
  path: string,
  body: object,
): Promise<{ ok: true; status: number; json: unknown } | Failure> {
  const session = await currentSession();
  if (!session) return { ok: false, code: 'PROXY_NO_SESSION' };
  const { accessToken } = session;
  try {
    const { ok, status, json } = await request(hostedApiUrl() + path, { accessToken, body });
    if (ok) return { ok, status, json };
    return status === 429
      ? { ok: false, code: 'PROXY_RATE_LIMITED', status }
      : { ok: false, code: 'PROXY_NETWORK', status, reason: 'http_error' };
  } catch (error) {
    const reason = isLate(error) ? 'timeout' : 'fetch_failed';
    return { ok: false, code: 'PROXY_NETWORK', reason };
  }
}
