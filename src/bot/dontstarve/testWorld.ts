import { expect, vi } from 'vitest';
import type { BotInit, FromBot, ToBot } from '#shared/games/botMessages';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { App } from '../../../dev/dontstarve/app';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { Game } from '../../../dev/dontstarve/game';
// biome-ignore lint/style/noRestrictedImports: only tests use this file
import { waitInGameTime } from '../../../dev/gameWaits';
import type { Arrival, Body, End } from '../body';
import { join } from './join';

/** Puts Sam into this part of the world. */
export const SAM = `kezsam = SpawnPrefab("wilson"); kezsam.name, kezsam.userid = "Sam", "KU_1"`;
/** Gives a script her body as `her`. */
export const HER = `local her = require("kez/companion").inst`;
const PATIENCE_MS = 300_000;

/** Brings Mira into a small world where Sam is. */
export async function enterWorld(speed = 5) {
  const app = new App();
  /** What she noticed, how sessions ended, and what the program was told. */
  const events: string[] = [];
  const ends: End[] = [];
  const messages: FromBot[] = [];
  let listeners: Record<string, (message: ToBot) => void> = {};
  const arrival = {
    init: {
      character: { id: 'mira', name: 'Mira' },
      joinTarget: { host: 'KU_1' },
      companions: [],
      preferred_name: 'Samuel',
      summonDeadlineAt: Date.now() + 60_000,
      readyBudgetMs: 30_000,
    } as unknown as BotInit,
    program: {
      mark() {},
      listen(answers: typeof listeners) {
        listeners = { ...listeners, ...answers };
      },
      send(message: FromBot) {
        messages.push(message);
        const answer = app.hear(message);
        if (answer) setImmediate(() => listeners[answer.type]?.(answer));
      },
    },
    senses: {
      heard: (speaker: string, name: string, text: string, isWhisper: boolean) =>
        void events.push(`${speaker} ${name}${isWhisper ? ' whispers' : ''}: ${text}`),
      noticed: (what: string) => void events.push(what),
      connected() {},
      ended: (end: End) => void ends.push(end),
      count() {},
    },
  } as unknown as Arrival;

  vi.spyOn(console, 'log').mockReturnValue();
  const appPort = await app.open();
  const game = await Game.start({ appPort, speed });
  const stopWaits = waitInGameTime(() => game.time, PATIENCE_MS);
  await game.run(SAM);
  await vi.waitFor(() => {
    if (app.heartbeats.get(false)?.players.length !== 1) throw new Error('Sam is missing');
  });
  const body: Body = await join(arrival);
  return {
    app,
    appPort,
    game,
    body,
    events,
    ends,
    messages,
    /** Calls one of her tools. */
    async use(name: string, input = {}, signal: AbortSignal = new AbortController().signal) {
      return body.tools.find((tool) => tool.name === name)?.run(input, signal);
    },
    /** Lets this many seconds pass in the game. */
    async pass(seconds: number) {
      const time = () => game.run<number>('return GetTime()');
      const end = (await time()) + seconds;
      await expect.poll(time).toBeGreaterThan(end);
    },
    async leave() {
      await body.leave();
      await game.stop();
      app.close();
      stopWaits();
    },
  };
}
