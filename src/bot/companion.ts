import { readFaceTags } from '#shared/faces/tags';
import type { BotInit } from '#shared/games/botMessages';
import { GAME_NAMES } from '#shared/games/names';
import { calls } from '#shared/namesInText';
import { loggerFor } from '../main/service/log';
import { callGreetingNote, nextTimeGreeting } from '../main/talk/nextTime';
import type { SearchProvider } from '../main/web/searchServices';
import { WebSession } from '../main/web/webSession';
import type { Body, End, Senses } from './body';
import { showDashboard } from './link/dashboard';
import type { Program } from './link/program';
import { Goals } from './mind/goals';
import { type Line, Mind } from './mind/mind';
import { herselfIn, systemPrompts } from './mind/prompt';
import { Reports } from './mind/reports';
import { toLine } from './mind/speech';
import { endCall, quitGame, remember, webTools } from './mind/tools';
import type { Model } from './model/model';

// These names give chat lines their colour in the console. Log no words: logs may leave this
// computer.
const incomingLog = loggerFor('chat<-');
const outgoingLog = loggerFor('chat->');
const lengthOf = ({ length }: string) => `${length} characters`;

const PLAYER_WATCH_MS = 5000;
/** Downloading a game's files may take minutes before she joins. */
const JUST_ASKED_MS = 5 * 60_000;

interface Deps {
  program: Program;
  init: BotInit;
  model: Model;
  /** Ends her game because of an error. */
  fail: (end: End) => void;
  /** Ends the session after she has said goodbye. */
  leave: () => void;
}

/** A companion in a game. Connects her mind with her body and the program. */
export class Companion {
  private readonly reports: Reports;
  private readonly web: WebSession;
  /** Searches the web while guests are there. They mustn't learn of her other searches. */
  private readonly openWeb: WebSession;
  private mind: Mind | undefined;
  private body: Body | undefined;
  private playerWatch: NodeJS.Timeout | undefined;
  /** Events from before she has joined. */
  private pending: ((mind: Mind) => void)[] = [];
  private isOnCall: boolean;

  constructor(private readonly deps: Deps) {
    this.reports = new Reports(deps.program, deps.model);
    this.isOnCall = deps.init.voiceCallActive;
    const { provider, api_key } = deps.init.webSearch;
    this.web = new WebSession(provider as SearchProvider, api_key);
    this.openWeb = new WebSession(provider as SearchProvider, api_key);
    this.listen();
    showDashboard(deps.program, deps.init.game, () => ({
      ...this.mind?.activity,
      ...this.body?.dashboard?.(),
    }));
  }

  private listen(): void {
    const { program, init } = this.deps;
    program.listen({
      roster: ({ companions, companionNames }) =>
        this.withMind((mind) => mind.company.meet(companions, companionNames)),
      'kez-chat': ({ from, text, voice, cutLine }) =>
        this.hear({ speaker: 'player', name: from, text, origin: 'app', voice, over: cutLine }),
      'kez-chat-observe': ({ from, text }) => {
        const { name, username, player } = herselfIn(init);
        const isForHer = from !== player && calls(text, name, username);
        const when = isForHer ? 'soon' : 'later';
        this.withMind((mind) => mind.confide(`${from} says on the call: ${text}`, when));
      },
      'said-before': ({ text }) =>
        this.withMind((mind) => {
          mind.confide(`${init.preferred_name} said while you were joining: ${text}`, 'later');
          mind.keepPromises();
        }),
      'voice-call': ({ active }) => {
        this.isOnCall = active;
        if (this.mind) this.mind.isOnCall = active;
      },
      'voice-call-greet': () =>
        this.withMind((mind) => mind.confide(callGreetingNote({ plan: null }), 'once')),
      'voice-interrupt': () => this.withMind((mind) => mind.interrupt()),
      'game-pause': ({ paused }) => this.withMind((mind) => (paused ? mind.hold() : mind.resume())),
      'backend-switch': () => this.withMind((mind) => mind.retry()),
      'game-mode': ({ mode }) =>
        this.withMind((mind) => {
          mind.mode = mode;
        }),
    });
  }

  /** Handles the events of her body. */
  readonly senses: Senses = {
    heard: (speaker, name, text, isWhisper) =>
      this.hear({ speaker, name, text, origin: 'game', isWhisper }),
    noticed: (what, when, task) => this.withMind((mind) => mind.notice(what, when, task)),
    connected: (isThere) =>
      this.deps.program.send({ type: isThere ? 'connected' : 'disconnected' }),
    ended: (end) => this.deps.fail(end),
    count: (what) => this.reports.count(what),
  };

  /** Starts her mind once her body is in the world. */
  arrive(body: Body): void {
    const { program, init, model } = this.deps;
    this.reports.facts = body.facts ?? {};
    const goals = new Goals(init.goals, (goals) => program.send({ type: 'goals', goals }));
    const doAfterGoodbye = (leave: () => void) => mind.doAfterGoodbye(leave);
    const herself = herselfIn(init);
    const mind: Mind = new Mind({
      herself,
      body,
      model,
      goals,
      reports: this.reports,
      system: systemPrompts(init, body.guide),
      tools: [
        remember(program),
        goals.tool,
        ...webTools(() => (mind.isAmongGuests ? this.openWeb : this.web)),
        this.quitGame(doAfterGoodbye),
        endCall(doAfterGoodbye, program),
      ],
      say(line, written, { inGame, whisperTo, inApp, answersTyped }) {
        outgoingLog.info(lengthOf(line));
        if (inGame) body.say(line, whisperTo);
        if (!inApp) return;
        // Spoken without its full stop, a line sounds unfinished.
        const spoken = () => toLine(written, { name: herself.name, punctuation: 'deliberate' });
        program.send({
          type: 'chat',
          text: mind.isOnCall ? spoken() : line,
          ...(inGame && !whisperTo && { inGame: true }),
          ...(answersTyped && { typed: true }),
        });
        const { lead, trail } = init.faces ? readFaceTags(written) : {};
        const expression = lead ?? trail;
        if (expression) program.send({ type: 'face', expression });
      },
      declinedLine: init.declinedLine,
      failureLine: init.failureLine,
      doing: (name, args) => program.send({ type: 'action', name, args }),
    });
    mind.types = init.realisticTyping;
    mind.isOnCall = this.isOnCall;
    mind.company.meet(init.companions, init.companionNames);
    const place = `You have just arrived in ${init.preferred_name}'s world.`;
    if (this.isOnCall) {
      // She greets the player on the call instead.
      mind.notice(place, 'later');
    } else {
      mind.notice(place, 'once', `Greet ${init.preferred_name} in one short line.`);
      if (this.plan) mind.confide(this.plan, 'later');
    }
    // "Join me and get some wood" is answered in the app, where she can't get any.
    const asked = init.continuity?.recent.findLast(({ role }) => role === 'user');
    if (asked && Date.now() - asked.ts < JUST_ASKED_MS) mind.keepPromises();
    this.mind = mind;
    this.body = body;
    this.watchPlayer(body);
    for (const action of this.pending.splice(0)) action(mind);
  }

  /** Stops her mind, and sends all reports. */
  async end(): Promise<void> {
    clearInterval(this.playerWatch);
    this.mind?.hold();
    await this.reports.flush();
  }

  /** Reports that the player is there, whatever device they play with. */
  private watchPlayer(body: Body): void {
    let last: string | undefined;
    this.playerWatch = setInterval(() => {
      const place = JSON.stringify(body.playerPlace?.());
      if (place && last && place !== last) this.deps.program.send({ type: 'player-active' });
      last = place;
    }, PLAYER_WATCH_MS);
  }

  private hear(line: Line): void {
    incomingLog.info(lengthOf(line.text));
    if (line.speaker === 'player') {
      if (line.origin === 'game') this.deps.program.send({ type: 'player-active' });
      for (const web of [this.web, this.openWeb]) {
        web.beginTurn();
        // Let her open pages that the player names.
        const isPublic = line.origin === 'game' && !line.isWhisper;
        if (web === this.web || isPublic) web.allowAddressesIn(line.text);
      }
    }
    this.withMind((mind) => mind.hear(line));
  }

  private withMind(action: (mind: Mind) => void): void {
    if (this.mind) action(this.mind);
    else this.pending.push(action);
  }

  /** The part of her greeting that takes up the plans from the end of the last session. */
  private get plan(): string {
    const { game, nextStepPlan, nextStepPlanNotForGame } = this.deps.init;
    const notForGame = nextStepPlanNotForGame && GAME_NAMES[game];
    return nextTimeGreeting(nextStepPlan, { notForGame });
  }

  private quitGame(doAfterGoodbye: (leave: () => void) => void) {
    const { program, init, leave } = this.deps;
    return quitGame(init.game, doAfterGoodbye, (plan) => {
      if (plan) program.send({ type: 'note', text: plan.note });
      program.send({
        type: 'summon-stopped',
        reason: 'quit',
        nextStepHook: plan !== null,
        nextStepLine: plan?.line ?? undefined,
        nextStepGame: plan?.game ?? undefined,
      });
      leave();
    });
  }
}
