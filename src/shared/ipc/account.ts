import type {
  AuthSnapshot,
  AuthState,
  ChatgptLinkResult,
  ChatgptLoginResult,
  ChatgptLoginStatus,
  ChatgptResendResult,
  ChatgptUnlinkResult,
  DeleteAccountResult,
  ExportResult,
  FailedSync,
  GoogleSignInResult,
  PasswordResetResult,
  ResendResult,
  SignInArgs,
  SignInResult,
  SignUpArgs,
  SignUpResult,
  SyncStatus,
  UpdatePasswordResult,
  VerifyCodeResult,
} from '../account';
import type { LocalCompanion, LocalImportResult, LocalPeek, UploadOutcome } from '../localImport';
import { ask, type ById, push, request, signal } from './entry';

export const auth = {
  snapshot: ask<AuthSnapshot>(),
  signinPassword: request<(args: SignInArgs) => SignInResult>().as('signInPassword'),
  signupPassword: request<(args: SignUpArgs) => SignUpResult>().as('signUpPassword'),
  /** Resolves once the user has finished in the browser or given up. */
  signinGoogle: ask<GoogleSignInResult>().as('signInGoogle'),
  cancelGoogle: ask<void>().as('cancelGoogle'),
  signinChatgpt: ask<ChatgptLoginResult>().as('signInChatgpt'),
  chatgptVerifyCode: request<(code: string) => ChatgptLoginResult>().as('chatgptLoginVerifyCode'),
  chatgptResendCode: ask<ChatgptResendResult>().as('chatgptLoginResendCode'),
  cancelChatgpt: ask<void>().as('cancelChatgptLogin'),
  linkChatgpt: ask<ChatgptLinkResult>().as('linkChatgptAccount'),
  unlinkChatgpt: ask<ChatgptUnlinkResult>().as('unlinkChatgptAccount'),
  chatgptLoginStatus: ask<ChatgptLoginStatus>().as('chatgptLoginStatus'),
  /** `true` once, after a sign-in that also connected ChatGPT. */
  chatgptTakePlanOffer: ask<boolean>().as('takeChatgptPlanOffer'),
  signout: ask<void>().as('signOut'),
  deleteAccount: ask<DeleteAccountResult>().as('deleteAccount'),
  exportData: ask<ExportResult>().as('exportData'),
  /** Goes to the signed-in address if none is given. */
  resendVerification: request<(args?: { email?: string }) => ResendResult>()
    .as('resendVerification')
    .pack((args) => args ?? {}),
  verifyEmailCode:
    request<(args: { email: string; code: string }) => VerifyCodeResult>().as('verifyEmailCode'),
  sendPasswordReset:
    request<(args: { email: string }) => PasswordResetResult>().as('sendPasswordReset'),
  updatePassword:
    request<(args: { password: string }) => UpdatePasswordResult>().as('updatePassword'),
  setCaptchaToken: request<(token: string | null) => void>().as('setCaptchaToken'),
  state: push<AuthState>(),
  passwordRecovery: signal().as('onPasswordRecovery'),
};

export const region = {
  status: ask<{ loc: string | null; blocked: boolean }>(),
};

export const sync = {
  status: ask<SyncStatus & { failed: FailedSync[] }>(),
  retry: request<ById<void>>(),
  statusUpdate: push<SyncStatus>(),
};

export const tos = {
  /** `accepted` is `null` if unknown. */
  status: ask<{ accepted: boolean | null; tosVersion: string; privacyVersion: string }>(),
  accept: ask<{ ok: true } | { ok: false; message: string }>(),
};

export const migration = {
  listLocal: ask<{ characters: LocalCompanion[]; cloudListOk: boolean }>(),
  upload: request<(characterIds: string[]) => { results: UploadOutcome[] }>(),
  shown: request<(action: 'get' | 'set') => { shown: boolean }>(),
};

export const profile = {
  peekLocal: ask<LocalPeek>(),
  importFromLocal: request<(characterIds?: string[]) => LocalImportResult>(),
  importOffered: request<(action: 'get' | 'set') => { offered: boolean }>(),
  /** Moves the companions of the account whose session has ended into the local profile. */
  leaveAccount: ask<void>(),
};
