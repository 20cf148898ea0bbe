import { isModelRequestRejection } from '../models/refusal';
import type { ModelRequest, ModelResult } from '../models/types';
import { buildLlmProvider } from './provider';

/** Makes long texts short without losing what matters in them. */
export const CONDENSING_MODEL = 'claude-sonnet-5';

/**
 * Asks the model that does a job best, or the user's own where the service refuses that one:
 * `onRefused` hears why, and which model answers in its place.
 */
export async function callWithFallback(
  request: ModelRequest & { model: string },
  onRefused: (why: string, model: string) => void,
): Promise<ModelResult> {
  const provider = await buildLlmProvider();
  try {
    return await provider.call(request);
  } catch (error) {
    if (!isModelRequestRejection(error)) throw error;
    onRefused((error as Error).message, provider.model);
    const { model: _model, anthropicExtra: _extra, ...plain } = request;
    return provider.call(plain);
  }
}
