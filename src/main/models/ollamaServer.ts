import { isRecord } from '#shared/json';
import { modelVision, type VisionFlag } from '#shared/models';

const LOADED_TIMEOUT_MS = 800;
const SHOW_TIMEOUT_MS = 3000;
const VISION_KEPT_MS = 60_000;

const MISSING_MODEL = /model.{0,120}not found|try pulling/i;

const isMissingModel = (status: number, body: string) => status === 404 && MISSING_MODEL.test(body);

/** Returns why a request failed. The cause says more than "fetch failed". */
export function reasonOf(error: unknown): string {
  const { message, cause } = error as Error;
  return (cause instanceof Error && cause.message) || message;
}

const withTag = (model = '') => {
  const name = model.trim().toLowerCase();
  return /:[^/]*$/.test(name) ? name : `${name}:latest`;
};

/** Returns the context size that the server has loaded the model with, or `null`. */
export async function loadedContextLength(baseUrl: string, model: string): Promise<number | null> {
  try {
    const signal = AbortSignal.timeout(LOADED_TIMEOUT_MS);
    const response = await fetch(`${baseUrl}/api/ps`, { signal });
    const { models } = (await response.json()) as {
      models: { model?: string; name?: string; context_length?: unknown }[];
    };
    const loaded = models.find((entry) => withTag(entry.model ?? entry.name) === withTag(model));
    const length = Number(loaded?.context_length);
    return length > 0 ? length : null;
  } catch {
    return null;
  }
}

const showModel = (baseUrl: string, model: string) =>
  fetch(`${baseUrl}/api/show`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ model }),
    signal: AbortSignal.timeout(SHOW_TIMEOUT_MS),
  });

/** Reads what a model can do from the server's answer about it. */
async function capabilitiesIn(response: Response): Promise<string[] | null> {
  const shown: unknown = response.ok ? await response.json().catch(() => null) : null;
  return isRecord(shown) && Array.isArray(shown.capabilities) ? shown.capabilities : null;
}

const visionVerdicts = new Map<string, { vision: VisionFlag; at: number }>();

/** Whether a model takes images, by the server's answer or else by the model's name. */
export async function ollamaModelVision(baseUrl: string, model: string): Promise<VisionFlag> {
  const key = `${baseUrl}|${model}`;
  const known = visionVerdicts.get(key);
  if (known && Date.now() - known.at < VISION_KEPT_MS) return known.vision;
  const capabilities = await showModel(baseUrl, model).then(capabilitiesIn, () => null);
  if (!capabilities) return modelVision('ollama', model);
  const vision = capabilities.includes('vision') ? 'yes' : 'no';
  visionVerdicts.set(key, { vision, at: Date.now() });
  return vision;
}

/** Returns why a game can't be played with this model, or `null` if no reason is known. */
export async function checkOllamaForGame(
  baseUrl: string,
  model: string,
): Promise<{ error: string; message: string } | null> {
  try {
    const response = await showModel(baseUrl, model);
    if (!response.ok && isMissingModel(response.status, await response.text())) {
      return {
        error: 'OLLAMA_MODEL_MISSING',
        message: `Ollama has no model named ${model}. Run "ollama pull ${model}".`,
      };
    }
    const capabilities = await capabilitiesIn(response);
    if (!capabilities || capabilities.includes('tools')) return null;
    return {
      error: 'OLLAMA_MODEL_NO_TOOLS',
      message: `${model} does not support tools, which the game companion needs.`,
    };
  } catch (error) {
    if ((error as Error).name === 'TimeoutError') return null;
    return {
      error: 'OLLAMA_NOT_RUNNING',
      message: `Couldn't reach Ollama at ${baseUrl} (${reasonOf(error)}).`,
    };
  }
}
