import { z } from 'zod';
import { parseObjectText } from '#shared/json';
import type { ChatgptLogin } from '../../llm/chatgpt/authorizeInBrowser';
import { paths } from '../../profile/paths';
import { logger } from '../../service/log';
import { deleteSecret, readSecret, writeSecret } from '../../storage/secrets';

const text = z.string().min(1);
const textOrNull = text.nullable().catch(null);

const RegistrationSchema = z.object({
  client_id: text,
  subject: text,
  email: textOrNull,
  id_token: textOrNull,
  /** The Kez account that the identity is linked to. */
  user_id: textOrNull,
});

/** Returns the ChatGPT identity of the last sign-in on this device. `null` if it can't be read. */
export async function loadRegistration(): Promise<z.infer<typeof RegistrationSchema> | null> {
  const stored = await readSecret(paths.chatgptLoginRegistrationPath()).catch(() => undefined);
  return RegistrationSchema.safeParse(parseObjectText(stored)).data ?? null;
}

/**
 * Stores the identity. Never rejects, because without it the next sign-in only takes one more step.
 */
export async function rememberLogin(login: ChatgptLogin, userId: string): Promise<void> {
  const registration = RegistrationSchema.parse({
    client_id: login.clientId,
    subject: login.claims.sub,
    email: login.claims.email,
    id_token: login.tokens.id_token,
    user_id: userId,
  });
  await writeSecret(paths.chatgptLoginRegistrationPath(), JSON.stringify(registration)).catch(
    (error: Error) =>
      logger.warn(`chatgpt-login: could not remember the registration: ${error.message}`),
  );
}

export const clearRegistration = () => deleteSecret(paths.chatgptLoginRegistrationPath());
