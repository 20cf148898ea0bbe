import { isDeepStrictEqual } from 'node:util';
import type { FromBot, ToBot } from '#shared/games/botMessages';
import { onConfigChanged } from '../../config/store';
import { onAiBackendKindChanged } from '../../llm/backendKind';
import { onApiKeySaved } from '../../llm/keys';
import { recordLlmUsage } from '../../llm/usage/ledger';
import { loggerFor } from '../../service/log';
import type { BotFailure } from './failure';
import { type ModelSection, readModelAccess } from './modelSections';
import { chatgptTokens, hostedTokens, type TokenSupply } from './tokens';

const logUnchanged = (error: Error) =>
  loggerFor('kez/sup').warn(`a bot goes on with the model it has: ${error.message}`);

interface Callbacks {
  post: (message: ToBot) => boolean;
  /** Called after the user has changed the model. `trouble` is set if the new one can't answer. */
  changed: (trouble?: BotFailure) => void;
}

/** Sends one bot the user's model settings, and their changes while it plays. */
export class ModelAccess {
  private section: ModelSection | undefined;
  private tokens: TokenSupply | undefined;
  private lastChange: Promise<unknown> = Promise.resolve();
  private unfollow = () => {};
  private isClosed = false;

  constructor(
    private readonly scope: string,
    private readonly callbacks: Callbacks,
  ) {}

  /**
   * Returns the bot's first settings, and sends it later changes. Rejects if the model can't
   * answer.
   */
  open(): Promise<ModelSection> {
    const change = () => {
      this.lastChange = this.lastChange.then(() => this.change()).catch(logUnchanged);
    };
    const following = [
      onAiBackendKindChanged(change),
      onConfigChanged(['provider', 'provider_config'], change),
      onApiKeySaved(change),
    ];
    this.unfollow = () => {
      for (const unfollow of following) unfollow();
    };
    const opened = this.readFirst();
    this.lastChange = opened.catch(() => {});
    return opened;
  }

  private async readFirst(): Promise<ModelSection> {
    const { section, trouble } = await readModelAccess();
    if (trouble) throw trouble;
    this.apply(section);
    return section;
  }

  private async change(): Promise<void> {
    const { section, trouble } = await readModelAccess();
    if (this.isClosed || isDeepStrictEqual(section, this.section)) return;
    this.callbacks.post({ type: 'backend-switch', ...section });
    this.callbacks.changed(trouble);
    this.apply(section);
  }

  onMessage(message: FromBot): void {
    this.tokens?.onMessage(message);
    if (message.type !== 'llm-usage' || !this.section || 'cloudMode' in this.section) return;
    const { provider } = this.section.llm;
    const { model = '', usage } = message;
    void recordLlmUsage({ provider, model: model.slice(0, 200), usage }, this.scope);
  }

  close(): void {
    this.isClosed = true;
    this.unfollow();
    this.tokens?.stop();
  }

  private apply(section: ModelSection): void {
    if (this.isClosed) return;
    const { post } = this.callbacks;
    this.section = section;
    this.tokens?.stop();
    if ('cloudMode' in section) this.tokens = hostedTokens(post, section.cloudMode.authToken);
    else if (section.llm.provider !== 'chatgpt') this.tokens = undefined;
    else this.tokens = chatgptTokens(post, section.llm.api_key);
  }
}
