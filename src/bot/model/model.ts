import type { BotInit, LlmSection } from '#shared/games/botMessages';
import { DEFAULT_MODELS, modelVision, type ProviderKind, type VisionFlag } from '#shared/models';
import { OPENAI_COMPAT_BASE_URLS } from '../../main/models/addresses';
import { createAnthropicProvider } from '../../main/models/anthropic';
import { ChatgptError } from '../../main/models/chatgpt/errors';
import { createOwnProvider, createPlanProvider } from '../../main/models/ownProvider';
import { isDeclined, ProviderRefusal } from '../../main/models/refusal';
import type { ModelProvider, ModelRequest, ModelResult } from '../../main/models/types';
import { callMetered } from '../../main/models/usage';
import type { Program } from '../link/program';
import { Token } from './token';
import { type Trouble, troubleOf } from './trouble';

type Section = Pick<BotInit, 'cloudMode' | 'llm'>;

/** The language model that speaks for her. Follows the user's choice. */
export class Model {
  private provider: Promise<ModelProvider>;
  /** Identifies the user to the hosted service or their ChatGPT plan. */
  private token: Token | undefined;
  /** The last failure that was reported to the user. */
  private trouble: string | undefined;

  constructor(
    private readonly program: Program,
    first: Section,
  ) {
    this.provider = this.choose(first);
    program.listen({
      'backend-switch': (section) => {
        this.trouble = undefined;
        this.provider = this.choose(section);
      },
      jwt: ({ jwt }) => this.token?.renew({ token: jwt }),
      'chatgpt-token': ({ code, error, ...renewed }) =>
        this.token?.renew({
          ...renewed,
          error: code ? new ChatgptError(code as ChatgptError['code'], error ?? '') : undefined,
        }),
    });
  }

  async call(request: ModelRequest): Promise<ModelResult> {
    const asked = this.provider;
    const provider = await asked;
    const result = await callMetered(provider, request, (use) => {
      // Report no usage for the hosted service: it costs the user nothing.
      if (provider.backend === 'local') this.program.send({ type: 'llm-usage', ...use });
    }).catch((error) => {
      // Ignore the error if the user has chosen another model.
      const isLatest = asked === this.provider;
      if (isLatest && !request.signal?.aborted && !isDeclined(error))
        this.reportTrouble(troubleOf(error));
      throw error;
    });
    if (this.trouble) this.program.send({ type: 'model-answers' });
    this.trouble = undefined;
    return result;
  }

  /** Returns facts about the model for analytics. */
  async about(): Promise<Pick<ModelProvider, 'backend' | 'kind' | 'model' | 'vision'>> {
    return this.provider;
  }

  private reportTrouble(trouble: Trouble): void {
    // Report a failure only once.
    if (trouble.error !== this.trouble) this.program.send({ type: 'error', ...trouble });
    this.trouble = trouble.error;
  }

  private async choose({ cloudMode, llm }: Section): Promise<ModelProvider> {
    const provider = await (llm ? this.ownProvider(llm) : this.hostedProvider(cloudMode));
    this.program.send({ type: 'vision-capability', visionCapable: provider.vision !== 'no' });
    return provider;
  }

  private async hostedProvider({ baseURL, authToken } = { baseURL: '', authToken: '' }) {
    const token = new Token({ token: authToken }, () => this.program.send({ type: 'request-jwt' }));
    this.token = token;
    const reach = (authToken: string) => createAnthropicProvider({ baseURL, authToken });
    let latest = { token: authToken, provider: await reach(authToken) };
    const answer = async (request: ModelRequest, token: string) => {
      if (token !== latest.token) latest = { token, provider: await reach(token) };
      return latest.provider.call(request);
    };
    return {
      ...latest.provider,
      async call(request: ModelRequest) {
        const { token: known } = await token.get();
        return answer(request, known).catch(async (error) => {
          if (!(error instanceof ProviderRefusal) || error.status !== 401) throw error;
          const { token: fresh } = await token.get({ refused: known });
          if (fresh === known) throw error;
          return answer(request, fresh);
        });
      },
    };
  }

  private async ownProvider(llm: LlmSection): Promise<ModelProvider> {
    const kind = llm.provider as ProviderKind;
    const { api_key: apiKey, base_url: baseUrl, model = DEFAULT_MODELS[kind] } = llm;
    if (kind !== 'chatgpt') return createOwnProvider({ kind, apiKey, model, baseUrl });

    const first = { token: apiKey, expiresAt: llm.token_expires_at };
    const token = new Token(first, () =>
      this.program.send({ type: 'request-chatgpt-token', force: true }),
    );
    this.token = token;
    const vision: VisionFlag = llm.vision ? 'yes' : modelVision(kind, model);
    return createPlanProvider(
      { model, reasoningEffort: llm.reasoning_effort ?? null, vision },
      {
        baseURL: baseUrl ?? OPENAI_COMPAT_BASE_URLS.openai,
        getAccessToken: (options) => token.get(options),
      },
    );
  }
}
