import { DECLINED_NOTE } from '#shared/declined';
import { calls } from '#shared/namesInText';
import { oneLine } from '#shared/oneLine';
import { saysStop, saysStopOver } from '#shared/stopWords';
import { isDeclined } from '../../main/models/refusal';
import { toolResults } from '../../main/models/toolResults';
import type { ContentBlock, ModelResult, TextBlock, ToolUse } from '../../main/models/types';
import { loggerFor } from '../../main/service/log';
import { isStockRefusal } from '../../main/talk/refusesInWords';
import { formatNow } from '../../main/talk/stamps';
import type { Body, Speaker, Tool } from '../body';
import { guestName } from '../guests';
import type { Model } from '../model/model';
import { errorClassOf } from '../model/trouble';
import { labelIn, labelOf } from './agenda';
import { Attention, type Reason } from './attention';
import { Company } from './company';
import {
  ANSWER_CUE,
  amongGuests,
  besideGuests,
  GOODBYE_CUE,
  NOTE_CUE,
  promiseCue,
  QUIET_CUE,
  REPLY_CUE,
  WHISPERING,
} from './cues';
import type { Goals } from './goals';
import { Hands, isGoodbye, isNote } from './hands';
import { History } from './history';
import { Permissions } from './permissions';
import { PlayersWord } from './playersWord';
import type { Herself, SystemPrompts } from './prompt';
import type { Reports } from './reports';
import { Speech, toLine } from './speech';
import { Talk } from './talk';

/**
 * How long she waits for more before she answers. Written messages often come in two or three
 * parts.
 */
const WRITTEN_MS = 900;
const SPOKEN_MS = 200;
const SOON_MS = { once: 300, soon: 1500 };
const FAILED_MS = 600;
const DONE_MS = 2500;
/** After a deed this long she may speak, even if another one follows. */
const LONG_DEED_MS = 45_000;
/** How long she may take to start what she has just promised. */
const PROMISE_MS = 3000;
/** The waits before a failed request to the model is repeated. */
const RETRY_MS = [3, 10, 30, 60, 300].map((seconds) => seconds * 1000);
/** After this many failures, she asks only if something happens: some services charge for them. */
const MAX_RETRIES = 20;
/** After this many failures in a row, she tells those who wait. */
const FAILURES_TO_TELL = 2;
/** How long her last words are shown before she leaves. */
const GOODBYE_MS = 1500;

/** Most replies are a line, but a tool call may contain a building's plan. */
const REPLY_TOKENS = 1500;
const ANSWER_MS = 30_000;
const NOTE_AFTER_NEWS = 25;
/** How often she may ask the model again with the results of her tools. */
const MAX_HOPS = 4;
/** How long after her answer a guest's lines are still meant for her. */
const TALK_MS = 30_000;
/** How often in a row the player can interrupt an answer. */
const MAX_RESTARTS = 2;

/** Games cut lines at about this length, but a modified one may send more. */
const MAX_LINE = 300;

const QUESTION = /[?？]$/;

const log = loggerFor('mind');
/** The console recognises requests and answers by these tags. */
const requests = loggerFor('haiku?');
const answers = loggerFor('haiku!');

const text = (text: string): TextBlock => ({ type: 'text', text });

/** A line that somebody says to her. */
export interface Line {
  speaker: Speaker;
  name: string;
  text: string;
  origin: 'game' | 'app';
  voice?: boolean;
  /** Whether only the speaker may get the answer. */
  isWhisper?: boolean | undefined;
  /** Her line that the speaker interrupted. */
  over?: string | undefined;
}

/** Who hears a line of hers. */
export interface Audience {
  /** Everybody in the game, or only `whisperTo`. */
  inGame: boolean;
  whisperTo: string | undefined;
  /** The player, in the chat or on the call. */
  inApp: boolean;
  /** Whether she answers what the player typed there. */
  answersTyped: boolean;
}

/** One request to the model. */
interface Thought {
  talk: Talk;
  /** The person who caused it. */
  asker: Talk['asker'];
  cue: string;
  signal: AbortSignal;
  /** If `false`, she only acts. */
  isHeard: boolean;
  /** Whether somebody waits for an answer in words. */
  isAwaited?: boolean;
  answersTyped?: boolean;
  /** The talk for the results, if `talk` has only the player's word to decide on. */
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
  /** Says a line. `written` is the model's text, which may name a face. */
  say: (line: string, written: string, audience: Audience) => void;
  /** What she says if the AI service doesn't let her answer. */
  declinedLine: string;
  /** Her line in the game if the AI service fails. */
  failureLine: string;
  /** Reports her current activity, or `null` when she is idle. */
  doing: (what: string | null, input?: object) => void;
}

/** Gets lines and events, and decides what she says and does. It doesn't depend on a game. */
export class Mind {
  mode: 'reactive' | 'proactive' = 'proactive';
  /** Whether she takes as long to answer as somebody who types. */
  types = false;
  /** Whether her lines are spoken aloud. */
  isOnCall = false;
  readonly company: Company;
  private readonly hands: Hands;
  private readonly attention: Attention;
  /** The talk with the player alone. Guests neither hear it nor take part. */
  private readonly confidential: Talk;
  /**
   * The talk in the game while guests are there. It has no access to her memory or the player's
   * things.
   */
  private readonly open: Talk;
  /** The talks with guests who whisper to her, by name. They have access to no more than `open`. */
  private readonly whispers = new Map<string, Talk>();
  private latest: Talk;
  /** The talk in which she may have promised something, but has called no tool for it. */
  private promised: Talk | undefined;
  private readonly playersWord: PlayersWord;
  private readonly permissions: Permissions;
  /** The guests who have spoken. The first line is often a greeting. */
  private readonly met = new Set<string>();
  /** The guests whom she answered last. */
  private partners: { names: readonly string[]; until: number } = { names: [], until: 0 };
  private turn = new AbortController();
  /** Ends what she says in this turn, but not what she does. */
  private voice = new AbortController();
  private isThinking = false;
  private restarts = 0;
  private failures = 0;
  /** Whether she has said that she can't answer now. */
  private hasSaidFailure = false;
  /** Whether the player wrote in the app and can't see what she does. */
  private owesReply = false;
  private afterGoodbye: (() => void)[] = [];
  private followAgain = () => {};
  /** Follows again after a "stop", once the player wants something else. */
  private endWait = () => {};

  constructor(private readonly deps: Deps) {
    const { tools, body, reports, system } = deps;
    this.confidential = this.latest = new Talk(system.confidential);
    this.open = new Talk(system.open);
    this.playersWord = new PlayersWord(deps.herself.name);
    this.hands = new Hands({
      tools: [...body.tools, ...tools],
      isWaiting: () => body.isWaiting?.() ?? false,
      doing: (deed) => deps.doing(deed?.tool.name ?? null, deed?.input),
      used: (name, outcome, ms) => {
        reports.countAction(name, outcome, ms);
        // This wait lasts until she is told to follow.
        if (name === 'stay') this.endWait = () => {};
      },
      ended: (deed, { text, failed }, ms) => {
        const { talk, tool, isAwaited } = deed;
        talk.add(`* ${labelOf(deed)}: ${failed ? `failed, ${text}` : text}`);
        // Leave out the input: it may be private, or a guest's words.
        const result = `* ${tool.name}: ${failed ? 'failed' : 'done'}`;
        const forPlayer = tool.concernsPlayer && !failed ? `* ${tool.name}: ${text}` : result;
        if (talk !== this.confidential) this.confidential.add(forPlayer);
        if (talk !== this.open) this.open.add(result);
        this.playersWord.add(forPlayer);
        if (isAwaited) this.attention.allowThought();
        if (failed) this.planThought(talk, FAILED_MS);
        else if (this.hands.isFree || ms > LONG_DEED_MS) this.planThought(talk, DONE_MS);
      },
    });
    const { herself } = deps;
    const { hands, playersWord } = this;
    this.permissions = new Permissions({ herself, body, hands, playersWord });
    this.company = new Company(deps.herself.username, deps.herself.name);
    const isFree = () =>
      this.mustRetry ||
      (this.mode === 'proactive' && this.hands.isFree && (!body.isAlone() || body.hasGuests()));
    this.attention = new Attention((reason) => this.think(reason), isFree);
  }

  /** Her current activity, for the dashboard. */
  get activity() {
    const { doing } = this.hands;
    if (!doing) return { activity: 'idle', actionName: null };
    const { name, activity = labelOf(doing) } = doing.tool;
    return { activity, actionName: name };
  }

  /** Whether guests hear what she says now. */
  get isAmongGuests(): boolean {
    return this.isForGuests(this.latest);
  }

  hear(line: Line): void {
    const { speaker, origin, voice, over, isWhisper } = line;
    const { herself, reports, body } = this.deps;
    const isGuest = speaker === 'stranger';
    const hasGuests = isGuest || body.hasGuests();
    const talk = this.talkOf(line, hasGuests);
    // In the game, the player may have another name.
    const name = speaker === 'player' ? herself.player : isGuest ? guestName(line.name) : line.name;
    const text = origin === 'game' ? oneLine(line.text, MAX_LINE) : line.text;
    if (hasGuests && speaker !== 'player') this.permissions.hear(speaker);
    if (!isGuest) reports.hear(speaker === 'player' ? 'player' : 'other', text);
    const details = [
      isWhisper
        ? 'in a whisper'
        : hasGuests && !isGuest && (origin === 'game' ? 'in the game' : 'in the app'),
      voice && 'aloud',
      over && `over your "${over}"`,
    ].filter(Boolean);
    const quotedLine = `${name}${details.length > 0 ? ` (${details.join(', ')})` : ''}: ${text}`;
    talk.add(quotedLine);
    if (speaker !== 'player') {
      if (!isGuest) this.company.noteSpeaker(name);
      const isForHer = isWhisper || (isGuest && this.isMeantBy(line.name, text));
      if (!isForHer && !this.company.callsHer(text)) return;
      talk.isWaiting = true;
      // Another companion may repeat the words of a guest who has left.
      if (isGuest || talk !== this.open) talk.asker ??= 'guest';
      if (isGuest) {
        // Some servers show other names in the chat. Those can't be looked up later.
        if (!isWhisper && body.hasGuests(line.name)) talk.callers.push(line.name);
        this.attention.onGuestSpeech(SOON_MS.soon);
      } else {
        this.attention.planThought(SOON_MS.soon);
      }
      return;
    }
    if (talk === this.open) this.confidential.add(quotedLine);
    const callsOthers = this.company.callsOthers(text) || calls(text, ...this.met);
    this.playersWord.hear(text, quotedLine, callsOthers && !this.company.callsHer(text));
    const wait = isWhisper ? 0 : this.company.waitFor(text);
    if (wait === undefined) return;
    if (isWhisper) talk.whisperTo = line.name;
    // Speak aloud again, unless an earlier whisper still waits for its answer.
    else if (talk.asker !== 'player' && !this.isThinking) talk.whisperTo = undefined;
    // Stop her body at once, before the model answers.
    const isStop = (over ? saysStopOver : saysStop)(text, herself.name, herself.username);
    if (isStop) {
      const follow = body.stand();
      const dropped = this.hands.stop();
      if (over && dropped.length === 0) {
        // She was doing nothing, so "stop" was about her words.
        follow();
      } else {
        const { endWait } = this;
        this.endWait = () => {
          follow();
          endWait();
        };
        this.followAgain = () => {};
      }
      for (const talk of dropped.length > 0 ? [this.confidential, this.open] : []) {
        const labels = dropped.map((deed) => labelIn(talk, deed)).join('; ');
        talk.add(`* You stopped at once, and left this: ${labels}`);
      }
    }
    this.hands.resetFailures();
    this.promised = undefined;
    talk.asker = 'player';
    talk.isWaiting = true;
    this.permissions.hear(speaker);
    this.owesReply ||= origin === 'app' && !voice;
    reports.startClock(origin);
    if (voice) reports.count(over ? 'voice_interrupt_msgs' : 'voice_msgs');
    const isPatient = this.restarts >= MAX_RESTARTS && this.afterGoodbye.length === 0;
    if (this.isThinking && (isStop || !isPatient)) {
      this.restarts++;
      this.turn.abort();
    }
    this.attention.onSpeech(wait + (voice ? SPOKEN_MS : WRITTEN_MS));
  }

  /** Returns the talk that a line belongs to. */
  private talkOf({ speaker, name, origin, isWhisper }: Line, hasGuests: boolean): Talk {
    if (!isWhisper) return hasGuests && origin === 'game' ? this.open : this.confidential;
    if (speaker === 'player') return this.confidential;
    const talk = this.whispers.get(name) ?? new Talk(this.deps.system.open, name);
    this.whispers.set(name, talk);
    // A guest who whispers has also heard what was said aloud.
    talk.catchUp(this.open);
    return talk;
  }

  private isForGuests({ system }: Talk): boolean {
    return system === this.deps.system.open;
  }

  /** Whether she whispers to a guest there. */
  private isWhisperedToGuest(talk: Talk): boolean {
    return this.isForGuests(talk) && talk !== this.open;
  }

  /** Whether the player doesn't notice what she says in the game. */
  private isMissedByPlayer(talk: Talk): boolean {
    return this.deps.body.isAlone() || this.isWhisperedToGuest(talk);
  }

  /** Whether a guest greets everybody or goes on talking with her, without saying her name. */
  private isMeantBy(guest: string, text: string): boolean {
    const { names, until } = this.partners;
    const isFirst = !this.met.has(guest);
    this.met.add(guest);
    // Otherwise she and a guest's companion would answer each other forever.
    if (this.attention.isTired) return false;
    const isReply = names.includes(guest) && Date.now() < until;
    return (
      (isFirst || isReply) &&
      !calls(text, this.deps.herself.player) &&
      !this.company.callsOthers(text)
    );
  }

  /** Reports an event in the game, and optionally what she should do about it. */
  notice(what: string, when: 'once' | 'soon' | 'later', task?: string): void {
    this.addNews(`* ${what}`);
    if (task) this.here.add(`* ${task}`);
    if (when !== 'later') this.planThought(this.here, SOON_MS[when]);
  }

  /** Reports an event that guests must not learn of. */
  confide(what: string, when: 'once' | 'soon' | 'later'): void {
    this.confidential.add(`* ${what}`);
    if (when !== 'later') this.planThought(this.confidential, SOON_MS[when]);
  }

  /** Makes her start what she has promised in the app, before she came. */
  keepPromises(): void {
    this.promised = this.confidential;
    this.attention.planThought(SOON_MS.once, 'promise');
  }

  /** Repeats a failed request, after the user has chosen another model. */
  retry(): void {
    if (this.failures > 0) this.attention.planThought(SOON_MS.once);
  }

  /** Makes her say nothing more in this turn. What she does goes on. */
  interrupt(): void {
    if (!this.isThinking) return;
    this.voice.abort();
    this.confidential.add(`* ${this.deps.herself.player} interrupted you.`);
  }

  /** Pauses all that she does and says until `resume`. */
  hold(): void {
    this.turn.abort();
    this.attention.hold();
    this.hands.hold();
    this.followAgain = this.deps.body.stand(true);
  }

  resume(): void {
    this.addNews('* You were made to stand still for a while, and can go on now.');
    this.followAgain();
    this.hands.resume();
    this.attention.resume(SOON_MS.once);
  }

  /** Calls `leave` once she has said goodbye, unless somebody stops her. */
  readonly doAfterGoodbye = (leave: () => void): void => {
    this.afterGoodbye.push(leave);
  };

  /** The talk for events in the game. */
  private get here(): Talk {
    return this.deps.body.hasGuests() ? this.open : this.confidential;
  }

  /** The talk that she should think about next. */
  private get waiting(): Talk | undefined {
    const talks = [this.confidential, this.open, ...this.whispers.values()];
    return talks.find(({ isWaiting, news }) => isWaiting && news.length);
  }

  /** Whether a request has failed that somebody may still wait for. */
  private get mustRetry(): boolean {
    return this.failures > 0 && this.failures < MAX_RETRIES && this.waiting !== undefined;
  }

  private addNews(what: string): void {
    this.playersWord.add(what);
    this.confidential.add(what);
    this.open.add(what);
  }

  private planThought(talk: Talk, ms: number): void {
    talk.isWaiting = true;
    this.attention.planThought(ms);
  }

  /** Answers no guests who have left. Returns whether only they were waiting. */
  private forgetGoneGuests(): boolean {
    const { open } = this;
    const isThere = (guest: string) => this.deps.body.hasGuests(guest);
    let wasWaiting = false;
    for (const [guest, talk] of this.whispers) {
      if (isThere(guest)) continue;
      // Forget the whispers of guests who leave: somebody else may join under the same name.
      this.whispers.delete(guest);
      wasWaiting ||= talk.isWaiting;
    }
    const gone = new Set(open.callers.filter((guest) => !isThere(guest)).map(guestName));
    if (gone.size === 0) return wasWaiting;
    open.add(`* ${[...gone].join(', ')} left before you could answer.`);
    open.callers = open.callers.filter(isThere);
    if (open.asker !== 'guest' || open.callers.length > 0) return false;
    open.asker = undefined;
    open.isWaiting = false;
    return true;
  }

  /** Never rejects. */
  private async think(reason: Reason): Promise<void> {
    if (this.forgetGoneGuests() && reason === 'news' && !this.waiting) return;
    const promised = this.hands.isFree ? this.promised : undefined;
    const isQuiet = reason === 'quiet' && !this.mustRetry;
    const talk = (reason === 'promise' && promised) || (this.waiting ?? this.here);
    const hasNews = talk.isWaiting && talk.news.length > 0;
    const mayHavePromised = talk === promised;
    talk.isWaiting = false;
    if (reason === 'promise' || talk === this.promised) this.promised = undefined;
    if (reason === 'news' && talk.news.length === 0) return;
    if (reason === 'promise' && !hasNews && !mayHavePromised) return;
    this.latest = talk;
    this.turn = new AbortController();
    this.voice = new AbortController();
    this.isThinking = true;
    const { signal } = this.turn;
    const { asker } = talk;
    const answersTyped = this.owesReply && talk === this.confidential;
    const isCalled = asker === 'player' || talk.callers.length > 0 || this.isWhisperedToGuest(talk);
    let isHeard = reason !== 'promise' || hasNews;
    let cue = mayHavePromised ? promiseCue(isHeard) : isQuiet ? QUIET_CUE : '';
    let hasSpoken = false;
    for (let hop = 0; hop < MAX_HOPS; hop++) {
      const isAwaited = isCalled && isHeard && !hasSpoken;
      const thought = { talk, asker, cue, signal, isHeard, isAwaited, answersTyped };
      const answer = await this.answer(thought);
      if (!answer || signal.aborted) break;
      if (answer.held.length > 0) {
        const decided = this.decide(answer.held, { talk, asker, signal });
        // Decide on notes in the background, because they change nothing in the game.
        if (!answer.held.every(isNote)) await decided;
      }
      // A new task ends the wait after a "stop" if the player wants it or she has promised it.
      if ((asker === 'player' || mayHavePromised) && !this.hands.isFree) {
        this.endWait();
        this.endWait = () => {};
      }
      hasSpoken ||= answer.hasSpoken || this.voice.signal.aborted;
      const isLeaving = this.afterGoodbye.length > 0;
      const owesReply = this.owesReply && talk === this.confidential;
      const missing = isLeaving ? GOODBYE_CUE : owesReply ? REPLY_CUE : '';
      cue = hasSpoken ? '' : missing || (answer.hasOnlyNoted ? ANSWER_CUE : '');
      // Let her say once that she may not.
      const isRefused = hop === 0 && asker === 'guest' && !answer.held.every(isNote);
      if (!answer.isAsking && !isRefused && !cue) break;
      isHeard ||= cue !== '';
    }
    if (this.afterGoodbye.length > 0) await this.leave(signal);
    this.isThinking = false;
    if (this.waiting && this.failures === 0 && !signal.aborted)
      this.attention.planThought(SOON_MS.once);
    if (this.promised) this.attention.planThought(PROMISE_MS, 'promise');
  }

  /** Returns who hears her. Guests hear nothing private, and the chat has only answers to the player. */
  private audienceOf({ talk, asker, answersTyped = false }: Thought): Audience {
    const { whisperTo } = talk;
    return {
      inGame: talk === this.open || whisperTo !== undefined || !this.deps.body.hasGuests(),
      whisperTo,
      inApp: !this.isForGuests(talk) || asker === 'player',
      answersTyped,
    };
  }

  /**
   * Sends one request to the model, then says and does what it answers. Returns `undefined` if it
   * failed.
   */
  private async answer(thought: Thought) {
    const { talk, asker, cue, signal, isHeard, isAwaited = false, reportTo } = thought;
    const { herself, reports, model } = this.deps;
    const { news, results, callers } = talk;
    const isAsked = talk.asker === 'player';
    const { stops } = this.hands;
    // Don't ask for a note while somebody waits for an answer.
    const mayNote = !talk.asker && talk.unnoted + news.length >= NOTE_AFTER_NEWS;
    talk.news = [];
    talk.results = [];
    talk.lastAsker = talk.asker ?? talk.lastAsker;
    talk.asker = undefined;
    talk.callers = [];
    talk.unnoted += news.length;
    const newText = [...news, cue, mayNote && NOTE_CUE].filter(Boolean).join('\n');
    const asked: ContentBlock[] = [...results, ...(newText ? [text(newText)] : [])];
    const speech = new Speech(
      { ...herself, types: this.types && !this.isOnCall },
      // On a call, nobody hears what she tells only guests.
      this.audienceOf(thought).inApp ? AbortSignal.any([signal, this.voice.signal]) : signal,
      (line, written) => {
        if (callers.length > 0) this.partners = { names: callers, until: Date.now() + TALK_MS };
        this.say(line, written, thought);
      },
    );
    const reply = await this.ask(thought, asked, isHeard ? speech : undefined);
    if (reply === 'declined') {
      if (isAwaited) await speech.replaceRest(this.deps.declinedLine);
      this.forgetDeclined(news);
      talk.history.add({
        asked: [...results, text(DECLINED_NOTE)],
        answered: [text(speech.said.join('\n') || '(silence)')],
        gist: [DECLINED_NOTE],
      });
      return {
        hasSpoken: speech.said.length > 0,
        isSilent: true,
        hasOnlyNoted: false,
        isAsking: false,
        held: [],
        found: [],
      };
    }
    const isCut = !reply || reply.stopReason === 'max_tokens';
    const uses = reply?.toolUses ?? [];
    const isForGuests = this.isForGuests(talk);
    const { held, free, lacksPermission } = this.permissions.sort(uses, {
      asker,
      isForGuests,
      isDecided: reportTo !== undefined,
    });
    const [{ results: found, isAsking }] = await Promise.all([
      this.hands.use(free, signal, {
        talk: reportTo ?? talk,
        lacksPermission,
        isForPlayer: talk.lastAsker !== 'guest',
        isAwaited: asker === 'player' && !reportTo,
      }),
      speech.end(isCut),
    ]);
    const lineCount = speech.said.length;
    if (!reply && lineCount === 0) {
      // The request failed. Keep its news for the next one.
      talk.news.unshift(...news);
      talk.results.unshift(...results);
      talk.callers.unshift(...callers);
      talk.asker = isAsked ? 'player' : (talk.asker ?? asker);
      talk.isWaiting = true;
      if (isAwaited && !signal.aborted) this.sayFailure(thought);
      return undefined;
    }
    for (const use of held) {
      const content = this.permissions.resultOf(use, asker, this.isMissedByPlayer(talk));
      found.push([use.id, { content }]);
    }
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
    reports.count(lineCount ? 'say_turns' : 'silent_turns');
    if (found.length > 0) reports.stopClock({ outcome: 'replied', via: 'action' });
    else if (!isAsking) reports.stopClock({ outcome: 'silent' });
    // If she has only talked, she may have promised something. Check that soon, unless she asked a
    // question.
    const isQuestion = QUESTION.test(speech.said.at(-1) ?? '?');
    // After a "stop", nothing that she was about to do is wanted any more.
    const mayLackTool = isAsked && this.hands.stops === stops;
    if (mayLackTool && !isQuestion && found.length === 0 && this.hands.isFree) this.promised = talk;
    if (!reply && mayLackTool && !this.hands.isFree) {
      // She may have been about to call a tool, and her current deed hides that it is missing.
      talk.news.unshift(
        '* You broke off there. What you meant to do is not begun yet, so call its tool if it is still wanted.',
      );
      talk.isWaiting = true;
    }
    const hasOnlyNoted = isAwaited && !reply?.text.trim() && uses.length > 0 && uses.every(isNote);
    const isSilent = toLine(reply?.text ?? '', herself) === '';
    return { hasSpoken: lineCount > 0, isSilent, hasOnlyNoted, isAsking, held, found };
  }

  /** Says a line, and notes what the player and the others then know. */
  private say(line: string, written: string, thought: Thought): void {
    const { talk, asker } = thought;
    const { reports } = this.deps;
    const isOpen = talk === this.open;
    const isQuestion = QUESTION.test(line);
    const audience = this.audienceOf(thought);
    if (audience.inApp) {
      reports.stopClock({ outcome: 'replied', via: 'say' });
      reports.hear('you', line);
    }
    // Show the player only answers to them and questions: guests can make her say anything.
    if (isOpen && (asker === 'player' || isQuestion)) {
      this.confidential.add(`* You said in the game: "${line}"`);
    }
    const isSeen = audience.inApp || !this.isMissedByPlayer(talk);
    if (isSeen && isQuestion) this.playersWord.noteQuestion(line);
    if (isOpen) this.open.record(`you: ${line}`);
    if (talk === this.confidential) this.owesReply = false;
    this.company.noteSpeaker();
    this.deps.say(line, written, audience);
  }

  /** Says once that she can't answer, if the AI service has failed repeatedly. */
  private sayFailure(thought: Thought): void {
    if (this.hasSaidFailure || this.failures < FAILURES_TO_TELL) return;
    this.hasSaidFailure = true;
    const { failureLine } = this.deps;
    // Don't count this as her answer, which still follows.
    this.deps.say(failureLine, failureLine, this.audienceOf(thought));
  }

  /** Forgets news that the AI service has declined, or it would decline all later requests. */
  private forgetDeclined(news: readonly string[]): void {
    this.deps.reports.noteDeclined(news);
    this.playersWord.forget(news);
    for (const talk of [this.confidential, this.open]) talk.replaceDeclined(news);
  }

  /** Decides on tool calls that need the player's permission. */
  private async decide(
    held: readonly ToolUse[],
    { talk, asker, signal }: Pick<Thought, 'talk' | 'asker' | 'signal'>,
  ): Promise<void> {
    const { confidential, permissions } = this;
    if (asker === 'guest') {
      const task = permissions.questionFor(held, this.isMissedByPlayer(talk));
      if (!task) return;
      confidential.asker ??= 'guest';
      this.confide(task, 'soon');
      return;
    }
    const { news, cue } = permissions.decisionOn(held);
    const decision = new Talk(this.deps.system.confidential);
    decision.news = news;
    decision.asker = 'player';
    const answer = await this.answer({
      talk: decision,
      asker: 'player',
      cue,
      signal,
      isHeard: false,
      reportTo: talk,
    });
    const goodbyes = this.playersWord.isFarewell ? held.filter(isGoodbye) : [];
    const isUndecided = !answer || (answer.isSilent && answer.found.length === 0);
    if (goodbyes.length > 0 && isUndecided && !signal.aborted) {
      // Both have said goodbye. It would be odd if she stayed.
      const { results } = await this.hands.use(goodbyes, signal, { talk });
      talk.add(permissions.noteDecision(goodbyes, results));
      return;
    }
    if (!answer) {
      talk.add(
        `* ${held.map(({ name }) => name).join(', ')}: not begun yet, so call it again if it is still wanted`,
      );
      if (!signal.aborted) talk.isWaiting = true;
      return;
    }
    talk.add(permissions.noteDecision(held, answer.found));
    // She may have promised it, so let her ask what the player wants.
    const isUnclear = asker === 'player' && answer.found.length === 0 && !held.every(isNote);
    if (answer.isAsking || isUnclear) this.planThought(talk, FAILED_MS);
  }

  /** Returns "declined" if the AI service doesn't let her answer, or `undefined` for other errors. */
  private async ask(
    { talk, signal, isAwaited }: Thought,
    asked: ContentBlock[],
    speech: Speech | undefined,
  ): Promise<ModelResult | 'declined' | undefined> {
    const { model, herself, body } = this.deps;
    const startedAt = performance.now();
    const { history } = talk;
    try {
      const { vision } = await model.about();
      const sight = vision === 'no' ? undefined : await body.glance?.();
      requests.info('asked');
      let hasBegun = false;
      const request = () =>
        model.call({
          system: talk.system,
          tools: this.hands.definitions,
          messages: talk.history.with(asked, this.scene(talk), sight?.picture),
          // Stop before she writes the lines of others.
          stopSequences: ['\nHuman:', '\nPlayer:', `\n${herself.player}:`, '\n* '],
          maxTokens: REPLY_TOKENS,
          timeoutMs: ANSWER_MS,
          signal,
          onTextDelta:
            speech &&
            ((text) => {
              hasBegun ||= text !== '';
              speech.hear(text);
            }),
        });
      const reply = await request().catch(async (error) => {
        if (!isDeclined(error) || hasBegun || history.isEmpty || signal.aborted) throw error;
        // The service may object to earlier messages, so leave them out.
        talk.history = new History();
        const reply = await request();
        talk.history = history.withoutOthers();
        return reply;
      });
      const isTalk = isAwaited && reply.toolUses.length === 0;
      // The user pays for empty answers too, so take them for silence in the end.
      const mayRepeat = this.failures < RETRY_MS.length;
      if (isTalk && mayRepeat && !reply.text.trim()) throw new Error('the model answered nothing');
      this.failures = 0;
      this.hasSaidFailure = false;
      if (isTalk && isStockRefusal(reply.text)) return 'declined';
      const { input_tokens: read, output_tokens: written, cache_read_input_tokens } = reply.usage;
      answers.info(
        `answered after ${Math.round(performance.now() - startedAt)} ms, tokens: ${cache_read_input_tokens ?? 0} kept, ${read} read, ${written} written`,
      );
      return reply;
    } catch (error) {
      talk.history = history;
      if (signal.aborted) return undefined;
      log.warn(`no answer: ${(error as Error).message}`);
      if (isDeclined(error)) {
        this.failures = 0;
        return 'declined';
      }
      this.deps.reports.countError(errorClassOf(error));
      this.attention.planThought(RETRY_MS[this.failures++] ?? 300_000);
      return undefined;
    }
  }

  /** Describes the current moment, which isn't kept in the history. */
  private scene(talk: Talk): string {
    const { company } = this;
    const { body, goals, herself } = this.deps;
    const hasGuests = body.hasGuests();
    const isForGuests = this.isForGuests(talk);
    const isWhisperedToGuest = this.isWhisperedToGuest(talk);
    const onCall = `You are on a voice call with ${herself.player}: what you write is spoken aloud, so write only what can be said, with a full stop at the end.`;
    return [
      'NOW',
      body.scene(isForGuests),
      company.names.length === 1 && `${company.names[0]} plays along, a companion like you.`,
      company.names.length > 1 && `${company.names.join(', ')} play along, companions like you.`,
      this.hands.plansIn(talk),
      !isForGuests && goals.list && `Your goals, some maybe from another world: ${goals.list}.`,
      hasGuests && isForGuests && amongGuests(herself.player),
      isWhisperedToGuest && WHISPERING,
      hasGuests &&
        talk === this.confidential &&
        besideGuests(herself.player, talk.whisperTo !== undefined),
      this.isOnCall && !isWhisperedToGuest && onCall,
      `On ${herself.player}'s clock it is ${formatNow()}.`,
    ]
      .filter(Boolean)
      .join('\n');
  }

  private async leave(signal: AbortSignal): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, GOODBYE_MS));
    const afterGoodbye = this.afterGoodbye.splice(0);
    if (signal.aborted) this.addNews('* You have stayed, since somebody spoke to you.');
    else for (const leave of afterGoodbye) leave();
  }
}
