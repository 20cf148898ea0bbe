import type Anthropic from '@anthropic-ai/sdk';
import { imageSize } from 'image-size';
import type { AnyBlock, ModelMessage } from './types';

// Estimates the size of a prompt without a tokenizer, rather too high than too low.

export interface MessagesRequest
  extends Pick<Anthropic.MessageCreateParams, 'model' | 'system' | 'tools'> {
  messages: ModelMessage[];
}

/** The most that an image costs, because services scale larger ones down. */
export const IMAGE_MAX_TOKENS = 4800;
const IMAGE_MAX_EDGE = 2560;
const IMAGE_MAX_PIXELS = 2560 * 1440;
/** The size of an image is within this much of its base64 text. */
const IMAGE_HEAD_CHARS = 65_536;

/** The formats that models accept. */
const MEASURED_TYPES = ['png', 'gif', 'webp', 'jpg'];
const JPEG_WITH_COMMENT = Buffer.from('ffd8fffe0002', 'hex');

const BLOCK_TOKENS = 3;
const TOOL_CALL_TOKENS = 10;

/** Matches letters, digits, white space, or any other single character. */
const TOKEN_RE = /([A-Za-z]+)|([0-9]+)|([\t-\r ]\s*)|\s+|[\s\S]/g;

export function estimateTextTokens(text = ''): number {
  let tokens = 0;
  for (const [piece, letters, digits, space] of text.matchAll(TOKEN_RE)) {
    if (letters) tokens += Math.ceil(letters.length / 3.5);
    else if (digits) tokens += Math.ceil(digits.length / 3);
    else if (!space) tokens += piece.charCodeAt(0) < 128 ? 1 : 1.4;
  }
  return Math.ceil(tokens);
}

const estimateJsonTokens = (value: unknown) => estimateTextTokens(JSON.stringify(value));

function estimateImageTokens({ source }: Anthropic.ImageBlockParam): number {
  if (source.type !== 'base64') return IMAGE_MAX_TOKENS;
  try {
    const { width, height, type = '' } = imageSize(startOfImage(source.data));
    if (!width || !height || !MEASURED_TYPES.includes(type)) return IMAGE_MAX_TOKENS;
    const byEdge = Math.min(1, IMAGE_MAX_EDGE / Math.max(width, height));
    const pixels = Math.min(width * height * byEdge ** 2, IMAGE_MAX_PIXELS);
    return Math.min(Math.ceil(pixels / 750) + 20, IMAGE_MAX_TOKENS);
  } catch {
    return IMAGE_MAX_TOKENS;
  }
}

function startOfImage(base64: string): Buffer {
  const head = Buffer.from(base64.slice(0, IMAGE_HEAD_CHARS), 'base64');
  const isJpeg = head.readUInt16BE() === 0xffd8;
  // The library skips a JPEG's first segment, so insert an empty comment for it to skip.
  return isJpeg ? Buffer.concat([JPEG_WITH_COMMENT, head.subarray(2)]) : head;
}

function estimateBlockTokens(block: AnyBlock): number {
  switch (block.type) {
    case 'image':
      return estimateImageTokens(block);
    case 'text':
      return BLOCK_TOKENS + estimateTextTokens(block.text);
    case 'tool_use':
    case 'server_tool_use':
      return (
        BLOCK_TOKENS +
        TOOL_CALL_TOKENS +
        estimateTextTokens(block.name) +
        estimateJsonTokens(block.input)
      );
    case 'tool_result':
      return BLOCK_TOKENS + TOOL_CALL_TOKENS + estimateContentTokens(block.content);
    case 'thinking':
      return BLOCK_TOKENS + estimateTextTokens(block.thinking);
    case 'redacted_thinking':
      return BLOCK_TOKENS + estimateTextTokens(block.data);
    case 'document':
      if (block.source.type === 'base64') {
        return BLOCK_TOKENS + Math.ceil(block.source.data.length / 4);
      }
      return (
        BLOCK_TOKENS +
        (block.source.type === 'text'
          ? estimateTextTokens(block.source.data)
          : estimateJsonTokens(block))
      );
    default:
      return BLOCK_TOKENS + estimateJsonTokens(block);
  }
}

const estimateContentTokens = (content: string | AnyBlock[] = ''): number =>
  typeof content === 'string' ? estimateTextTokens(content) : sum(content.map(estimateBlockTokens));

export const estimateMessageTokens = ({ content }: ModelMessage): number =>
  4 + estimateContentTokens(content);

function estimateToolsTokens(tools: MessagesRequest['tools'] = []): number {
  if (tools.length === 0) return 0;
  const sizes = tools.map((tool) => {
    if (tool.type?.startsWith('web_search')) return 3000;
    if (!('input_schema' in tool)) return 1000;
    const { name, description, input_schema } = tool;
    return estimateJsonTokens({ name, description, input_schema });
  });
  return 350 + sum(sizes);
}

export const estimateRequestTokens = ({ system, tools, messages }: MessagesRequest): number =>
  10 +
  estimateContentTokens(system) +
  estimateToolsTokens(tools) +
  sum(messages.map(estimateMessageTokens));

const sum = (numbers: number[]): number => numbers.reduce((total, number) => total + number, 0);
