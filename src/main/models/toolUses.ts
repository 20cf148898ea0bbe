import { isRecord, parseText } from '#shared/json';
import type { ContentBlock, ModelProvider, ToolDefinition } from './types';

interface Schema {
  type?: unknown;
  properties?: Record<string, Schema>;
  items?: Schema;
}

const FITS: Readonly<Record<string, (value: unknown) => boolean>> = {
  array: Array.isArray,
  object: isRecord,
  boolean: (value) => typeof value === 'boolean',
  number: (value) => typeof value === 'number',
  integer: Number.isInteger,
};

const BOOLEANS: Readonly<Record<string, boolean>> = { yes: true, 1: true, no: false, 0: false };

/**
 * Returns a tool's input in the types of its schema. Models often write lists, numbers and booleans
 * as text, and points as pairs.
 */
export function readInput(input: unknown, schema: unknown): unknown {
  const { type, properties = {}, items } = isRecord(schema) ? (schema as Schema) : {};
  const fits = FITS[String(type)];
  let value = input;
  if (fits && typeof value === 'string') {
    // Python writes "True" and "['oak']".
    const forms = [value, value.trim().toLowerCase(), value.replaceAll("'", '"')];
    value = forms.map(parseText).find(fits) ?? value;
  }
  if (type === 'boolean') value = BOOLEANS[String(value).trim().toLowerCase()] ?? value;
  if (type === 'array' && isRecord(value)) value = [value];
  if (Array.isArray(value) && items) return value.map((item) => readInput(item, items));
  const names = Object.keys(properties);
  if (type === 'object' && Array.isArray(value) && value.length === names.length) {
    const values = value;
    value = Object.fromEntries(names.map((name, n) => [name, values[n]]));
  }
  if (!isRecord(value)) return value;
  const fields = Object.entries(value);
  return Object.fromEntries(fields.map(([name, one]) => [name, readInput(one, properties[name])]));
}

/** Returns the offered tool that a model means by "functions.remember" or "Remember<|channel|>". */
export function toolNamed(tools: readonly ToolDefinition[], written: string) {
  const own = tools.filter((tool) => 'input_schema' in tool);
  const bare = written
    .replace(/<\|.*/s, '')
    .replace(/^.*(?:[.:/]|__)/s, '')
    .trim()
    .toLowerCase();
  return (
    own.find(({ name }) => name === written) ?? own.find(({ name }) => name.toLowerCase() === bare)
  );
}

/** Returns a tool call with the tool's own name, and the input in the types of its schema. */
export function readToolUse<T extends { name: string; input: unknown }>(
  use: T,
  tools: readonly ToolDefinition[] = [],
): T {
  const tool = toolNamed(tools, use.name);
  if (tool)
    return { ...use, name: tool.name, input: readInput(use.input ?? {}, tool.input_schema) };
  // Services refuse a conversation with any other characters in a name, also if they sent it.
  return { ...use, name: use.name.replace(/[^\w-]/g, '_') || 'unknown' };
}

export const readBlock = (block: ContentBlock, tools?: readonly ToolDefinition[]): ContentBlock =>
  block.type === 'tool_use' ? readToolUse(block, tools) : block;

/** Returns the provider with the tool calls of its replies as their schemas have them. */
export const withParsedToolUses = (provider: ModelProvider): ModelProvider => ({
  ...provider,
  async call(request) {
    const { tools, onContentBlock } = request;
    const result = await provider.call({
      ...request,
      ...(onContentBlock && {
        onContentBlock: (block: ContentBlock) => onContentBlock(readBlock(block, tools)),
      }),
    });
    return {
      ...result,
      content: result.content.map((block) => readBlock(block, tools)),
      toolUses: result.toolUses.map((use) => readToolUse(use, tools)),
    };
  },
});
