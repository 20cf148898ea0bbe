import { type Cloud, startCloud } from './server';

const NEWCOMER = { email: 'you@example.com', password: 'kez-local' };

/** The cloud of a development run: at a human pace, with an account to sign in with at once. */
export async function startDevelopmentCloud(): Promise<Cloud> {
  const log = (message: string) => console.log(`[cloud] ${message}`);
  const cloud = await startCloud({
    keepIn: '.cache/cloud.json',
    modelServer: 'http://127.0.0.1:11434',
    chunkMs: 60,
    log,
  });
  const { email, password } = NEWCOMER;
  if (!cloud.accounts.find(email)) cloud.accounts.add(email, password);
  log(`Sign in as ${email} with the password ${password}, or make an account of your own.`);
  return cloud;
}
