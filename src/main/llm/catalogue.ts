import { app } from 'electron';
import { ANTHROPIC_BASE_URL, OPENAI_BASE_URL } from '../models/addresses';

/**
 * Returns an address that tests and developers can replace. A release ignores the variable, since
 * users may have set it for other programs.
 */
export const address = (variable: string, official: string) => () =>
  (!app.isPackaged && process.env[variable]) || official;

export const anthropicUrl = address('ANTHROPIC_BASE_URL', ANTHROPIC_BASE_URL);
/** The API for ChatGPT accounts. */
export const openaiUrl = address('KEZ_OPENAI_URL', OPENAI_BASE_URL);
/** Where ChatGPT accounts sign in. */
export const chatgptIssuer = address('KEZ_CHATGPT_ISSUER', 'https://auth.openai.com');
