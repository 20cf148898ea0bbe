import { isPassword } from './accounts';
import { type Cloud, startCloud } from './server';
import { populateWorld } from './world';

const READY = { email: 'sam@example.com', password: 'open sesame' };

/** Library voices to try out. They are found by id, and work with any ElevenLabs key. */
const LIBRARY = [
  { voice_id: 'developmentAnn', name: 'Ann of the Library', gender: 'female', accent: 'irish' },
];
const OWN = [
  { voice_id: 'developmentMe', name: 'Me, on a good day', category: 'cloned', labels: {} },
];

/** Starts the cloud of a development run, which answers at a realistic speed and keeps its data. */
export async function startDevelopmentCloud(): Promise<Cloud> {
  const log = (message: string) => console.log(message);
  const cloud = await startCloud({
    keepIn: '.cache/cloud.json',
    modelServer: 'http://127.0.0.1:11434',
    chunkMs: 60,
    withWords: true,
    log,
  });
  populateWorld(cloud.accounts.state);
  cloud.voices.library.push(...LIBRARY);
  cloud.voices.own.push(...OWN);
  // This cloud can't recognise speech. After a failure, the program offers to do it on the device.
  cloud.fail(503, undefined, {
    when: ({ path }) => /\/(transcribe|speech-to-text)$/.test(path),
    always: true,
  });
  const { email, password } = READY;
  const user = cloud.accounts.find(email) ?? cloud.accounts.add(email, password);
  if (isPassword(user, password)) {
    log(`Sign in as ${email} with the password "${password}", or sign up: codes are shown here.`);
  }
  return cloud;
}
