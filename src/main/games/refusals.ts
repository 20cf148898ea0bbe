/** Reasons for lasting refusals, for the companion to explain in her own words. */
const REASONS: Readonly<Record<string, string>> = {
  PREFERRED_NAME_MISSING:
    'the player has not told their name; they need to type it into the Name field in Settings',
  INVALID_API_KEY: 'no working API key is saved; the player needs to add one in Playtime',
  OLLAMA_NOT_RUNNING: 'the Ollama app is not running; the player needs to start it',
  OLLAMA_MODEL_MISSING:
    'the Ollama model picked in Playtime is not downloaded; the player needs to pull it in Ollama or pick another model',
  OLLAMA_MODEL_NO_TOOLS:
    'the Ollama model picked in Playtime cannot use tools, which you need to play games; the player needs to pick one that can, like qwen3, in Playtime',
  CHATGPT_USAGE_LIMIT:
    "the player's ChatGPT plan usage limit is reached; they can check Manage usage in ChatGPT or pick another AI option in Playtime",
  CHATGPT_NOT_ELIGIBLE:
    "this ChatGPT account can't be used here (ChatGPT plan use needs Plus or Pro); the player needs another account or AI option in Playtime",
  CHATGPT_FORBIDDEN:
    "ChatGPT plan use isn't available here right now, likely a region or plan restriction; the player needs another AI option in Playtime",
  CHATGPT_REQUEST_REJECTED:
    'ChatGPT did not accept the request; the player can try again or pick another AI option in Playtime',
};

const SIGN_IN_AGAIN =
  'the ChatGPT sign-in needs attention; the player needs to sign in with ChatGPT again in Playtime';

export const reasonOf = (errorClass: string): string =>
  /^CHATGPT_(SIGNED_OUT|PLAN_DISABLED|AUTH_REJECTED)$/.test(errorClass)
    ? SIGN_IN_AGAIN
    : (REASONS[errorClass] ?? 'a setup problem the player has to fix in the app first');
