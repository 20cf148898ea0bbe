import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { useLangStore } from '../i18n/lang';
import { userFacingDetail, userFacingError } from './userFacingError';

const network = "Can't reach Kez right now. Check your connection and try again.";
const timeout = 'That took too long. Please try again.';
const server = "Kez's servers are having trouble. Please try again in a moment.";

const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
beforeEach(() => {
  warn.mockClear();
});

test.each([
  // Messages meant for the user
  ["Error invoking remote method 'chat:send': Error: CHAT_BUSY: Wait a moment.", 'Wait a moment.'],
  ['IN_ANOTHER_GAME: Stardew Valley is still running.', 'Stardew Valley is still running.'],
  ['You can only have 4 companions. Remove one to make room.', undefined],
  ['Everyone: pick another name.', undefined],
  ["persona expansion failed: you can't write that.", "You can't write that."],
])('a message meant for the user is shown unchanged: %s', (message, shown = message) => {
  expect(userFacingError(new Error(message))).toBe(shown);
  expect(userFacingDetail(message)).toBe(shown);
  expect(warn).not.toHaveBeenCalled();
});

test.each([
  ['RATE_LIMITED: 429 from the API', 'The AI service is busy right now. Try again in a minute.'],
  ['PROVIDER_REGION_UNSUPPORTED[Qwen]: Qwen …', 'Qwen does not support your region.'],
  ['PORTRAIT_TOO_LARGE_DIM: 2000x1500 > 1024', 'Picture is too big (max 1024×1024).'],
  ['PROVIDER_REGION_UNSUPPORTED', 'Your AI provider does not support your region.'],
  ['OUT_OF_REACH: VOICE_TTS_FAILED: fetch failed', network],
  ['KEYCHAIN_UNAVAILABLE', "Your system's password store is locked. Unlock it and try again."],
  ['signal timed out', timeout],
  [
    'persona expansion failed: LLM_TIMEOUT: the ollama model did not answer within 120s.',
    'The model took too long to answer. Try again, or pick a faster one in Playtime.',
  ],
  [
    "OLLAMA_UNREACHABLE: couldn't reach Ollama at http://127.0.0.1:11434 (connect ECONNREFUSED). Make sure the Ollama app is running.",
    "Kez can't reach Ollama. Open the Ollama app, then try again.",
  ],
  [
    'persona expansion failed: daily_limit_reached',
    'You’ve reached your limit for companion creation today. Come back tomorrow.',
  ],
  ['HTTP 503 Service Unavailable', server],
  ["Couldn't create the character sheet: lorewright request failed: HTTP 500", server],
  [
    'persona expansion failed: INVALID_API_KEY: anthropic API 401',
    'Your API key is missing or was rejected. Paste a working one in Playtime.',
  ],
  ['Image generation failed: HTTP 503 (/generate/portrait/create)', server],
  ['CLOUD_CHARACTER_NOT_FOUND: 0b8f5e2c-6f0e-4d55-9a3e-5f1f4c7f2a10', 'Character not found.'],
  // Messages that users can't understand
  ['PERSONA_TOO_LONG: 0b8f5e2c-6f0e-4d55-9a3e-5f1f4c7f2a10', 'fallback'],
  ['Image generation failed: imgora code 7', 'fallback'],
  ['persona expansion failed: missing sections (CORE)', 'fallback'],
  [
    "Couldn't write the companion's personality: persona expansion failed: LLM_REFUSED: anthropic API 500",
    "The AI service couldn't answer just now. Try again in a moment.",
  ],
  ["TypeError: Cannot read properties of undefined (reading 'id')", 'fallback'],
  ['404', 'fallback'],
  ['image generation failed: HTTP 404 (/generate/portrait/create)', 'fallback'],
  ['Invalid input: expected string, received undefined', 'fallback'],
  ['ENOSPC: no space left on device, write', "This computer's disk is full: make some room first."],
  ['EIO: i/o error, write', 'fallback'],
  ['WIZARD_CANCELLED', 'fallback'],
  ['access_denied', 'fallback'],
  ['ONE_CLASS: ANOTHER_CLASS: A_THIRD: too deep', 'fallback'],
  ['{"error":"bad_request"}', 'fallback'],
])('%s is shown as "%s"', (message, shown) => {
  expect(userFacingError(new Error(message), 'fallback')).toBe(shown);
  expect(userFacingDetail(message)).toBeNull();
  expect(warn).toHaveBeenCalledOnce();
});

test('without an error, the general text is shown, and nothing is logged', () => {
  expect(userFacingError(undefined)).toBe('Something went wrong. Please try again.');
  expect(warn).not.toHaveBeenCalled();
});

test('a note for the log is no detail for the user', () => {
  expect(userFacingDetail('the helper in the game never answered')).toBeNull();
});

test('errors are shown in the user’s language, without English details', async () => {
  await useLangStore.getState().setLang('es');
  onTestFinished(() => useLangStore.getState().setLang('en'));
  expect(userFacingError('Character not found: 7')).toBe('No se encontró a este compi.');
  expect(
    userFacingError(
      "Kez couldn't publish this companion just now. Your changes are saved, and Kez will keep trying.",
    ),
  ).toMatch(/^Kez no pudo .+ Tus cambios están guardados/);
  expect(
    userFacingError(
      '"notas (2).pdf" is not a supported type. Upload .md, .txt, .text, or .docx files.',
    ),
  ).toMatch(/^El tipo de archivo de «notas \(2\)\.pdf» no es compatible/);
  expect(userFacingDetail('Bot exited mid-session (code 1)')).toBeNull();
});
