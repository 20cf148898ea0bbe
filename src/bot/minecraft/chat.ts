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

interface Deps {
  bot: Bot;
  company: Company;
  senses: Senses;
  /** Somebody speaks who stands there. */
  onSpeech: (name: string) => void;
}

/** Hears what people say, and what the game tells of them. */
export function listen({ bot, company, senses, onSpeech }: Deps): void {
  const hear = (name: string, text: string) => {
    if (name === bot.username || !text.trim()) return;
    senses.heard(company.whoIs(name), name, text);
    onSpeech(name);
  };
  bot.on('chat', hear);
  bot.on('whisper', hear);
  bot.on('message', (message) => {
    const { translate = '' } = message;
    const isNews = /^(death\.(?!fell\.accident\.water)|chat\.type\.advancement)/.test(translate);
    const text = message.toString();
    const [name = ''] = text.split(' ');
    // Her own death she feels herself.
    if (!isNews || name === bot.username) return;
    const isHard = translate.startsWith('death.') && company.whoIs(name) === 'player';
    senses.noticed(text.replace(name, company.call(name)), isHard ? 'soon' : 'later');
  });
}
