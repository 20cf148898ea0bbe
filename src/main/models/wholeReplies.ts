import { modelVision } from '#shared/models';
import type { ModelProvider, ModelRequest, ModelResult } from './types';

/** Creates a provider whose replies arrive in one piece. */
export const wholeReplies = (
  kind: ModelProvider['kind'],
  model: string,
  ask: (request: ModelRequest) => Promise<ModelResult>,
): ModelProvider => ({
  backend: 'local',
  kind,
  model,
  vision: modelVision(kind, model),
  streaming: false,
  async call(request) {
    const result = await ask(request);
    if (result.text) await request.onTextDelta?.(result.text);
    return result;
  },
});
