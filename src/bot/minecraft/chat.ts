import type { Bot } from 'mineflayer';
import type { Senses } from '../body';
import type { Company } from './company';
import type { Places } from './land/places';

/** The longest message that the game accepts, in older versions and since 1.11. */
const MESSAGE_CHARS = { older: 100, newer: 256 };

/**
 * Sends a line to the game's chat, or whispers it to one person. The line itself is never taken for
 * a command.
 */
export function say(bot: Bot, line: string, whisperTo?: string): void {
  const command = whisperTo === undefined ? '' : `/tell ${quoteName(bot, whisperTo)} `;
  const maxChars = MESSAGE_CHARS[bot.supportFeature('lessCharsInChat') ? 'older' : 'newer'];
  // The game throws out players who send control characters or its mark for colours.
  const words = line.replace(/\s+/g, ' ').replace(/[§\p{Cc}]/gu, '');
  for (let at = 0; at < words.length; ) {
    const rest = words.slice(at, at + maxChars - command.length);
    const end =
      at + rest.length < words.length ? rest.lastIndexOf(' ') + 1 || rest.length : rest.length;
    const piece = rest
      .slice(0, end)
      .replace(/^[\s/]+/, '')
      .trim();
    if (piece) bot.chat(command + piece);
    at += end;
  }
}

/** Returns a player's name for a command. Since 1.13, all but Latin letters need quotes there. */
export const quoteName = (bot: Pick<Bot, 'supportFeature'>, name: string): string =>
  /^[\w.+-]+$/.test(name) || !bot.supportFeature('theFlattening') ? name : JSON.stringify(name);

/** After this time, lost things have disappeared. */
const LYING_MS = 300_000;

/** The language keys of speech. */
const SPEECH = { chat: 'chat.type.text', whisper: 'commands.message.display.incoming' };
type SpeechKind = keyof typeof SPEECH;
const NOBODY = '00000000-0000-0000-0000-000000000000';

interface Message {
  text?: string;
  translate?: string;
  /** The names in the text, the victim's first. */
  with?: Message[];
  extra?: Message[];
  toString(): string;
}

/** Whether all its words are the game's own. */
function isOfGame({ text, translate = '', with: parts = [], extra = [] }: Message): boolean {
  // Up to 1.16.1, advancements are in brackets that belong to no translation.
  const [title, end] = extra;
  if (text === '[' && title && extra.length === 2 && String(end) === ']') return isOfGame(title);
  return /^[\w.]+$/.test(translate) && extra.length === 0 && parts.every(isOfGame);
}

interface Deps {
  bot: Bot;
  company: Company;
  places: Pick<Places, 'all' | 'name' | 'forget'>;
  senses: Senses;
  /** Is called with the name of a visible speaker. */
  onSpeech: (name: string) => void;
}

/** Returns what somebody here says, if the line has the game's own form. */
function speechIn(message: Message, people: readonly string[]) {
  const [name = '', text = ''] = (message.with ?? []).map(String);
  if (!people.includes(name)) return undefined;
  const line = message.toString();
  if (line === `<${name}> ${text}`) return { kind: 'chat', name, text } as const;
  if (line === `${name} whispers to you: ${text}`) return { kind: 'whisper', name, text } as const;
  return undefined;
}

/** Returns the text without names that guests have given to monsters and swords. */
function newsIn(message: Message, people: readonly string[]): string {
  const [, killer] = message.with ?? [];
  const name = killer && !isOfGame(killer) && killer.toString();
  const text = message.toString();
  const news = name && !people.includes(name) ? text.replace(name, 'something') : text;
  return news.replace(/ using .*/, '');
}

/** Reports what people say, and the game's news about them. */
export function listen({ bot, company, places, senses, onSpeech }: Deps): void {
  /**
   * Whether this person sent the latest line. Others can look like it: "/me Sam: hi" shows "* Al
   * Sam: hi".
   */
  let isFrom = (_name: string, _kind: SpeechKind): boolean => false;
  /** Whether everybody has heard the latest line, as in "<K> Sam whispers to you: hi". */
  let isAloud = true;
  // Up to 1.18, whispers are system messages, and the library drops the sender of those.
  let systemSender: string | undefined;
  bot._client.prependListener('systemChat', ({ sender }: { sender?: string }) => {
    systemSender = sender;
  });
  // Up to 1.15, no message has a sender. Since 1.19, only messages of commands lack it.
  const mayLackSender = !bot.supportFeature('signedChat');
  bot.on('message', (message, position, chatSender?: string | null) => {
    const { translate } = message;
    const sender = position === 'system' ? systemSender : chatSender;
    isAloud = message.toString().startsWith('<');
    isFrom = (name, kind) => {
      if (sender && sender !== NOBODY) return sender === bot.players[name]?.uuid;
      if (kind === 'whisper') return mayLackSender && !sender && translate === SPEECH.whisper;
      return position === 'chat' && (!translate || translate === SPEECH.chat);
    };
  });
  const hear = (kind: SpeechKind, name: string, text: string) => {
    const isWhisper = kind === 'whisper';
    // "<K> Sam whispers to you: hi" was said aloud.
    if (name === bot.username || !text.trim() || (isWhisper && isAloud)) return;
    const speaker = isFrom(name, kind) ? company.whoIs(name) : 'stranger';
    if (speaker === 'player') company.noteActivity();
    senses.heard(speaker, name, text, isWhisper);
    onSpeech(name);
  };
  // The library reads lines of other forms too, but only names in Latin letters.
  let isHeard = false;
  bot.on('message', (message: Message) => {
    const speech = speechIn(message, company.names);
    isHeard = speech !== undefined;
    if (speech) hear(speech.kind, speech.name, speech.text);
  });
  for (const kind of ['chat', 'whisper'] as const) {
    bot.on(kind, (name, text) => {
      if (!isHeard) hear(kind, name, text);
    });
  }
  bot.on('message', (message: Message) => {
    const { translate = '' } = message;
    const isNews =
      /^(death\.(?!fell\.accident\.water)|chat\.type\.(advancement|achievement$))/.test(translate);
    const name = String(message.with?.[0]);
    // Guests who may use commands can send any text as news. Her body reports her own death.
    if (!isNews || !isOfGame({ ...message, with: [] }) || !company.names.includes(name)) return;
    const text = newsIn(message, company.names).replace(name, company.call(name));
    const isHard = translate.startsWith('death.') && company.whoIs(name) === 'player';
    if (!isHard) return senses.noticed(text, 'later');
    company.diedAt = Date.now();
    // Until they respawn, their body is still there.
    const at = company.player?.position;
    if (!at) return senses.noticed(text, 'soon');
    const place = `where ${company.playerLabel} died`;
    places.name(place, at);
    const spot = places.all.get(place);
    const forget = () => {
      if (places.all.get(place) === spot) places.forget(place);
    };
    setTimeout(forget, LYING_MS).unref();
    senses.noticed(`${text}. You saw it, and can go there: "${place}"`, 'soon');
  });
}
