import {
  estimateMessageTokens,
  estimateRequestTokens,
  IMAGE_MAX_TOKENS,
  type MessagesRequest,
} from './tokenEstimates';
import type { ContentBlock, ModelMessage } from './types';

/** How many tokens models accept. Above `longPrompt`, a prompt costs more. */
const LIMITS: readonly { model: RegExp; context: number; longPrompt?: number }[] = [
  { model: /^claude-haiku-5([-.]|$)/, context: 1_000_000, longPrompt: 100_000 },
  { model: /^claude-(sonnet|opus)-5([-.]|$)/, context: 1_000_000 },
  { model: /^claude-haiku-4-5([-.]|$)/, context: 200_000 },
];

const CONTEXT_SAFETY_FRACTION = 0.9;
/** A long history is cut rarely and deeply, because each cut invalidates the provider's cache. */
const TRIM_QUANTUM_FRACTION = 0.1;
const RESULT_LIMITS = [6000, 2000, 600];

const TRIM_NOTE =
  '[Earlier turns of this conversation were removed to keep the context short. Continue from what is below.]';
const IMAGE_STUB = '[an image was here; it was removed to keep the context short]';
const RESULT_CUT_NOTE = '\n[... the rest of this result was cut to keep the context short]';

interface BudgetReport {
  model: string;
  estBefore: number;
  /** The size above which the prompt costs more. */
  longPrompt: number;
  trim?: {
    ceiling: number;
    droppedMessages: number;
    strippedImages: number;
    shortenedResults: number;
    estAfter: number;
  };
}

/**
 * Shortens the history, in place, if the prompt may not fit its model. Returns a report on that, or
 * on a prompt that costs more because it is long.
 */
export function applyPromptBudget(request: MessagesRequest): BudgetReport | undefined {
  const { model } = request;
  const limits = LIMITS.find((limit) => limit.model.test(model));
  if (!limits) return undefined;
  const { context, longPrompt = Number.POSITIVE_INFINITY } = limits;
  const ceiling = Math.floor(context * CONTEXT_SAFETY_FRACTION);
  if (surelyBelow(request, Math.min(longPrompt, ceiling))) return undefined;

  const estBefore = estimateRequestTokens(request);
  if (estBefore > ceiling) {
    const quantum = Math.floor(context * TRIM_QUANTUM_FRACTION);
    const { messages, ...trim } = fitPromptBudget(request, estBefore, ceiling, quantum);
    request.messages = messages;
    return { model, estBefore, longPrompt, trim };
  }
  return estBefore > longPrompt ? { model, estBefore, longPrompt } : undefined;
}

/** Whether a prompt is clearly short enough. This saves the slow estimate for most prompts. */
function surelyBelow({ system, tools, messages }: MessagesRequest, threshold: number): boolean {
  const json = JSON.stringify([system, tools, messages]);
  const images = json.split('"type":"image"').length - 1;
  const max = json.length * 1.4 + images * IMAGE_MAX_TOKENS + (tools?.length ?? 0) * 3000 + 500;
  return max <= threshold;
}

/** Drops the oldest turns, then old images, then the ends of tool results, until it fits. */
function fitPromptBudget(
  request: MessagesRequest,
  estBefore: number,
  ceiling: number,
  quantum: number,
) {
  const need = Math.ceil((estBefore - ceiling) / quantum) * quantum;
  const { at: droppedMessages, freed } = oldestToKeep(request.messages, need);
  const messages = request.messages.slice(droppedMessages);
  let estAfter = estBefore - freed;
  let strippedImages = 0;
  let shortenedResults = 0;

  const rewrite = (at: number, change: (message: ModelMessage) => ModelMessage) => {
    const old = messages[at] as ModelMessage;
    const next = change(old);
    estAfter += estimateMessageTokens(next) - estimateMessageTokens(old);
    messages[at] = next;
  };
  const withoutImage = <T extends { type: string }>(block: T) => {
    if (block.type !== 'image') return block;
    strippedImages++;
    return { type: 'text' as const, text: IMAGE_STUB };
  };
  const shortened = (block: ContentBlock, limit: number): ContentBlock => {
    const cut = cutResult(block, limit);
    if (cut !== block) shortenedResults++;
    return cut;
  };

  if (droppedMessages > 0) rewrite(0, withTrimNote);
  for (let at = 0; at < messages.length - 1 && estAfter > ceiling; at++) {
    rewrite(at, (message) =>
      mapBlocks(message, (block) =>
        block.type === 'tool_result' && Array.isArray(block.content)
          ? { ...block, content: block.content.map(withoutImage) }
          : withoutImage(block),
      ),
    );
  }
  for (const limit of RESULT_LIMITS) {
    for (let at = 0; at < messages.length && estAfter > ceiling; at++) {
      rewrite(at, (message) => mapBlocks(message, (block) => shortened(block, limit)));
    }
  }
  return { messages, ceiling, droppedMessages, strippedImages, shortenedResults, estAfter };
}

/**
 * Finds where the shortened history begins, so that `need` tokens are freed if possible. It begins
 * with a line of the user's, because a tool's result needs its call.
 */
function oldestToKeep(messages: ModelMessage[], need: number): { at: number; freed: number } {
  let best = { at: 0, freed: 0 };
  let freed = 0;
  for (const [at, message] of messages.entries()) {
    if (at > 0 && message.role === 'user' && !hasToolResult(message)) best = { at, freed };
    if (best.freed >= need) break;
    freed += estimateMessageTokens(message);
  }
  return best;
}

const hasToolResult = ({ content }: ModelMessage) =>
  typeof content !== 'string' && content.some(({ type }) => type === 'tool_result');

const mapBlocks = (
  message: ModelMessage,
  change: (block: ContentBlock) => ContentBlock,
): ModelMessage =>
  typeof message.content === 'string'
    ? message
    : { ...message, content: message.content.map(change) };

function withTrimNote(message: ModelMessage): ModelMessage {
  const { content } = message;
  return {
    ...message,
    content:
      typeof content === 'string'
        ? `${TRIM_NOTE}\n${content}`
        : [{ type: 'text', text: TRIM_NOTE }, ...content],
  };
}

/** Shortens the result of a tool. Returns other blocks and short results unchanged. */
function cutResult(block: ContentBlock, limit: number): ContentBlock {
  if (block.type !== 'tool_result') return block;
  const { content = '' } = block;
  const cut = (text: string) =>
    text.length > limit ? text.slice(0, limit) + RESULT_CUT_NOTE : text;
  if (typeof content === 'string') {
    return content.length > limit ? { ...block, content: cut(content) } : block;
  }
  if (!content.some((part) => part.type === 'text' && part.text.length > limit)) return block;
  return {
    ...block,
    content: content.map((part) =>
      part.type === 'text' ? { ...part, text: cut(part.text) } : part,
    ),
  };
}

/** Formats a number as in "123.5k". */
const thousands = (tokens: number) => `${Math.round(tokens / 100) / 10}k`;

export function describeBudgetReport(report: BudgetReport, label: string): string {
  const { model, estBefore, longPrompt, trim } = report;
  const size = `${label} ${model} prompt est ${thousands(estBefore)}`;
  if (!trim) {
    return `${size} > ${thousands(longPrompt)}: over the long-prompt tier, sent untouched (bills 5x if the real count is over too)`;
  }
  const { ceiling, droppedMessages, strippedImages, shortenedResults, estAfter } = trim;
  const stillOver = estAfter > ceiling ? ' (STILL OVER: sent as is, the API may reject it)' : '';
  return `${size} > ${thousands(ceiling)} context safety net: dropped ${droppedMessages} old message(s), stubbed ${strippedImages} image(s), shortened ${shortenedResults} tool result(s) -> est ${thousands(estAfter)}${stillOver}`;
}
