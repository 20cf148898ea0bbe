import type { ChatgptSignInOptions, ChatgptSignInResult, ChatgptStatus } from '../chatgpt';
import type { BackendKind, UserConfig } from '../config';
import type { RendererSettableKey } from '../configOwners';
import type { LlmCapability, ModelListing, ProviderKind } from '../models';
import type { SpendAlert } from '../usage/spendAlert';
import type { UsageSummary } from '../usage/summary';
import type { FeedbackSubmitArgs, ReportSubmitArgs } from './arguments';
import { ask, push, request, send } from './entry';

/** The settings, and the profile that they were read in. */
export type PageConfig = UserConfig & {
  read_in: string;
  /** The user's preferred language in the system, such as "de-AT". */
  system_language?: string;
};

/** A page's changes to the settings. They are refused if another profile has opened. */
export type ConfigChange = Partial<Pick<UserConfig, RendererSettableKey>> &
  Pick<PageConfig, 'read_in'>;

/** Whether the profile was set up before, and the user's name if known. */
export interface ProfileSetup {
  returning: boolean;
  /** In a new profile without an account, the name from the account that was used last. */
  preferredName: string;
}

export const config = {
  get: ask<PageConfig>().as('getConfig'),
  save: request<(change: ConfigChange) => void>().as('saveConfig'),
  /** Restores the defaults, but keeps the user's names and picture. */
  reset: ask<void>().as('resetConfig'),
  /** Saves the key of the current provider. Choosing another provider deletes it. */
  saveApiKey: request<(key: string) => void>().as('saveApiKey'),
  hasApiKey: ask<boolean>().as('hasApiKey'),
  profileState: ask<ProfileSetup>(),
};

export const llm = {
  listModels: request<(provider: ProviderKind) => ModelListing>().record('provider'),
  test: request<
    (
      provider: ProviderKind,
      model?: string,
    ) => { ok: true; latencyMs: number } | { ok: false; error: string }
  >().record('provider', 'model'),
  capabilityGet: ask<LlmCapability>().as('getLlmCapability'),
  capability: push<LlmCapability>(),
};

export const chatgpt = {
  status: ask<ChatgptStatus>(),
  signIn: request<(options?: ChatgptSignInOptions | null) => ChatgptSignInResult>().pack(
    (options) => options ?? {},
  ),
  cancelSignIn: ask<void>(),
  /**
   * Signs out of this account, or else of the active one. `revoked` tells whether ChatGPT confirmed
   * it.
   */
  signOut:
    request<(accountId?: string) => { ok: true; revoked: boolean; status: ChatgptStatus }>().record(
      'accountId',
    ),
  switchAccount: request<(accountId: string) => ChatgptStatus>().record('accountId'),
  dismissWelcome: ask<ChatgptStatus>(),
  /** Ends a pause or a block, so that the next request tries again. */
  clearLimit: ask<ChatgptStatus>(),
  statusChanged: push<ChatgptStatus>().as('onChatgptStatus'),
};

export const proxy = {
  configure: request<(kind: BackendKind) => { ok: true }>().record('kind'),
  kindChanged: push<{ kind: BackendKind }>().as('onAiBackendKindChanged'),
};

export const usage = {
  summary: ask<UsageSummary>(),
  /** Returns an alert of the last day that the user hasn't dismissed. */
  spendAlertPending: ask<SpendAlert | null>(),
  spendAlertAck: ask<void>(),
  spendAlert: push<SpendAlert>().as('onSpendAlert'),
};

export const analytics = {
  getOptOut: ask<boolean>().as('getAnalyticsOptOut'),
  setOptOut: request<(optOut: boolean) => void>().as('setAnalyticsOptOut'),
  track: send<(event: string, props?: Record<string, string | number | boolean | null>) => void>()
    .as('track')
    .record('event', 'props'),
};

export const feedback = {
  submit:
    request<
      (
        args: FeedbackSubmitArgs,
      ) => { ok: true } | { ok: false; code: string; status?: number; reason?: string }
    >(),
  report:
    request<(args: ReportSubmitArgs) => { ok: true } | { ok: false; code: string }>().as(
      'reportSubmit',
    ),
};
