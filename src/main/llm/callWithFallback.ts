import { isModelRequestRejection } from '../models/refusal';
import type { ModelRequest, ModelResult } from '../models/types';
import { buildLlmProvider } from './provider';

/** The model for shortening long texts without losing what matters in them. */
export const CONDENSING_MODEL = 'claude-sonnet-5';

/**
 * Asks the model that suits a job best, or the user's own if the service refuses that. `onRefused`
 * then gets the reason and the name of the user's model.
 */
export async function callWithFallback(
  request: ModelRequest & { model: string },
  onRefused: (reason: string, model: string) => void,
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
