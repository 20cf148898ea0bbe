import { setTimeout as sleep } from 'node:timers/promises';
import { type Context, Hono } from 'hono';
import { isPoolVoiceId } from '#shared/voice/poolVoiceIds';
import { errorBody } from './messages';
import { Recordings } from './recordings';
import { speak } from './speaking';

/** The paths of other makers' voice services in this cloud. */
export const ELEVENLABS_PATH = '/elevenlabs';
export const FISH_PATH = '/fish';

const MAX_CHARS = 2500;
const PIECE_BYTES = 4096;
const FISH_ID = /^[0-9a-f]{32}$/;
/** The models that the makers' documentation still names. */
const ELEVENLABS_SPEAKERS = ['eleven_v3', 'eleven_multilingual_v2', 'eleven_flash_v2_5'];
const ELEVENLABS_RECOGNISERS = ['scribe_v2'];
const FISH_MODELS = ['s2-pro', 's2.1-pro', 's2.1-pro-free', 's3-pro', 's3-pro-free'];

/** A voice as ElevenLabs and the hosted service describe it. */
interface ServedVoice {
  voice_id: string;
  name: string;
  preview_url?: string;
  gender?: string;
  age?: string;
  accent?: string;
  description?: string;
  category?: string;
  labels?: Record<string, string>;
}

interface Options {
  isKnown: (authorization?: string) => boolean;
  /** Whether to speak words with espeak-ng instead of tones. */
  withWords?: boolean;
}

/**
 * Stand-ins for the hosted voices, ElevenLabs and Fish Audio, and for the recognisers of the first
 * two.
 */
export class Voices {
  /** The public voice library. */
  readonly library: ServedVoice[] = [];
  /** The library voices that the hosted service can use. */
  readonly added = new Set<string>();
  /** The voices of the user's own ElevenLabs account. */
  readonly own: ServedVoice[] = [];
  /** `recordings.add(wav, text)` teaches the recognisers a sentence. */
  readonly recordings = new Recordings();
  /** The delay before a spoken line starts, and before speech is recognised. */
  readonly delayMs = { speaking: 0, hearing: 0 };
  /** Spoken lines stall after this many bytes. */
  stallsAfter = Number.POSITIVE_INFINITY;

  constructor(private readonly options: Options) {}

  routes(): Hono {
    const app = new Hono();
    app.route('/', this.hosted());
    app.route(ELEVENLABS_PATH, this.elevenLabs());
    app.route(FISH_PATH, this.fish());
    return app;
  }

  private hosted(): Hono {
    const app = new Hono();
    for (const path of ['/tts/*', '/stt/*']) {
      app.use(path, async (c, next) =>
        this.options.isKnown(c.req.header('authorization'))
          ? next()
          : c.json(errorBody(401, 'Sign in first.'), 401),
      );
    }
    app.post('/tts/speech', async (c) => {
      const { text, voice_id } = await c.req.json<{ text: string; voice_id: string }>();
      if (text.length > MAX_CHARS) return c.json({ error: 'text too long' }, 400);
      const isServed = isPoolVoiceId(voice_id) || this.added.has(voice_id);
      return isServed ? this.say(text, voice_id) : c.json({ error: 'unknown voice_id' }, 400);
    });
    app.post('/stt/transcribe', async (c) => this.hear(c, await c.req.arrayBuffer()));
    app.post('/tts/library-voice/:way{(lookup|add)}', async (c) => {
      const { input } = await c.req.json<{ input: string }>();
      const voice = this.library.find(({ voice_id }) => input.includes(voice_id));
      if (!voice) return c.json({ ok: false, reason: 'not_found' });
      const already = this.added.has(voice.voice_id);
      if (c.req.param('way') === 'lookup') return c.json({ ok: true, voice });
      this.added.add(voice.voice_id);
      return c.json({ ok: true, voice, already });
    });
    app.get('/tts/library-voice/:id', (c) => {
      const id = c.req.param('id');
      if (isPoolVoiceId(id)) return c.json({ status: 'pool' });
      const voice = this.library.find(({ voice_id }) => voice_id === id);
      if (!voice) return c.json({ status: 'unknown' });
      const { name, gender } = voice;
      return c.json({ status: this.added.has(id) ? 'active' : 'removed', name, gender });
    });
    return app;
  }

  private elevenLabs(): Hono {
    const app = new Hono();
    const refuse = (c: Context, httpStatus: 400 | 401 | 422, status: string) =>
      c.json(
        { detail: { status, message: `The local ElevenLabs refuses: ${status}.` } },
        httpStatus,
      );
    for (const path of ['/v1/*', '/v2/*']) {
      app.use(path, async (c, next) =>
        c.req.header('xi-api-key') ? next() : refuse(c, 401, 'needs_authorization'),
      );
    }
    app.post('/v1/text-to-speech/:id/stream', async (c) => {
      const { text, model_id } = await c.req.json<{ text: string; model_id: string }>();
      return ELEVENLABS_SPEAKERS.includes(model_id)
        ? this.say(text, c.req.param('id'))
        : refuse(c, 400, 'model_not_found');
    });
    app.post('/v1/speech-to-text', async (c) => {
      const headers = { 'content-type': c.req.header('content-type') ?? '' };
      const form = await new Response(await c.req.arrayBuffer(), { headers }).formData();
      const file = form.get('file');
      if (!(file instanceof File)) return refuse(c, 422, 'missing_file');
      return ELEVENLABS_RECOGNISERS.includes(String(form.get('model_id')))
        ? this.hear(c, await file.arrayBuffer(), 'eng')
        : refuse(c, 400, 'invalid_model_id');
    });
    app.get('/v2/voices', (c) => c.json({ voices: this.own, has_more: false }));
    app.get('/previews/:id', (c) => this.say('This is how I sound.', c.req.param('id')));
    return app;
  }

  private fish(): Hono {
    const app = new Hono();
    for (const path of ['/v1/*', '/model/*']) {
      app.use(path, async (c, next) =>
        /^Bearer \S/.test(c.req.header('authorization') ?? '')
          ? next()
          : c.json({ status: 401, message: 'No permission' }, 401),
      );
    }
    app.post('/v1/tts', async (c) => {
      if (!FISH_MODELS.includes(c.req.header('model') ?? '')) {
        return c.json({ status: 400, message: 'Unknown model' }, 400);
      }
      const { text, reference_id } = await c.req.json<{ text: string; reference_id: string }>();
      return this.say(text, reference_id);
    });
    app.get('/model/:id', (c) => {
      const _id = c.req.param('id');
      if (!FISH_ID.test(_id)) return c.json({ message: 'Model not found' }, 404);
      return c.json({ _id, type: 'tts', state: 'trained', title: `Voice ${_id.slice(0, 4)}` });
    });
    return app;
  }

  private async say(text: string, voiceId: string): Promise<Response> {
    const [clip] = await Promise.all([
      speak(text, voiceId, this.options.withWords),
      sleep(this.delayMs.speaking),
    ]);
    const { stallsAfter } = this;
    let at = 0;
    const body = new ReadableStream<Uint8Array>({
      pull(controller) {
        if (at >= stallsAfter) return new Promise<void>(() => {});
        controller.enqueue(clip.slice(at, at + PIECE_BYTES));
        at += PIECE_BYTES;
        if (at >= clip.length) controller.close();
      },
    });
    return new Response(body, { headers: { 'content-type': 'audio/mpeg' } });
  }

  private async hear(c: Context, wav: ArrayBuffer, language = 'en'): Promise<Response> {
    await sleep(this.delayMs.hearing);
    const text = this.recordings.recognise(new Uint8Array(wav));
    const words = text.split(' ').map((word) => ({ text: word, type: 'word', logprob: -0.05 }));
    return c.json({ text, language_code: language, language_probability: 0.98, words });
  }
}
