import { z } from 'zod';
import { FAILURE_TEXTS } from '#shared/failureTexts';
import { FeedbackSubmitArgsSchema, ReportSubmitArgsSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { resume } from '../companions/cloud/syncWorker';
import { signedInUserId } from '../hosted/authState';
import { invalidateTosCache } from '../hosted/cloudWrites';
import { getTosAcceptance, PRIVACY_VERSION, recordAcceptance, TOS_VERSION } from '../hosted/terms';
import { handle } from '../ipc/handle';
import { messageFor } from '../service/reach';
import { undoAnalyticsOptOut } from '../telemetry/analytics';
import { resendVerification, verifyEmailCode } from './emailCodes';
import { exportData } from './exportData';
import { submitFeedback, submitReport } from './feedback';
import { getAuthSnapshot, onceReady } from './following';
import { cancelGoogle, signInWithGoogle } from './google';
import { deleteAccount, signOut } from './leaving';
import { sendPasswordReset, updatePassword } from './passwords';
import { signInWithPassword } from './signIn';
import { setCaptchaToken, signUpWithPassword } from './signUp';

// This is stricter than the page's check, and the page shows this message.
const email = z.email("That doesn't look like a valid email address.");
const newPassword = z.string().min(8);

const SignUpPasswordSchema = z.object({
  email,
  password: newPassword,
  dobYear: z.int().min(1900).max(new Date().getFullYear()),
  dobMonth: z.int().min(1).max(12),
  dobDay: z.int().min(1).max(31),
});

const { auth, feedback, tos } = IpcChannel;
handle(auth.snapshot, [], () => getAuthSnapshot());
handle(
  auth.signinPassword,
  [z.object({ email, password: z.string().min(1) })],
  onceReady(signInWithPassword),
);
handle(auth.signupPassword, [SignUpPasswordSchema], onceReady(signUpWithPassword));
handle(auth.signinGoogle, [], onceReady(signInWithGoogle));
handle(auth.cancelGoogle, [], cancelGoogle);
handle(auth.signout, [], onceReady(signOut));
handle(auth.deleteAccount, [], onceReady(deleteAccount));
handle(auth.exportData, [], exportData);
handle(auth.resendVerification, [z.object({ email: z.string() }).partial().catch({})], (args) =>
  resendVerification(args.email),
);
handle(
  auth.verifyEmailCode,
  [z.object({ email, code: z.string().min(4).max(16) })],
  onceReady(verifyEmailCode),
);
handle(auth.sendPasswordReset, [z.object({ email })], sendPasswordReset);
handle(auth.updatePassword, [z.object({ password: newPassword })], onceReady(updatePassword));
handle(auth.setCaptchaToken, [z.string().nullable().catch(null)], setCaptchaToken);
handle(tos.status, [], async () => {
  const userId = signedInUserId();
  const accepted = userId ? await getTosAcceptance(userId) : false;
  return { accepted, tosVersion: TOS_VERSION, privacyVersion: PRIVACY_VERSION };
});
handle(tos.accept, [], acceptTerms);
handle(feedback.submit, [FeedbackSubmitArgsSchema], submitFeedback);
handle(feedback.report, [ReportSubmitArgsSchema], submitReport);

async function acceptTerms(): Promise<{ ok: true } | { ok: false; message: string }> {
  const userId = signedInUserId();
  if (!userId) return { ok: false, message: FAILURE_TEXTS.notSignedIn };
  try {
    await recordAcceptance(userId);
  } catch (error) {
    return { ok: false, message: messageFor(error) };
  }
  invalidateTosCache();
  // Uploads wait for the terms.
  void resume().catch(() => {});
  await undoAnalyticsOptOut().catch(() => {});
  return { ok: true };
}
