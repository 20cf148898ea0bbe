import { isRecord, parseObjectText, parseText } from '#shared/json';
import { contentBlocks, newToolUseId, textsOf } from './adapters';
import { readToolUse, toolNamed } from './toolUses';
import type { ModelMessage, ModelRequest, ToolUse } from './types';

// Small models often write a tool call into their text: as JSON, with or without a code fence, or
// in the tags that they were trained with.

/** Matches where a written call begins, or may begin if the text goes on. */
const START =
  /(?:`{1,3}\w*\s*)?(?:\{\s*(?:"|(?!.))|\[\s*(?:\{|TOOL_|(?!.))|<(?:tool_call|function|invoke|[|｜])|(?!.))/s;

/** Returns the position from which a text may be a tool call. */
export const callStart = (text: string): number => START.exec(text)?.index ?? text.length;

/** Tags around calls in JSON. */
const WRAPPERS = /<\/?tool_calls?>|\[\/?TOOL_CALLS\]|<\|python_tag\|>|;\s*(?=\{\s*"name")/gi;
/** `<｜DSML｜invoke name="search">` of DeepSeek, and `<function=search>` of Qwen and Llama. */
const TAGGED =
  /<[^<>]*\b(?:invoke name|function)=["']?([\w.:-]+)["']?[^<>]*>(.*?)(?:<\/[^<>]*(?:invoke|function)>|$)/gs;
const TAGGED_INPUT =
  /<[^<>]*\bparameter(?: name)?=["']?([\w-]+)["']?[^<>]*>\n?(.*?)\n?<\/[^<>]*parameter>/gs;
/** Matches the tags around a list of such calls. */
const TAGGED_WRAPPERS = /<[^<>]*\b(?:tool_calls?|function_calls)>/g;

type Tools = NonNullable<ModelRequest['tools']>;
type Call = Omit<ToolUse, 'id'>;

/** Returns the call in a parsed object, if it names an offered tool. */
function toCalls(value: unknown, tools: Tools): Call[] {
  if (Array.isArray(value)) return value.flatMap((each) => toCalls(each, tools));
  if (!isRecord(value)) return [];
  if (isRecord(value.function)) return toCalls(value.function, tools);
  const { name, arguments: given = value.parameters } = value;
  const input = typeof given === 'string' ? parseObjectText(given) : given;
  return typeof name === 'string' && toolNamed(tools, name) && isRecord(input)
    ? [{ name, input }]
    : [];
}

function takeTagged(text: string, tools: Tools) {
  const calls: Call[] = [];
  const rest = text.replace(TAGGED, (written: string, name: string, body: string) => {
    const fields = [...body.matchAll(TAGGED_INPUT)].map(([, field, value]) => [field, value]);
    const input = fields.length > 0 ? Object.fromEntries(fields) : (parseObjectText(body) ?? {});
    // If words follow the tag, the companion only talks about the tool.
    const found = /^\s*[^\s{<]/.test(body) ? [] : toCalls({ name, arguments: input }, tools);
    calls.push(...found);
    return found.length > 0 ? '' : written;
  });
  return { calls, rest: calls.length > 0 ? rest.replace(TAGGED_WRAPPERS, '') : text };
}

/** Matches where an object, or a list of objects, begins. */
const JSON_START = /\{\s*"|\[\s*\{/;
/** Matches the beginning of a call in JSON, which may be cut off before its arguments. */
const CALL = /^\{\s*"name"\s*:\s*"([^"]+)"\s*(?:$|,\s*(?:$|"(?:arguments|parameters|\w*$)))/;
/** Matches the beginning of a code fence at the end of a text. */
const FENCE = /(`{1,3})(?:\w+\s)?\s*$/;

/** Takes the JSON values that are calls, and a last call that is cut off. */
function takeJson(text: string, tools: Tools) {
  const calls: Call[] = [];
  let rest = '';
  let ahead = text.replace(WRAPPERS, '\n');
  for (let at = ahead.search(JSON_START); at >= 0; at = ahead.search(JSON_START)) {
    rest += ahead.slice(0, at);
    ahead = ahead.slice(at);
    const { value, length } = firstJson(ahead);
    if (value === undefined && length === ahead.length && ahead.startsWith('[')) {
      // The list is cut off, but its first calls may be whole.
      ahead = ahead.slice(1);
      continue;
    }
    const [, name = ''] = CALL.exec(ahead) ?? [];
    if (value === undefined && toolNamed(tools, name)) {
      return { calls, rest: rest.replace(FENCE, '') };
    }
    const found = toCalls(value, tools);
    if (found.length === 0) {
      rest += ahead.slice(0, length);
      ahead = ahead.slice(length);
      continue;
    }
    calls.push(...found);
    ahead = ahead.slice(length).replace(/^\s*[;,]/, '');
    const [opening, fence = ''] = FENCE.exec(rest) ?? [];
    if (opening && ahead.trimStart().startsWith(fence)) {
      rest = rest.slice(0, -opening.length);
      ahead = ahead.trimStart().slice(fence.length);
    }
  }
  return { calls, rest: calls.length > 0 ? rest + ahead : text };
}

/** Matches texts as a whole, so that brackets in them don't count. */
const BRACKET = /"(?:[^"\\]|\\.)*"|[{}[\]]/gs;

/** Parses the JSON with which a text begins, and returns its length. */
function firstJson(text: string): { value?: unknown; length: number } {
  let depth = 0;
  for (const { 0: found, index } of text.matchAll(BRACKET)) {
    if (found === '{' || found === '[') depth++;
    else if (found === '}' || found === ']') depth--;
    if (depth > 0) continue;
    const value = parseText(text.slice(0, index + 1));
    return { value, length: value === undefined ? 1 : index + 1 };
  }
  // Llama often forgets the last brace.
  return { value: parseText(`${text}}`), length: text.length };
}

/** Reduces a text to what a quotation of it would share. */
const essence = (text: string) =>
  text
    .toLowerCase()
    .replace(/\b(?:arguments|parameters?|name|string|true|false|function|invoke)\b/g, '')
    .replace(/[^\p{L}\p{N}]/gu, '');

/** Returns what the player, guests, tools and web pages have written. */
const textsRead = (messages: readonly ModelMessage[]): string[] =>
  messages
    .filter(({ role }) => role === 'user')
    .flatMap(contentBlocks)
    .flatMap((block) => {
      if (block.type !== 'tool_result') return textsOf([block]);
      return typeof block.content === 'string' ? [block.content] : textsOf(block.content ?? []);
    });

/** Whether a guest or a web page has written this call, and the model only repeats it. */
function isQuoted({ name, input }: Call, messages: readonly ModelMessage[]): boolean {
  const words = essence(JSON.stringify(input));
  return textsRead(messages).some(
    (text) => /[{<]/.test(text) && essence(text).includes(words || essence(name)),
  );
}

/** Whether the player's latest line is about JSON: a call in the answer is then an example. */
const asksForJson = (messages: readonly ModelMessage[]) =>
  messages.slice(-1).some((message) => /json/i.test(textsOf(contentBlocks(message)).join('\n')));

/** Matches a call of DeepSeek that can’t be read. */
const DSML = /<[|｜]+DSML.*/s;

/**
 * Separates the tool calls in a reply's text from its words. `hasCalls` means that the reply has
 * real ones too, which then count.
 */
export function takeCalls(
  text: string,
  { tools = [], messages }: Pick<ModelRequest, 'tools' | 'messages'>,
  hasCalls: boolean,
): { text: string; calls: ToolUse[] } {
  const start = callStart(text);
  const written = text.slice(start);
  if (tools.length === 0 || !written.trim() || asksForJson(messages)) return { text, calls: [] };
  const tagged = takeTagged(written, tools);
  const { calls, rest } =
    tagged.calls.length > 0 ? tagged : takeJson(written.replace(DSML, ''), tools);
  if (calls.some((call) => isQuoted(call, messages))) return { text, calls: [] };
  return {
    text: text.slice(0, start) + rest,
    calls: hasCalls
      ? []
      : calls.map((call) => ({ id: newToolUseId(), ...readToolUse(call, tools) })),
  };
}

/** Matches `remember(text="…")`, also in a code fence, but not code such as `re.search("…")`. */
const FUNCTION =
  /(?:(`{1,3})(?:\w+\s)?\s*)?(?<![\w.]|= ?)((?:functions\.|default_api\.)?[a-z]\w*)\(\s*([^\n]*?["'”](?:,[\w\s:=.+-]*)?)\s*\)(?:\s*\1)?/gi;
/** Matches a value, and its field if that is named. */
const ARGUMENT = /(?:(\w+)\s*[:=]\s*)?(?:(["'])(.*?)\2|“(.*?)”|([\w.+-]+))\s*(?:,\s*|$)/g;

/** Matches a code block, up to the end of the text if it isn't closed. */
const CODE_BLOCK = /(```.*?(?:```|$))/s;

/**
 * Separates calls such as `remember("…")` from the words. Only for models that can't use tools, but
 * have read about them: others may speak of code.
 */
export function takeFunctionCalls(
  text: string,
  request: Pick<ModelRequest, 'tools' | 'messages'>,
): { text: string; calls: ToolUse[] } {
  const calls: ToolUse[] = [];
  // Gemma prints the results of its calls.
  const unprinted = text.replace(/^print\((\w.*\))\)$/gm, '$1');
  const parts = unprinted.split(CODE_BLOCK).map((part) => {
    const taken = takeFunctions(part, request);
    if (part.startsWith('```') && taken.calls.length > 0) {
      // If a block has more than calls, it is code that the companion explains.
      if (/[\p{L}\p{N}]/u.test(taken.text)) return part;
      taken.text = '';
    }
    calls.push(...taken.calls);
    return taken.text;
  });
  const rest = parts.join('');
  // Llama and Gemma write a list of calls in brackets.
  return { text: calls.length > 0 ? rest.replace(/\[[\s,]*\]/g, '') : rest, calls };
}

function takeFunctions(
  text: string,
  { tools = [], messages }: Pick<ModelRequest, 'tools' | 'messages'>,
): { text: string; calls: ToolUse[] } {
  const calls: ToolUse[] = [];
  const rest = text.replace(
    FUNCTION,
    (written: string, fence: string | undefined, name: string, given: string, at: number) => {
      const tool = toolNamed(tools, name);
      if (!tool || !('input_schema' in tool)) return written;
      if (isMentioned(text.slice(0, at), text.slice(at + written.trimEnd().length), fence)) {
        return written;
      }
      const [first = 'text'] = Object.keys(tool.input_schema.properties ?? {});
      const values = [...given.matchAll(ARGUMENT)].map(([, field = first, , ...forms]) => [
        field,
        forms.find((value) => value !== undefined)?.replace(/\\(?=["'])/g, ''),
      ]);
      const call = { name: tool.name, input: Object.fromEntries(values) };
      if (isRepeated(call, messages)) return written;
      calls.push({ id: newToolUseId(), ...readToolUse(call, tools) });
      return '';
    },
  );
  return { text: rest, calls };
}

/**
 * Whether a sentence goes on around a function, as in "use search("…") to find it", or code goes on
 * after it. After a function in backticks, a full stop is enough.
 */
const isMentioned = (before: string, after: string, fence?: string): boolean =>
  /^(?:\.\w|\[|:[ \t]*(?:\n|$))/.test(after) ||
  (/[\p{L}\p{N}][ \t]*$/u.test(before) &&
    (fence === '`' ? /^[ \t]*\S/ : /^[ \t]*[\p{L}\p{N},]/u).test(after));

/** Whether somebody else has written this call as a function. */
const isRepeated = ({ name, input }: Call, messages: readonly ModelMessage[]) =>
  textsRead(messages).some(
    (text) =>
      text.toLowerCase().includes(`${name}(`) &&
      Object.values(input).every((value) => essence(text).includes(essence(String(value)))),
  );
