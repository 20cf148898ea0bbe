import type { FromBot, ToBot } from '#shared/games/botMessages';
import { onAiBackendKindChanged } from '../../llm/backendKind';
import { recordLlmUsage } from '../../llm/usage/ledger';
import { loggerFor } from '../../service/log';
import type { BotFailure } from './failure';
import { type ModelSection, readModelAccess } from './modelSections';
import { chatgptTokens, hostedTokens, type TokenSupply } from './tokens';

const asUnchanged = (error: Error) =>
  loggerFor('kez/sup').warn(`a bot goes on with the model it has: ${error.message}`);

interface Ways {
  post: (message: ToBot) => boolean;
  /** Hears why nothing answers her any more after the user has chosen another service. */
  warn: (trouble: BotFailure) => void;
}

/** Keeps one bot in touch with the model that the user has chosen, for as long as it plays. */
export class ModelAccess {
  private section: ModelSection | undefined;
  private tokens: TokenSupply | undefined;
  private latest: Promise<unknown> = Promise.resolve();
  private unfollow = () => {};
  private isClosed = false;

  constructor(
    private readonly scope: string,
    private readonly ways: Ways,
  ) {}

  /** What the bot begins with; rejects where nothing would answer. It is told of later changes. */
  open(): Promise<ModelSection> {
    this.unfollow = onAiBackendKindChanged(() => {
      this.latest = this.latest.then(() => this.change()).catch(asUnchanged);
    });
    const opened = this.begin();
    this.latest = opened.catch(() => {});
    return opened;
  }

  private async begin(): Promise<ModelSection> {
    const { section, trouble } = await readModelAccess();
    if (trouble) throw trouble;
    this.use(section);
    return section;
  }

  private async change(): Promise<void> {
    const { section, trouble } = await readModelAccess();
    if (this.isClosed) return;
    if (trouble) this.ways.warn(trouble);
    this.ways.post({ type: 'backend-switch', ...section });
    this.use(section);
  }

  hear(message: FromBot): void {
    this.tokens?.hear(message);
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

  private use(section: ModelSection): void {
    if (this.isClosed) return;
    const { post } = this.ways;
    this.section = section;
    this.tokens?.stop();
    if ('cloudMode' in section) this.tokens = hostedTokens(post, section.cloudMode.authToken);
    else if (section.llm.provider !== 'chatgpt') this.tokens = undefined;
    else this.tokens = chatgptTokens(post, section.llm.api_key);
  }
}
