import type { Line } from '../messages';
import { hasNoRoom, type ModelService, ONLY_THOUGHTS } from './modelService';

interface ChatRequest {
  model: string;
  stream?: boolean;
  think?: boolean | string;
  tools?: object[];
  options?: { num_predict?: number };
}

/** The models on this machine, with what they can do. */
const MODELS: Readonly<Record<string, string[]>> = {
  'llama3.1:latest': ['completion', 'tools'],
  'qwen3:8b': ['completion', 'tools', 'thinking'],
  'gemma3:latest': ['completion', 'vision'],
  'gpt-oss:20b': ['completion', 'tools', 'thinking'],
};

export const ollama: ModelService = ({ path, body }) => {
  if (path.endsWith('/api/tags')) {
    return Response.json({ models: Object.keys(MODELS).map((name) => ({ name, model: name })) });
  }
  if (path.endsWith('/api/ps')) return Response.json({ models: [] });
  const { model, think = true, tools, options } = body as ChatRequest;
  const capabilities = MODELS[model] ?? MODELS[`${model}:latest`];
  const refuse = (status: number, error: string) => Response.json({ error }, { status });
  if (!capabilities) return refuse(404, `model '${model}' not found`);
  if (path.endsWith('/api/show')) return Response.json({ capabilities });
  const canThink = capabilities.includes('thinking');
  if (!canThink && typeof think === 'string') {
    return refuse(400, `"${model}" does not support thinking`);
  }
  if (tools && !capabilities.includes('tools')) {
    return refuse(400, `registry.ollama.ai/library/${model} does not support tools`);
  }
  // This family can think less, but always thinks.
  const thinks = canThink && (think !== false || model.startsWith('gpt-oss'));
  const say = ({ text, tools: used = [], isCut, isBlocked }: Line) => {
    const calls =
      tools && used.map(({ name, input }) => ({ function: { name, arguments: input } }));
    // The prompt names the tools, so a model that can't use them writes the calls.
    const written = tools ? [] : used.map(toFunction);
    return Response.json({
      model,
      message: {
        role: 'assistant',
        // There is no service that could block it.
        content: isBlocked ? "I can't help with that" : [text, ...written].join(' ').trim(),
        ...(thinks && { thinking: 'The user wants to talk.' }),
        ...(calls?.length && { tool_calls: calls }),
      },
      done: true,
      done_reason: isCut ? 'length' : 'stop',
      prompt_eval_count: 100,
      eval_count: 20,
    });
  };
  return thinks && hasNoRoom(options?.num_predict) ? say(ONLY_THOUGHTS) : say;
};

function toFunction({ name, input }: { name: string; input: object }): string {
  const fields = Object.entries(input).map(([field, value]) => `${field}=${JSON.stringify(value)}`);
  return `${name}(${fields.join(', ')})`;
}
