import { oneLine } from '#shared/oneLine';
import { type Answered, toolResults } from '../../main/models/toolResults';
import type { ContentBlock, ModelResult, TextBlock, ToolUse } from '../../main/models/types';
import { loggerFor } from '../../main/service/log';
import { callName } from '../../main/talk/ownName';
import { formatNow } from '../../main/talk/stamps';
import type { Body, Speaker, Tool } from '../body';
import { guestName } from '../guests';
import type { Model } from '../model/model';
import { errorClassOf } from '../model/trouble';
import { labelIn, labelOf } from './agenda';
import { Attention, type Reason } from './attention';
import { Company, calls } from './company';
import {
  amongGuests,
  askForWord,
  besideGuests,
  CUES,
  DECIDED_NEXT,
  decideAgain,
  GOODBYE_CUE,
  NOTE_CUE,
  refusal,
  WORD_CUE,
} from './cues';
import type { Goals } from './goals';
import { Hands } from './hands';
import type { Herself, SystemPrompts } from './prompt';
import type { Reports } from './reports';
import { Speech } from './speech';
import { saysStop } from './stopWords';
import { Talk } from './talk';

/** People write in two or three goes, but say a thing at once. */
const WRITTEN_MS = 900;
const SPOKEN_MS = 200;
const SOON_MS = { once: 300, soon: 1500 };
const FAILED_MS = 600;
const DONE_MS = 2500;
/** After a deed this long she may have something to say, although she goes on with the next. */
const LONG_DEED_MS = 45_000;
/** So long she may take to begin what she has just promised. */
const PROMISE_MS = 3000;
/** When she asks a model again that didn't answer. */
const RETRY_MS = [3, 10, 30, 60, 300].map((seconds) => seconds * 1000);
/** So long her last words stand before she is gone. */
const GOODBYE_MS = 1500;

/** Most replies are a line, but a tool may take a drawing of what to build. */
const REPLY_TOKENS = 1500;
const ANSWER_MS = 30_000;
const NOTE_AFTER_NEWS = 25;
/** In one go she asks for so many answers of her tools. */
const MAX_HOPS = 4;
/** So often in a row the player can cut short what she was about to answer. */
const MAX_RESTARTS = 2;

/** Games cut lines at about this length, but a modified one may send more. */
const MAX_LINE = 300;

const QUESTION = /[?？]$/;

const log = loggerFor('mind');
/** The console knows requests and answers by these tags. */
const requests = loggerFor('haiku?');
const answers = loggerFor('haiku!');

const text = (text: string): TextBlock => ({ type: 'text', text });

/** What somebody says where she can hear it. */
export interface Line {
  speaker: Speaker;
  name: string;
  text: string;
  origin: 'game' | 'app';
  voice?: boolean;
  /** It was said over this line of hers. */
  over?: string | undefined;
}

/** Where a line of hers is heard. */
export interface Audience {
  /** By everybody in the game. */
  inGame: boolean;
  /** By the player, in the chat or on the call. */
  inApp: boolean;
}

/** One question to the model. */
interface Thought {
  talk: Talk;
  /** On whose account. */
  asker: Talk['asker'];
  cue: string;
  signal: AbortSignal;
  /** If `false`, she only acts. */
  isHeard: boolean;
  /** Where she reports what has come of it, if not in `talk`. */
  reportTo?: Talk;
}

interface Deps {
  herself: Herself;
  body: Body;
  model: Pick<Model, 'call' | 'about'>;
  system: SystemPrompts;
  tools: readonly Tool[];
  reports: Reports;
  goals: Goals;
  /** Says a line of hers; `written` may name the face that goes with it. */
  say: (line: string, written: string, heard: Audience) => void;
  /** Tells what she is busy with; null for nothing. */
  doing: (what: string | null, input?: object) => void;
}

/** Hears what is said and what happens, and decides what she says and does. It knows no game. */
export class Mind {
  mode: 'reactive' | 'proactive' = 'proactive';
  /** She types as long as people do. */
  types = false;
  /** Her words are spoken aloud. */
  isOnCall = false;
  readonly company: Company;
  private readonly hands: Hands;
  private readonly attention: Attention;
  /** With the player: guests neither hear it nor have a word in it. */
  private readonly confidential: Talk;
  /** In the game while guests are there: without her memory, or a right to what is the player's. */
  private readonly open: Talk;
  private latest: Talk;
  private turn = new AbortController();
  private isThinking = false;
  private restarts = 0;
  private failures = 0;
  /** The player has written in the app, and sees nothing of what she does. */
  private owesWord = false;
  /** She has asked for the player's word in the app. */
  private awaitsWord = false;
  private farewells: (() => void)[] = [];
  private comeAlong = () => {};

  constructor(private readonly deps: Deps) {
    const { tools, body, reports, system } = deps;
    this.confidential = this.latest = new Talk(system.confidential);
    this.open = new Talk(system.open);
    this.hands = new Hands({
      tools: [...body.tools, ...tools],
      doing: (deed) => deps.doing(deed?.tool.name ?? null, deed?.input),
      used: (name, outcome, ms) => reports.countAction(name, outcome, ms),
      ended: (deed, { text, failed }, ms) => {
        const { talk, tool } = deed;
        talk.add(`* ${labelOf(deed)}: ${failed ? `failed, ${text}` : text}`);
        // What the tool was given may be private, or a guest's words.
        const other = talk === this.open ? this.confidential : this.open;
        other.add(`* ${tool.name}: ${failed ? 'failed' : 'done'}`);
        if (failed) this.stir(talk, FAILED_MS);
        else if (this.hands.isFree || ms > LONG_DEED_MS) this.stir(talk, DONE_MS);
      },
    });
    this.company = new Company(deps.herself.name);
    const isFree = () =>
      this.mode === 'proactive' && this.hands.isFree && (!body.isAlone() || body.hasGuests());
    this.attention = new Attention((reason) => this.think(reason), isFree);
  }

  /** What her dashboard shows of her. */
  get activity() {
    const { doing } = this.hands;
    if (!doing) return { activity: 'idle', actionName: null };
    const { name, activity = labelOf(doing) } = doing.tool;
    return { activity, actionName: name };
  }

  /** Whether guests hear what she says now. */
  get isAmongGuests(): boolean {
    return this.latest === this.open;
  }

  hear({ speaker, origin, voice, over, ...line }: Line): void {
    const { herself, reports, body } = this.deps;
    const isGuest = speaker === 'stranger';
    const hasGuests = isGuest || body.hasGuests();
    const talk = hasGuests && origin === 'game' ? this.open : this.confidential;
    // In the game they may go by another name.
    const name = speaker === 'player' ? herself.player : isGuest ? guestName(line.name) : line.name;
    const text = origin === 'game' ? oneLine(line.text, MAX_LINE) : line.text;
    if (!isGuest) reports.hear(speaker === 'player' ? 'player' : 'other', text);
    const how = [
      hasGuests && !isGuest && (origin === 'game' ? 'in the game' : 'in the app'),
      voice && 'aloud',
      over && `over your "${over}"`,
    ].filter(Boolean);
    const told = `${name}${how.length > 0 ? ` (${how.join(', ')})` : ''}: ${text}`;
    talk.add(told);
    if (speaker !== 'player') {
      if (!isGuest) this.company.noteSpeaker(name);
      if (!calls(text, herself.name)) return;
      talk.isWaiting = true;
      // Another companion may pass on the words of a guest who has left.
      if (isGuest || talk === this.confidential) talk.asker ??= 'guest';
      if (isGuest) {
        this.attention.heedGuest(SOON_MS.soon);
      } else {
        this.attention.stir(SOON_MS.soon);
      }
      return;
    }
    if (talk === this.open) this.confidential.add(told);
    const wait = this.company.waitFor(text);
    if (wait === undefined) return;
    // Her hands stop before she has thought about it.
    if (!over && saysStop(text, callName(herself.name))) {
      body.stand();
      this.comeAlong = () => {};
      const dropped = this.hands.stop();
      for (const talk of dropped.length > 0 ? [this.confidential, this.open] : []) {
        const labels = dropped.map((deed) => labelIn(talk, deed)).join('; ');
        talk.add(`* You stopped at once, and left this: ${labels}`);
      }
    }
    this.hands.forgive();
    talk.asker = 'player';
    talk.isWaiting = true;
    this.awaitsWord = false;
    this.owesWord ||= origin === 'app' && !voice;
    reports.startClock(origin);
    if (voice) reports.count(over ? 'voice_interrupt_msgs' : 'voice_msgs');
    const isPatient = this.restarts >= MAX_RESTARTS && this.farewells.length === 0;
    if (this.isThinking && !isPatient) {
      this.restarts++;
      this.turn.abort();
    }
    this.attention.heed(wait + (voice ? SPOKEN_MS : WRITTEN_MS));
  }

  /** Reports what happens in the game, and what she should do about it now. */
  notice(what: string, when: 'once' | 'soon' | 'later', task?: string): void {
    this.addNews(`* ${what}`);
    if (task) this.here.add(`* ${task}`);
    if (when !== 'later') this.stir(this.here, SOON_MS[when]);
  }

  /** Reports what guests must not hear of. */
  confide(what: string, when: 'once' | 'soon' | 'later'): void {
    this.confidential.add(`* ${what}`);
    if (when !== 'later') this.stir(this.confidential, SOON_MS[when]);
  }

  /** Has another model answer what the last one didn't. */
  retry(): void {
    if (this.failures > 0) this.attention.stir(SOON_MS.once);
  }

  /** Holds all that she does and says, until `resume`. */
  hold(): void {
    this.turn.abort();
    this.attention.hold();
    this.hands.hold();
    this.comeAlong = this.deps.body.stand();
  }

  resume(): void {
    this.addNews('* You were made to stand still for a while, and can go on now.');
    this.comeAlong();
    this.hands.resume();
    this.attention.resume(SOON_MS.once);
  }

  /** Has her do this once she has said goodbye, unless somebody keeps her from it. */
  readonly part = (leave: () => void): void => {
    this.farewells.push(leave);
  };

  /** The talk that the game belongs to at this moment. */
  private get here(): Talk {
    return this.deps.body.hasGuests() ? this.open : this.confidential;
  }

  /** The talk that she should think about next. */
  private get waiting(): Talk | undefined {
    return [this.confidential, this.open].find(({ isWaiting, news }) => isWaiting && news.length);
  }

  private addNews(what: string): void {
    this.confidential.add(what);
    this.open.add(what);
  }

  private stir(talk: Talk, ms: number): void {
    talk.isWaiting = true;
    this.attention.stir(ms);
  }

  /** Never rejects. */
  private async think(reason: Reason): Promise<void> {
    if (this.open.asker === 'guest' && !this.deps.body.hasGuests()) {
      // Don't answer a guest who has left.
      this.open.asker = undefined;
      this.open.isWaiting = false;
      if (reason === 'news' && !this.waiting) return;
    }
    const talk = reason === 'promise' ? this.latest : (this.waiting ?? this.here);
    talk.isWaiting = false;
    if (reason === 'news' && talk.news.length === 0) return;
    this.latest = talk;
    this.turn = new AbortController();
    this.isThinking = true;
    const { signal } = this.turn;
    const { asker } = talk;
    let cue = CUES[reason];
    let isHeard = reason !== 'promise';
    let hasSpoken = false;
    for (let hop = 0; hop < MAX_HOPS; hop++) {
      const answer = await this.answer({ talk, asker, cue, signal, isHeard });
      if (!answer || signal.aborted) break;
      if (answer.held.length > 0) await this.decide(answer.held, asker, signal);
      hasSpoken ||= answer.hasSpoken;
      const isLeaving = this.farewells.length > 0;
      const owesWord = this.owesWord && talk === this.confidential;
      const missing = isLeaving ? GOODBYE_CUE : owesWord ? WORD_CUE : '';
      cue = hasSpoken ? '' : missing;
      // Let her say once that she may not.
      const isRefused = hop === 0 && asker === 'guest' && answer.held.length > 0;
      if (!answer.isAsking && !isRefused && !cue) break;
      isHeard ||= cue !== '';
    }
    if (this.farewells.length > 0) await this.leave(signal);
    this.isThinking = false;
    if (this.waiting && this.failures === 0 && !signal.aborted) this.attention.stir(SOON_MS.once);
  }

  /** Returns who hears her. Guests hear nothing private, and the chat has only answers to the player. */
  private audienceOf(talk: Talk, asker: Talk['asker']): Audience {
    const isOpen = talk === this.open;
    return {
      inGame: isOpen || !this.deps.body.hasGuests(),
      inApp: !isOpen || asker === 'player',
    };
  }

  /** One answer of the model, and what comes of it; undefined if there was none. */
  private async answer({ talk, asker, cue, signal, isHeard, reportTo = talk }: Thought) {
    const { herself, reports, model } = this.deps;
    const { news, results } = talk;
    const isAsked = talk.asker === 'player';
    // Not while somebody waits for her words.
    const mayNote = !talk.asker && talk.unnoted + news.length >= NOTE_AFTER_NEWS;
    const isOpen = talk === this.open;
    talk.news = [];
    talk.results = [];
    talk.asker = undefined;
    talk.unnoted += news.length;
    const told = [...news, cue, mayNote && NOTE_CUE].filter(Boolean).join('\n');
    const asked: ContentBlock[] = [...results, ...(told ? [text(told)] : [])];
    const speech = new Speech(
      { ...herself, types: this.types && !this.isOnCall },
      signal,
      (line, written) => {
        const heard = this.audienceOf(talk, asker);
        if (heard.inApp) {
          reports.stopClock({ outcome: 'replied', via: 'say' });
          reports.hear('you', line);
        }
        // Guests may have her say anything, but the player has to know what she asks them.
        const isForPlayer = asker === 'player' || QUESTION.test(line);
        if (isOpen && isForPlayer) this.confidential.add(`* You said in the game: "${line}"`);
        if (!isOpen) this.owesWord = false;
        this.company.noteSpeaker(herself.name);
        this.deps.say(line, written, heard);
      },
    );
    const reply = await this.ask(talk, asked, signal, isHeard ? speech : undefined);
    const isCut = !reply || reply.stopReason === 'max_tokens';
    const uses = reply?.toolUses ?? [];
    // Later calls may depend on it.
    const first = isOpen || asker === 'guest' ? uses.findIndex(this.hands.needsWord) : -1;
    const [free, held] = first < 0 ? [uses, []] : [uses.slice(0, first), uses.slice(first)];
    const [{ results: found, isAsking }] = await Promise.all([
      this.hands.use(free, signal, reportTo),
      speech.end(isCut),
    ]);
    const said = speech.said.length;
    if (!reply && said === 0) {
      // Nothing came of it, so she is told again.
      talk.news.unshift(...news);
      talk.results.unshift(...results);
      talk.asker = isAsked ? 'player' : (talk.asker ?? asker);
      talk.isWaiting = true;
      return undefined;
    }
    const content = asker === 'guest' ? refusal(herself.player) : DECIDED_NEXT;
    found.push(...held.map(({ id }): Answered => [id, { content }]));
    this.restarts = 0;
    if (mayNote || reply?.toolUses.some(({ name }) => name === 'remember')) talk.unnoted = 0;
    if (found.length > 0) talk.results = toolResults(found, await model.about());
    talk.history.add({
      asked,
      answered: [
        text(speech.said.join('\n') || '(silence)'),
        ...(reply?.content.filter(({ type }) => type === 'tool_use') ?? []),
      ],
      gist: [...news, ...speech.said.map((line) => `you: ${line}`)],
    });
    reports.count('llm_turns');
    reports.count(said ? 'say_turns' : 'silent_turns');
    if (found.length > 0) reports.stopClock({ outcome: 'replied', via: 'action' });
    else if (!isAsking) reports.stopClock({ outcome: 'silent' });
    // Words without a deed may have been a promise, but for a question.
    const isQuestion = QUESTION.test(speech.said.at(-1) ?? '?');
    if (isAsked && !isQuestion && found.length === 0 && this.hands.isFree) {
      this.attention.stir(PROMISE_MS, 'promise');
    }
    return { hasSpoken: said > 0, isAsking, held, found };
  }

  /** Decides on tool calls that need the player's word. */
  private async decide(
    held: readonly ToolUse[],
    asker: Talk['asker'],
    signal: AbortSignal,
  ): Promise<void> {
    const { confidential, open } = this;
    const { herself, body } = this.deps;
    const tools = held.map(({ name }) => name).join(', ');
    if (asker === 'guest') {
      // A player who is in the game reads there that she needs it.
      if (this.awaitsWord || !body.isAlone()) return;
      this.awaitsWord = true;
      confidential.asker ??= 'guest';
      this.confide(askForWord(herself.player, tools), 'soon');
      return;
    }
    const answer = await this.answer({
      talk: confidential,
      asker: 'player',
      cue: decideAgain(herself.player, tools),
      signal,
      isHeard: confidential.asker === 'player',
      reportTo: open,
    });
    if (!answer) return;
    for (const [, { content }] of answer.found) open.add(`* ${content}`);
    if (answer.found.length === 0) {
      open.add(`* You left that: ${herself.player} hasn't asked for it.`);
    } else if (answer.isAsking) {
      this.stir(open, FAILED_MS);
    }
  }

  private async ask(
    talk: Talk,
    asked: ContentBlock[],
    signal: AbortSignal,
    speech: Speech | undefined,
  ): Promise<ModelResult | undefined> {
    const { model, herself, body } = this.deps;
    const begun = performance.now();
    try {
      const { vision } = await model.about();
      const sight = vision === 'no' ? undefined : await body.glance?.();
      requests.info('asked');
      const reply = await model.call({
        system: talk.system,
        tools: this.hands.definitions,
        messages: talk.history.with(asked, this.scene(talk), sight?.picture),
        // So that she writes nobody else's lines.
        stopSequences: ['\nHuman:', '\nPlayer:', `\n${herself.player}:`, '\n* '],
        maxTokens: REPLY_TOKENS,
        timeoutMs: ANSWER_MS,
        signal,
        onTextDelta: speech && ((text) => speech.hear(text)),
      });
      this.failures = 0;
      const { input_tokens: read, output_tokens: written, cache_read_input_tokens } = reply.usage;
      answers.info(
        `answered after ${Math.round(performance.now() - begun)} ms, tokens: ${cache_read_input_tokens ?? 0} kept, ${read} read, ${written} written`,
      );
      return reply;
    } catch (error) {
      if (signal.aborted) return undefined;
      log.warn(`no answer: ${(error as Error).message}`);
      this.deps.reports.countError(errorClassOf(error));
      this.attention.stir(RETRY_MS[this.failures++] ?? 300_000);
      return undefined;
    }
  }

  /** What holds for this moment alone. */
  private scene(talk: Talk): string {
    const { company } = this;
    const { body, goals, herself } = this.deps;
    const onCall = `You are on a voice call with ${herself.player}: what you write is spoken aloud, so write only what can be said.`;
    return [
      'NOW',
      body.scene(talk === this.open),
      company.names.length === 1 && `${company.names[0]} plays along, a companion like you.`,
      company.names.length > 1 && `${company.names.join(', ')} play along, companions like you.`,
      this.hands.plansIn(talk),
      talk === this.confidential && goals.list && `Your goals: ${goals.list}.`,
      body.hasGuests() && (talk === this.open ? amongGuests : besideGuests)(herself.player),
      this.isOnCall && onCall,
      `On ${herself.player}'s clock it is ${formatNow()}.`,
    ]
      .filter(Boolean)
      .join('\n');
  }

  private async leave(signal: AbortSignal): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, GOODBYE_MS));
    const farewells = this.farewells.splice(0);
    if (signal.aborted) this.addNews('* You have stayed, since somebody spoke to you.');
    else for (const leave of farewells) leave();
  }
}
