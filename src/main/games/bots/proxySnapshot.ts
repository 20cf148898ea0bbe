import { session } from 'electron';
import { hostedApiUrl } from '../../hosted/hosted';
import { anthropicUrl, openaiUrl } from '../../llm/catalogue';
import { GEMINI_BASE_URL, OPENAI_COMPAT_BASE_URLS } from '../../models/addresses';
import { settlesWithin } from '../../service/settlesWithin';

const SNAPSHOT_TIMEOUT_MS = 1500;

const isDirect = (answer: string) => answer.trim().toUpperCase() === 'DIRECT';

/** Where bots go, whichever model their companion has or is given later. */
const botOrigins = () => [
  hostedApiUrl(),
  anthropicUrl(),
  openaiUrl(),
  GEMINI_BASE_URL,
  'https://dashscope-intl.aliyuncs.com',
  ...Object.values(OPENAI_COMPAT_BASE_URLS),
];

/**
 * What the system's proxy settings say of each service that a bot may ask, since they can't be asked
 * outside the main process; undefined where no proxy is in use. `more` is another address.
 */
export async function botProxySnapshot(more = ''): Promise<string | undefined> {
  const addresses = [...botOrigins(), more].filter((address) => URL.canParse(address));
  const origins = [...new Set(addresses.map((address) => new URL(address).origin))];
  const answers: Record<string, string> = {};
  const asked = origins.map(async (origin) => {
    answers[origin] = await session.defaultSession.resolveProxy(`${origin}/`);
  });
  await settlesWithin(Promise.allSettled(asked), SNAPSHOT_TIMEOUT_MS);
  if (Object.values(answers).every(isDirect)) return undefined;
  return JSON.stringify({
    default: answers[new URL(hostedApiUrl()).origin] ?? 'DIRECT',
    origins: answers,
  });
}
