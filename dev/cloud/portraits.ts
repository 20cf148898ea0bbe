import { randomUUID } from 'node:crypto';
import { type Context, Hono } from 'hono';
import type { Gender } from '../../art/people/personFor';
import type { ArtStyle } from '../../art/people/styles';
import type { Accounts } from './accounts';
import { rememberSitter } from './faces';
import type { Sitter } from './state';

interface Order {
  prompt: string;
  style_id: string;
  gender: Gender;
}

interface Task {
  prompt: string;
  picture?: Buffer;
  error?: string;
}

/** The service's code for an unfinished task. */
const TASK_RUNNING = 41006;
/** The service's ids of the art styles: first for women and others, then for men. */
const STYLE_IDS: Record<ArtStyle, readonly string[]> = {
  chibi: ['9'],
  anime: ['15', '13'],
  celshaded: ['14', '211'],
  cartoon: ['19', '59'],
  '3d': ['18', '208'],
};

/** A stand-in for the service that draws portraits. Each task returns a picture to download. */
export function portraitRoutes(accounts: Accounts): Hono {
  const app = new Hono();
  const tasks = new Map<string, Task>();

  const envelope = (c: Context, data: unknown, code = 0, message = 'success') =>
    c.json({ code, message, data });

  app.use('/generate/portrait/*', async (c, next) => {
    if (accounts.session(c.req.header('authorization'))) return next();
    return c.json({ code: 401, message: 'Sign in first.', data: null }, 401);
  });

  app.post('/generate/portrait/create', async (c) => {
    const order = await c.req.json<Order>();
    const { prompt } = order;
    const earlier = [...tasks.values()].filter((task) => task.prompt === prompt).length;
    const [id, task]: [string, Task] = [randomUUID(), { prompt }];
    tasks.set(id, task);
    draw(order, earlier)
      .then(async ({ picture, sitter }) => {
        await rememberSitter(accounts.state, picture, sitter);
        task.picture = picture;
      })
      .catch((error: Error) => {
        task.error = error.message;
      });
    return envelope(c, { task_id: id, status: 'PENDING' });
  });

  app.post('/generate/portrait/result', async (c) => {
    const { task_id } = await c.req.json<{ task_id: string }>();
    const task = tasks.get(task_id);
    if (!task) return envelope(c, null, 404, 'No such task.');
    const { error, picture } = task;
    if (error) return envelope(c, { task_id, status: 'FAILED', error_message: error });
    if (!picture) return envelope(c, null, TASK_RUNNING, 'The task is running.');
    const display_url = new URL(`/portraits/${task_id}.jpg`, c.req.url).href;
    return envelope(c, { task_id, status: 'COMPLETED', result: { images: [{ display_url }] } });
  });

  app.get('/portraits/:file', (c) => {
    const picture = tasks.get(c.req.param('file').replace('.jpg', ''))?.picture;
    if (!picture) return c.notFound();
    return c.body(new Uint8Array(picture), 200, { 'content-type': 'image/jpeg' });
  });

  return app;
}

/** Draws a portrait. `earlier` requests with the same text each got another person. */
async function draw({ prompt, style_id, gender }: Order, earlier: number) {
  // Imported here, because few runs need it.
  const [{ drawPortrait }, { readDescription }] = await Promise.all([
    import('../../art/people/portrait'),
    import('../../art/people/reading'),
  ]);
  const styles = Object.keys(STYLE_IDS) as ArtStyle[];
  const style = styles.find((name) => STYLE_IDS[name].includes(style_id));
  const description = { ...readDescription(prompt), gender };
  const sitter: Sitter = { description, seed: `${prompt} ${earlier}`, style };
  const portrait = await drawPortrait(description, sitter.seed, { style });
  // A PNG would make the program cut out the figure again.
  return { picture: await portrait.removeAlpha().jpeg({ quality: 92 }).toBuffer(), sitter };
}
