import { toolResults } from '../../main/models/toolResults';
import type { ContentBlock, ModelResult, TextBlock } from '../../main/models/types';
import { loggerFor } from '../../main/service/log';
import { formatNow } from '../../main/talk/stamps';
import type { Body, Speaker, Tool } from '../body';
import type { Model } from '../model/model';
import { errorClassOf } from '../model/trouble';
import { labelOf } from './agenda';
import { Attention, type Reason } from './attention';
import { Company, callName, calls } from './company';
import { CUES, GOODBYE_CUE, NOTE_CUE, WORD_CUE } from './cues';
import type { Goals } from './goals';
import { Hands } from './hands';
import { History } from './history';
import type { Herself } from './prompt';
import type { Reports } from './reports';
import { Speech } from './speech';
import { saysStop } from './stopWords';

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
/** Of what happens while nobody asks her, the latest counts. */
const MAX_NEWS = 60;
const NOTE_AFTER_NEWS = 25;
/** In one go she asks for so many answers of her tools. */
const MAX_HOPS = 4;
/** So often in a row the player can cut short what she was about to answer. */
const MAX_RESTARTS = 2;

const log = loggerFor('mind');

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

interface Deps {
  herself: Herself;
  body: Body;
  model: Pick<Model, 'call' | 'about'>;
  system: TextBlock[];
  tools: readonly Tool[];
  reports: Reports;
  goals: Goals;
  /** Says a line of hers; `written` may name the face that goes with it. */
  say: (line: string, written: string) => void;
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
  private readonly history = new History();
  private readonly attention: Attention;
  /** What she hasn't been told yet. */
  private news: string[] = [];
  private results: ContentBlock[] = [];
  private turn = new AbortController();
  private isThinking = false;
  private restarts = 0;
  private failures = 0;
  private isAsked = false;
  /** The player has written in the app, and sees nothing of what she does. */
  private owesWord = false;
  /** What has happened since her last note. */
  private unnoted = 0;
  private farewells: (() => void)[] = [];
  private comeAlong = () => {};

  constructor(private readonly deps: Deps) {
    const { tools, body, reports } = deps;
    this.hands = new Hands({
      tools: [...body.tools, ...tools],
      doing: (deed) => deps.doing(deed?.tool.name ?? null, deed?.input),
      used: (name, outcome, ms) => reports.countAction(name, outcome, ms),
      ended: (what, { text, failed }, ms) => {
        this.addNews(`* ${what}: ${failed ? `failed, ${text}` : text}`);
        if (failed) this.attention.stir(FAILED_MS);
        else if (this.hands.isFree || ms > LONG_DEED_MS) this.attention.stir(DONE_MS);
      },
    });
    this.company = new Company(deps.herself.name);
    const isFree = () =>
      this.mode === 'proactive' && this.hands.isFree && !this.deps.body.isAlone();
    this.attention = new Attention((reason) => this.think(reason), isFree);
  }

  /** What her dashboard shows of her. */
  get activity() {
    const { doing } = this.hands;
    if (!doing) return { activity: 'idle', actionName: null };
    const { name, activity = labelOf(doing) } = doing.tool;
    return { activity, actionName: name };
  }

  hear(line: Line): void {
    const { herself, reports, body } = this.deps;
    const { speaker, voice, over, origin } = line;
    // In the game they may go by another name.
    const name = speaker === 'player' ? herself.player : line.name;
    reports.hear(speaker === 'player' ? 'player' : 'other', line.text);
    const how = [voice && 'aloud', over && `over your "${over}"`].filter(Boolean).join(', ');
    this.addNews(`${name}${how && ` (${how})`}: ${line.text}`);
    if (speaker !== 'player') {
      if (speaker === 'companion') this.company.noteSpeaker(name);
      if (calls(line.text, herself.name)) this.attention.stir(SOON_MS.soon);
      return;
    }
    const wait = this.company.waitFor(line.text);
    if (wait === undefined) return;
    // Her hands stop before she has thought about it.
    if (!over && saysStop(line.text, callName(herself.name))) {
      body.stand();
      this.comeAlong = () => {};
      const dropped = this.hands.stop();
      if (dropped) this.addNews(`* You stopped at once, and left this: ${dropped}`);
    }
    this.hands.forgive();
    this.isAsked = true;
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

  notice(what: string, when: 'once' | 'soon' | 'later'): void {
    this.addNews(`* ${what}`);
    if (when !== 'later') this.attention.stir(SOON_MS[when]);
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

  private addNews(what: string): void {
    this.news.push(what);
    if (this.news.length > MAX_NEWS) this.news.shift();
  }

  /** Never rejects. */
  private async think(reason: Reason): Promise<void> {
    if (reason === 'news' && this.news.length === 0) return;
    this.turn = new AbortController();
    this.isThinking = true;
    const { signal } = this.turn;
    let cue = CUES[reason];
    let isHeard = reason !== 'promise';
    let hasSpoken = false;
    for (let hop = 0; hop < MAX_HOPS; hop++) {
      const answer = await this.answer(cue, signal, isHeard);
      if (!answer || signal.aborted) break;
      hasSpoken ||= answer.hasSpoken;
      if (hasSpoken) this.owesWord = false;
      const isLeaving = this.farewells.length > 0;
      const missing = isLeaving ? GOODBYE_CUE : this.owesWord ? WORD_CUE : '';
      cue = hasSpoken ? '' : missing;
      if (!answer.isAsking && !cue) break;
      isHeard ||= cue !== '';
    }
    if (this.farewells.length > 0) await this.leave(signal);
    this.isThinking = false;
  }

  /** One answer of the model, and what comes of it; undefined if there was none. */
  private async answer(cue: string, signal: AbortSignal, isHeard: boolean) {
    const { herself, reports, model } = this.deps;
    const { news, results, isAsked } = this;
    this.news = [];
    this.results = [];
    this.isAsked = false;
    this.unnoted += news.length;
    // Not while somebody waits for her words.
    const mayNote = !isAsked && this.unnoted >= NOTE_AFTER_NEWS;
    const told = [...news, cue, mayNote && NOTE_CUE].filter(Boolean).join('\n');
    const asked: ContentBlock[] = [...results, ...(told ? [text(told)] : [])];
    const speech = new Speech(
      { ...herself, types: this.types && !this.isOnCall },
      signal,
      (line, written) => {
        reports.stopClock({ outcome: 'replied', via: 'say' });
        reports.hear('you', line);
        this.company.noteSpeaker(herself.name);
        this.deps.say(line, written);
      },
    );
    const reply = await this.ask(asked, signal, isHeard ? speech : undefined);
    const isCut = !reply || reply.stopReason === 'max_tokens';
    const [{ results: found, isAsking }] = await Promise.all([
      this.hands.use(reply?.toolUses ?? [], signal),
      speech.end(isCut),
    ]);
    const said = speech.said.length;
    if (!reply && said === 0) {
      // Nothing came of it, so she is told again.
      this.news.unshift(...news);
      this.results.unshift(...results);
      this.isAsked ||= isAsked;
      return undefined;
    }
    this.restarts = 0;
    if (mayNote || reply?.toolUses.some(({ name }) => name === 'remember')) this.unnoted = 0;
    if (found.length > 0) this.results = toolResults(found, await model.about());
    this.history.add({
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
    const isQuestion = /[?？]$/.test(speech.said.at(-1) ?? '?');
    if (isAsked && !isQuestion && found.length === 0 && this.hands.isFree) {
      this.attention.stir(PROMISE_MS, 'promise');
    }
    return { hasSpoken: said > 0, isAsking };
  }

  private async ask(
    asked: ContentBlock[],
    signal: AbortSignal,
    speech: Speech | undefined,
  ): Promise<ModelResult | undefined> {
    const { model, system, herself, body } = this.deps;
    const begun = performance.now();
    try {
      const { vision } = await model.about();
      const sight = vision === 'no' ? undefined : await body.glance?.();
      const reply = await model.call({
        system,
        tools: this.hands.definitions,
        messages: this.history.with(asked, this.scene(), sight?.picture),
        // So that she writes nobody else's lines.
        stopSequences: ['\nHuman:', '\nPlayer:', `\n${herself.player}:`, '\n* '],
        maxTokens: REPLY_TOKENS,
        timeoutMs: ANSWER_MS,
        signal,
        onTextDelta: speech && ((text) => speech.hear(text)),
      });
      this.failures = 0;
      const { input_tokens: read, output_tokens: written, cache_read_input_tokens } = reply.usage;
      log.info(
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
  private scene(): string {
    const { company } = this;
    const { body, goals, herself } = this.deps;
    const onCall = `You are on a voice call with ${herself.player}: what you write is spoken aloud, so write only what can be said.`;
    return [
      'NOW',
      body.scene(),
      company.names.length === 1 && `${company.names[0]} plays along, a companion like you.`,
      company.names.length > 1 && `${company.names.join(', ')} play along, companions like you.`,
      this.hands.plans,
      goals.list && `Your goals: ${goals.list}.`,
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
