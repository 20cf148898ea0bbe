const BODY_CHARS_TOLD = 500;

/** A model service's refusal, with what it said. */
export class ProviderHttpError extends Error {
  constructor(
    kind: string,
    readonly status: number,
    readonly body: string,
  ) {
    super(`${kind} API ${status}: ${body.slice(0, BODY_CHARS_TOLD)}`);
  }
}

export async function postJson(
  kind: string,
  url: string | URL,
  body: object,
  { headers, signal }: { headers?: Record<string, string>; signal: AbortSignal },
): Promise<Response> {
  const response = await fetch(url, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    body: JSON.stringify(body),
    signal,
  });
  if (response.ok) return response;
  throw new ProviderHttpError(kind, response.status, await response.text().catch(() => ''));
}
