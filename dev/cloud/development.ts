import { isPassword } from './accounts';
import { type Cloud, startCloud } from './server';
import { populateWorld } from './world';

const READY = { email: 'sam@example.com', password: 'open sesame' };

/** The cloud of a development run: it answers at a human pace and keeps its state. */
export async function startDevelopmentCloud(): Promise<Cloud> {
  const log = (message: string) => console.log(`[cloud] ${message}`);
  const cloud = await startCloud({
    keepIn: '.cache/cloud.json',
    modelServer: 'http://127.0.0.1:11434',
    chunkMs: 60,
    withWords: true,
    log,
  });
  populateWorld(cloud.accounts.state);
  const { email, password } = READY;
  const user = cloud.accounts.find(email) ?? cloud.accounts.add(email, password);
  if (isPassword(user, password)) {
    log(`Sign in as ${email} with the password "${password}", or sign up: codes are shown here.`);
  }
  return cloud;
}
