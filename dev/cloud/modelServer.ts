import { errorBody, type MessagesRequest } from './messages';

/** Long enough for a busy machine. Where nothing listens, the search ends at once. */
const SEARCH_MS = 20_000;

/** A local server, such as Ollama, that supports the Messages API. */
interface ModelServer {
  model: string;
  /** Returns `undefined` if the server can't answer. */
  ask(request: MessagesRequest, signal: AbortSignal): Promise<Response | undefined>;
}

export async function findModelServer(address: string): Promise<ModelServer | undefined> {
  const model = await firstModel(address);
  if (!model) return undefined;
  return {
    model,
    async ask(request, signal) {
      // Tools without a schema run on the hosted service itself. If it refuses them, the program
      // uses its own.
      const missing = request.tools?.find((tool) => !('input_schema' in tool));
      if (missing) {
        const words = `The local model has no ${'name' in missing ? missing.name : missing.type}.`;
        return Response.json(errorBody(400, words), { status: 400 });
      }
      const response = await fetch(`${address}/v1/messages`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ ...request, model }),
        signal,
      }).catch(() => undefined);
      if (!response?.ok) return undefined;
      const type = response.headers.get('content-type') ?? 'application/json';
      return new Response(response.body, { headers: { 'content-type': type } });
    },
  };
}

async function firstModel(address: string): Promise<string | undefined> {
  try {
    const response = await fetch(`${address}/api/tags`, { signal: AbortSignal.timeout(SEARCH_MS) });
    const { models } = (await response.json()) as { models: { name: string }[] };
    return models.find(({ name }) => !name.includes('embed'))?.name;
  } catch {
    return undefined;
  }
}
