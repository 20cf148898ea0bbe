import { once } from 'node:events';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { createAdaptorServer } from '@hono/node-server';
import { Hono } from 'hono';
import { type MessagesRequest, messageResponse } from '../cloud/messages';

const WORD_MS = 30;
const THINKING_MS = 600;

/** Pairs of a user's words and the companion's answer. If several match, the latest words count. */
export type Answers = readonly [heard: string, answer: string][];

const textOf = (content: MessagesRequest['messages'][number]['content']): string =>
  typeof content === 'string'
    ? content
    : content.map((block) => (block.type === 'text' ? block.text : '')).join('\n');

/** Starts a model server that answers for companions. Passes every request's text to `log`. */
export async function startModel(
  answers: Readonly<Record<string, Answers>>,
  log: (text: string) => void,
): Promise<{ address: string; end(): void }> {
  const app = new Hono();
  app.get('/api/tags', (c) => c.json({ models: [{ name: 'by-hand' }] }));
  app.post('/v1/messages', async (c) => {
    const request = await c.req.json<MessagesRequest>();
    const system = JSON.stringify(request.system ?? '');
    const name = Object.keys(answers).find((each) => system.includes(`You are ${each}`)) ?? '?';
    const latest = textOf(request.messages.at(-1)?.content ?? '');
    const isCall = system.includes('[voice call]');
    const text = isCall ? answerTo(latest, answers[name] ?? []) : '<summary>We talked.</summary>';
    if (isCall)
      log(`${name} is told: ${latest.replaceAll('\n', ' / ')}\n${' '.repeat(10)}→ ${text}`);
    await new Promise((resolve) => setTimeout(resolve, THINKING_MS));
    return messageResponse(request, { text, chunkMs: WORD_MS }, () => {});
  });
  const server = createAdaptorServer({ fetch: app.fetch }) as Server;
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  return { address: `http://127.0.0.1:${port}`, end: () => void server.close() };
}

function answerTo(latest: string, answers: Answers): string {
  const places = answers.map(([heard]) => latest.toLowerCase().lastIndexOf(heard));
  const last = Math.max(...places);
  return last < 0 ? '(silence)' : (answers[places.indexOf(last)]?.[1] ?? '');
}
