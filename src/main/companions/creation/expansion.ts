import type { ExpansionProgress } from '#shared/creation';
import { DAILY_LIMIT } from '#shared/failureTexts';
import { msg } from '#shared/i18n/message';
import { isRecord, textOf } from '#shared/json';
import { hostedApiUrl } from '../../hosted/hosted';
import { hostedSession } from '../../hosted/hostedSession';
import { getAiBackendKind } from '../../llm/backendKind';
import { buildLlmProvider, hostedProvider } from '../../llm/provider';
import { isDeclined, isModelRequestRejection, ProviderRefusal } from '../../models/refusal';
import type { ModelProvider, ModelRequest } from '../../models/types';
import { logger } from '../../service/log';
import { request } from '../../service/request';
import { missingSections, progressReporter, tidyPersona } from './expansionProgress';
import {
  buildExpansionUserMessage,
  EXPANSION_SYSTEM,
  type ExpansionSource,
  REFUSED_REAL_PERSON,
} from './expansionPrompt';

const EXPANSION_MODEL = 'claude-sonnet-5';
/** The limit for a persona, and the one for a second try. */
const EXPANSION_MAX_TOKENS = [2048, 8192];
/** Longer descriptions need the second limit at once, since every detail is kept. */
const LONG_SOURCE_BYTES = 5000;
const NOT_ACCEPTED = msg("The AI service doesn't accept this description. Please change it.");
const EXPANSION_TIMEOUT_MS = 60_000;
const SERVER_PROMPT_TIMEOUT_MS = 8000;

const PROACTIVENESS_WORD_TO_LEVEL = { passive: 0, reactive: 1, agentic: 2 } as const;
type Proactiveness = (typeof PROACTIVENESS_WORD_TO_LEVEL)[keyof typeof PROACTIVENESS_WORD_TO_LEVEL];

interface ExpansionInput extends ExpansionSource {
  signal?: AbortSignal;
  onProgress?: (progress: ExpansionProgress) => void;
}

/** The model's answer lacks sections. Small models often can't write them. */
export class MissingSections extends Error {}

const failure = (why: string, cause?: unknown) =>
  new Error(`persona expansion failed: ${why}`, { cause });

/** Expands the author's description into a full persona. */
export async function expandPersona(
  input: ExpansionInput,
): Promise<{ expanded: string; proactiveness: Proactiveness }> {
  if (!input.source.trim()) throw failure('source blurb is empty');
  if (!input.name.trim()) throw failure('name is empty');
  const written = await write(input).catch((error) => {
    // The same text would be refused again.
    if (isDeclined(error)) throw failure(NOT_ACCEPTED, error);
    throw failure(error.message, error);
  });
  const text = written.trim();
  if (!text) {
    logger.warn('[personaExpansion] empty text in response');
    throw failure('empty response from model');
  }
  if (text === REFUSED_REAL_PERSON) {
    throw failure(
      "you can't create characters of real people. Please use a fictional name and persona.",
    );
  }
  const { level, body } = parseProactivenessLine(text);
  const expanded = tidyPersona(body).replace(/[—–]/g, '-');
  const missing = missingSections(expanded);
  if (missing.length > 0) {
    logger.warn(`[personaExpansion] missing sections: ${missing.join(', ')}`);
    throw new MissingSections(`persona expansion failed: missing sections (${missing.join(', ')})`);
  }
  return { expanded, proactiveness: level };
}

async function write({ signal, onProgress, ...source }: ExpansionInput): Promise<string> {
  const { provider, system } = await resolveWriter();
  const reportProgress = progressReporter(onProgress ?? (() => {}));
  const request = {
    system,
    messages: [{ role: 'user', content: buildExpansionUserMessage(source) }],
    timeoutMs: EXPANSION_TIMEOUT_MS,
    signal,
  } satisfies Partial<ModelRequest>;
  const isLong = Buffer.byteLength(source.source) > LONG_SOURCE_BYTES;
  for (const maxTokens of EXPANSION_MAX_TOKENS.slice(isLong ? 1 : 0)) {
    let received = '';
    const onTextDelta = (text: string) => {
      received += text;
      reportProgress(received);
    };
    const { text, stopReason } = await call(provider, { ...request, maxTokens, onTextDelta });
    if (stopReason !== 'max_tokens') return text;
    logger.info(`[personaExpansion] broken off after ${maxTokens} tokens`);
  }
  throw new Error('that is more than fits into one persona. Shorten the description.');
}

/** Asks the better model first. If the service refuses it, asks the user's own. */
async function call(provider: ModelProvider, request: ModelRequest) {
  try {
    return await provider.call({ ...request, model: EXPANSION_MODEL });
  } catch (error) {
    if (provider.backend === 'cloud-proxy' && isLimit(error)) {
      throw new Error(DAILY_LIMIT);
    }
    if (provider.kind !== 'anthropic' || !isModelRequestRejection(error)) throw error;
    return provider.call(request);
  }
}

/** Returns the model that writes personas with the current settings, and its instructions. */
async function resolveWriter(): Promise<{ provider: ModelProvider; system: string }> {
  if ((await getAiBackendKind()) === 'cloud-proxy') {
    if (!(await hostedSession())) throw new Error('signed-out user on cloud-proxy backend');
    const provider = await hostedProvider('/free/expand');
    return { provider, system: EXPANSION_SYSTEM };
  }
  const provider = await buildLlmProvider();
  return { provider, system: (await fetchServerExpansionSystem()) ?? EXPANSION_SYSTEM };
}

/** Returns the current instructions of the hosted service, or `null` if they can't be fetched. */
async function fetchServerExpansionSystem(): Promise<string | null> {
  try {
    const url = `${hostedApiUrl()}/free/prompts`;
    const { ok, json } = await request(url, { timeoutMs: SERVER_PROMPT_TIMEOUT_MS });
    const system = ok && isRecord(json) ? textOf(json.expansionSystem) : '';
    return system.trim() ? system : null;
  } catch {
    return null;
  }
}

/** In the hosted service, these errors mean the daily limit. Elsewhere they mean a busy server. */
const isLimit = (error: unknown): boolean =>
  error instanceof ProviderRefusal && (error.status === 429 || error.reason === 'daily_limit');

function parseProactivenessLine(text: string): { level: Proactiveness; body: string } {
  const line = /^[^\S\n]*PROACTIVENESS:\s*(passive|reactive|agentic)\b.*\n?/im.exec(text);
  if (!line) return { level: 1, body: text };
  const word = line[1]?.toLowerCase() as keyof typeof PROACTIVENESS_WORD_TO_LEVEL;
  return {
    level: PROACTIVENESS_WORD_TO_LEVEL[word],
    body: text.replace(line[0], '').trim(),
  };
}
