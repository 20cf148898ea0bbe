import type { Bot } from 'mineflayer';
import type { Senses } from '../body';
import type { Company } from './company';

/** Older versions cut what is longer. */
const LINE_CHARS = 240;

/** Says a line for everybody to read, and never a command of the game. */
export function say(bot: Bot, line: string): void {
  const words = line.replace(/\s+/g, ' ');
  for (let at = 0; at < words.length; ) {
    const rest = words.slice(at, at + LINE_CHARS);
    const end =
      at + rest.length < words.length ? rest.lastIndexOf(' ') + 1 || rest.length : rest.length;
    const piece = rest
      .slice(0, end)
      .replace(/^[\s/]+/, '')
      .trim();
    if (piece) bot.chat(piece);
    at += end;
  }
}

/** How older versions of the game mark speech, which don't tell who sent a line. */
const SPEECH = { chat: 'chat.type.text', whisper: 'commands.message.display.incoming' };
const NOBODY = '00000000-0000-0000-0000-000000000000';

interface Message {
  translate?: string;
  /** The names in it, the victim's first. */
  with?: Message[];
  toString(): string;
}

interface Deps {
  bot: Bot;
  company: Company;
  senses: Senses;
  /** Somebody speaks who stands there. */
  onSpeech: (name: string) => void;
}

/** Returns the text without names that guests have given to monsters and swords. */
function newsIn(message: Message, people: readonly string[]): string {
  const [, killer] = message.with ?? [];
  const name = killer?.translate ? '' : killer?.toString();
  const text = message.toString();
  const news = name && !people.includes(name) ? text.replace(name, 'something') : text;
  return news.replace(/ using .*/, '');
}

/** Hears what people say, and what the game tells of them. */
export function listen({ bot, company, senses, onSpeech }: Deps): void {
  /** Whether the latest line is theirs. Others can look like it: "/me Sam: hi" shows "* Al Sam: hi". */
  let isFrom = (_name: string, _kind: keyof typeof SPEECH): boolean => false;
  bot.on('message', ({ translate }, position, sender?: string | null) => {
    isFrom = (name, kind) => {
      if (sender && sender !== NOBODY) return sender === bot.players[name]?.uuid;
      return position === 'chat' && (!translate || translate === SPEECH[kind]);
    };
  });
  for (const kind of ['chat', 'whisper'] as const) {
    bot.on(kind, (name, text) => {
      if (name === bot.username || !text.trim()) return;
      senses.heard(isFrom(name, kind) ? company.whoIs(name) : 'stranger', name, text);
      onSpeech(name);
    });
  }
  bot.on('message', (message) => {
    const { translate = '' } = message;
    const isNews = /^(death\.(?!fell\.accident\.water)|chat\.type\.advancement)/.test(translate);
    if (!isNews) return;
    const text = newsIn(message, company.names);
    const [name = ''] = text.split(' ');
    // Her own death she feels herself.
    if (name === bot.username) return;
    const isHard = translate.startsWith('death.') && company.whoIs(name) === 'player';
    senses.noticed(text.replace(name, company.call(name)), isHard ? 'soon' : 'later');
  });
}
