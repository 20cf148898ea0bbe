import type { CloudRequest } from '../script';
import { replacedHost } from './address';
import { gemini } from './gemini';
import type { ModelService } from './modelService';
import { ollama } from './ollama';
import { openai } from './openai';
import { deepseek, mistral, openrouter, qwen, xai } from './openaiCompatible';

/** The stand-ins by the host that they replace. */
const SERVICES: Readonly<Record<string, ModelService>> = {
  'api.openai.com': openai,
  'generativelanguage.googleapis.com': gemini,
  'openrouter.ai': openrouter,
  'api.x.ai': xai,
  'api.mistral.ai': mistral,
  'api.deepseek.com': deepseek,
  'dashscope.aliyuncs.com': qwen,
  '127.0.0.1:11434': ollama,
};

/** Returns how a stand-in answers a request, or `undefined` if the request isn't for one. */
export const answerOfService = (request: CloudRequest): ReturnType<ModelService> | undefined =>
  SERVICES[replacedHost(request.path)]?.(request);

/** Whether a stand-in can replace the service at this address. */
export const hasStandIn = (address: string): boolean => new URL(address).host in SERVICES;
