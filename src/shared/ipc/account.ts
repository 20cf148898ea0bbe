import { ask, push, request, signal } from './entry';

export const auth = {
  snapshot: ask(),
  signinPassword: request().as('signInPassword'),
  signupPassword: request().as('signUpPassword'),
  signinGoogle: ask().as('signInGoogle'),
  cancelGoogle: ask<void>().as('cancelGoogle'),
  signinChatgpt: ask().as('signInChatgpt'),
  chatgptVerifyCode: request<(code: string) => unknown>().as('chatgptLoginVerifyCode'),
  chatgptResendCode: ask().as('chatgptLoginResendCode'),
  cancelChatgpt: ask<void>().as('cancelChatgptLogin'),
  linkChatgpt: ask().as('linkChatgptAccount'),
  unlinkChatgpt: ask().as('unlinkChatgptAccount'),
  chatgptLoginStatus: ask().as('chatgptLoginStatus'),
  /** True once, after a sign-in that also connected chat. */
  chatgptTakePlanOffer: ask<boolean>().as('takeChatgptPlanOffer'),
  signout: ask<void>().as('signOut'),
  deleteAccount: ask().as('deleteAccount'),
  exportData: ask().as('exportData'),
  resendVerification: request().as('resendVerification'),
  verifyEmailCode: request().as('verifyEmailCode'),
  sendPasswordReset: request().as('sendPasswordReset'),
  updatePassword: request().as('updatePassword'),
  setCaptchaToken: request<(token: string | null) => void>().as('setCaptchaToken'),
  state: push(),
  passwordRecovery: signal().as('onPasswordRecovery'),
};

export const region = {
  status: ask<{ loc: string | null; blocked: boolean }>(),
};

export const sync = {
  status: ask(),
  retry: request<(characterId: string) => unknown>(),
  statusUpdate: push(),
};

export const tos = {
  /** `accepted` is null while nobody could tell. */
  status: ask<{ accepted: boolean | null; tosVersion: string; privacyVersion: string }>(),
  accept: ask<{ ok: true } | { ok: false; message: string }>(),
};

type LocalCompanion = { id: string; name: string; slug: string | null; created: string };

export const migration = {
  listLocal: ask<{ characters: LocalCompanion[]; cloudListOk: boolean }>(),
  upload:
    request<
      (characterIds: string[]) => { results: { id: string; ok: boolean; message?: string }[] }
    >(),
  shown: request<(action: 'get' | 'set') => { shown: boolean }>(),
};

export const profile = {
  peekLocal: ask(),
  importFromLocal: request<(characterIds?: string[]) => unknown>(),
  importOffered: request<(action: 'get' | 'set') => { offered: boolean }>(),
};
