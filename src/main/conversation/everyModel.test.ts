import { randomUUID } from 'node:crypto';
import { expect, test } from 'vitest';
import { codeOf } from '#shared/codedError';
import type { ProviderKind } from '#shared/models';
import { Program } from '../../bot/link/program';
import { History } from '../../bot/mind/history';
import { Model } from '../../bot/model/model';
import { saveCharacter } from '../companions/characters';
import { testCompanion } from '../companions/testCompanion';
import { updateConfig } from '../config/store';
import { readModelAccess } from '../games/bots/modelSections';
import { answerInBrowser } from '../llm/chatgpt/answerInBrowser';
import { signInChatgpt } from '../llm/chatgpt/signIn';
import { saveApiKey } from '../llm/keys';
import { testProvider } from '../llm/listing';
import { buildLlmProvider } from '../llm/provider';
import { scriptedCloud } from '../llm/scriptedCloud';
import { toolResults } from '../models/toolResults';
import type { ContentBlock, ModelMessage, ToolDefinition } from '../models/types';
import { sendChatMessage } from './chatTurn';

const scripted = scriptedCloud();

/** Each provider with its default model, and with others that think. */
const MODELS: [ProviderKind, model?: string][] = [
  ['openrouter', 'moonshotai/kimi-k2.5'],
  ['anthropic'],
  ['chatgpt'],
  ['openai'],
  ['openai', 'gpt-6.2-sol'],
  ['openai', 'gpt-6.1-terra'],
  ['openai', 'gpt-5.6-terra'],
  ['openai', 'gpt-5.5-pro'],
  ['openai', 'gpt-5.4'],
  ['openai', 'gpt-5.3-codex'],
  ['deepseek'],
  ['deepseek', 'deepseek-v4-pro'],
  ['qwen'],
  ['qwen', 'qwen3.8-plus'],
  ['gemini'],
  ['gemini', 'gemini-3.8-flash'],
  ['gemini', 'gemini-2.5-flash-lite'],
  ['gemini', 'gemini-2.5-pro'],
  ['grok'],
  ['grok', 'grok-4.7'],
  ['openrouter'],
  ['openrouter', 'anthropic/claude-haiku-5.5'],
  ['openrouter', 'google/gemini-3.8-flash'],
  ['openrouter', 'openai/gpt-6-luna'],
  ['openrouter', 'mistralai/mistral-medium-3.1'],
  ['mistral'],
  ['ollama'],
  ['ollama', 'qwen3:8b'],
  ['ollama', 'gpt-oss:20b'],
  ['ollama', 'gemma3'],
];

async function choose(provider: ProviderKind, model?: string): Promise<void> {
  const provider_config = { [provider]: { model } };
  await updateConfig((config) => ({ ...config, provider, provider_config }));
  await saveApiKey('sk-own');
}

/** Plays a moment of a game. Returns what the companion says before and after her deed. */
async function play(): Promise<string[]> {
  const program = new Program({ on: () => {}, postMessage: () => {} });
  const { section, trouble } = await readModelAccess();
  if (trouble) throw trouble;
  const model = new Model(program, section);
  const { vision } = await model.about();
  const picture = { media_type: 'image/jpeg' as const, data: '/9j/4AAQ' };
  const history = new History();
  const tools: ToolDefinition[] = [{ name: 'follow', input_schema: { type: 'object' } }];
  const ask = (asked: ContentBlock[]) =>
    model.call({
      messages: history.with(asked, 'It is day.', vision === 'no' ? undefined : picture),
      tools,
      maxTokens: 400,
    });

  const asked: ContentBlock[] = [{ type: 'text', text: 'Sam: follow me' }];
  scripted.cloud.reply('coming', { tools: [{ name: 'follow', input: {} }] });
  const first = await ask(asked);
  history.add({ asked, answered: first.content, gist: [] });
  const outcomes = first.toolUses.map(({ id }) => [id, { content: 'done' }] as const);
  const results = toolResults(outcomes, await model.about());
  scripted.cloud.reply('here i am');
  const next = await ask([...results, { type: 'text', text: '* You have reached Sam.' }]);
  return [first.text, next.text];
}

const rows = MODELS.map(([provider, model]) => ({
  provider,
  model,
  name: model ?? 'its default model',
}));

test.each(rows)(
  '$provider answers with $name, also after a look-up, in a game and after a blocked line',
  async ({ provider, model }) => {
    const { cloud } = scripted;
    scripted.replaceServices();
    if (provider === 'chatgpt') {
      answerInBrowser(cloud);
      await signInChatgpt();
    }
    await choose(provider, model);
    const { id: characterId } = await saveCharacter(testCompanion());
    const say = async (text: string) => {
      const line = { characterId, id: randomUUID(), text };
      return (await sendChatMessage(line, () => {})).replies.map((reply) => reply.text);
    };

    cloud.reply('hey');
    expect(await testProvider(provider)).toMatchObject({ ok: true });
    cloud.reset();

    cloud.reply('hey Sam');
    expect(await say('hi')).toEqual(['hey Sam']);

    const nowhere = 'http://127.0.0.1/';
    cloud.reply('one sec', { tools: [{ name: 'visit', input: { ref: nowhere, url: nowhere } }] });
    cloud.reply("can't open it");
    expect(await say(`what does ${nowhere} say?`)).toEqual(['one sec', "can't open it"]);

    // Games need a model that can use tools.
    const played = model === 'gemma3' ? 'OLLAMA_MODEL_NO_TOOLS' : ['coming', 'here i am'];
    expect(await play().catch(codeOf)).toEqual(played);

    cloud.block('poison');
    expect(await say('which poison is the worst?').catch(codeOf)).toBe('LLM_DECLINED');
    cloud.reply('pretty good');
    expect(await say('never mind. how are you?')).toEqual(['pretty good']);
  },
);

test('after a tool call, every other model can continue', async () => {
  const { cloud } = scripted;
  scripted.replaceServices();
  const messages: ModelMessage[] = [{ role: 'user', content: 'look around' }];
  const tools: ToolDefinition[] = [{ name: 'look', input_schema: { type: 'object' } }];
  for (const [provider, model] of MODELS.filter(([provider]) => provider !== 'chatgpt')) {
    await choose(provider, model);
    cloud.reply('', { tools: [{ name: 'look', input: { at: 'wall' } }] });
    const llm = await buildLlmProvider();
    const { content, toolUses } = await llm.call({ messages, tools, maxTokens: 200 });
    const results = toolUses.map(({ id }) => [id, { content: 'a room' }] as const);
    messages.push(
      { role: 'assistant', content },
      { role: 'user', content: toolResults(results, llm) },
    );
  }
  expect(messages).toHaveLength(MODELS.length * 2 - 1);
});
