import { Hono } from 'hono';
import { Model } from './onnx';

export const HUB_PATH = '/hub/';

/** The text that the page's speech recogniser returns for any recording. */
const HEARD_ON_PAGE = 'Hello from the page.';

const WIDTH = 8;
const MARKS = [
  '<|endoftext|>',
  '<|startoftranscript|>',
  '<|en|>',
  '<|fr|>',
  '<|de|>',
  '<|transcribe|>',
  '<|translate|>',
  '<|startoflm|>',
  '<|startofprev|>',
  '<|nospeech|>',
  '<|notimestamps|>',
];
// Each word starts with the character that stands for a space.
const WORDS = HEARD_ON_PAGE.split(' ').map((word) => `Ġ${word}`);
const VOCABULARY = [...WORDS, ...MARKS];
const id = (token: string) => VOCABULARY.indexOf(token);

function encoder(): Uint8Array {
  const model = new Model();
  model.input('input_features', 'float', [1, 80, 3000]);
  const shape = model.constant('int64', [1, 1500, WIDTH]);
  const hiddenState = model.step('Expand', [model.constant('float', 0), shape]);
  return model.encode(model.name(hiddenState, 'last_hidden_state'), [1, 1500, WIDTH], {});
}

/** Builds a decoder that knows only which token follows each token. */
function decoder(): Uint8Array {
  const size = VOCABULARY.length;
  const next = VOCABULARY.map((_, i) =>
    i < WORDS.length - 1 ? i + 1 : i < WORDS.length ? id('<|endoftext|>') : 0,
  );
  const scores = next.flatMap((to) => VOCABULARY.map((_, i) => (i === to ? 10 : 0)));
  const model = new Model();
  const ids = model.input('input_ids', 'int64', [1, 'T']);
  model.input('encoder_hidden_states', 'float', [1, 1500, WIDTH]);
  const table = model.step('Reshape', [
    model.constant('float', scores),
    model.constant('int64', [size, size]),
  ]);
  const logits = model.name(model.step('Gather', [table, ids]), 'logits');
  return model.encode(logits, [1, 'T', size], {});
}

const tokens = {
  decoder_start_token_id: id('<|startoftranscript|>'),
  eos_token_id: id('<|endoftext|>'),
  bos_token_id: id('<|endoftext|>'),
  pad_token_id: id('<|endoftext|>'),
};

function files(isMultilingual: boolean): Record<string, unknown> {
  return {
    'config.json': {
      model_type: 'whisper',
      architectures: ['WhisperForConditionalGeneration'],
      is_encoder_decoder: true,
      d_model: WIDTH,
      vocab_size: VOCABULARY.length,
      encoder_layers: 0,
      decoder_layers: 0,
      num_mel_bins: 80,
      encoder_attention_heads: 1,
      decoder_attention_heads: 1,
      max_source_positions: 1500,
      max_target_positions: 448,
      ...tokens,
    },
    'generation_config.json': {
      ...tokens,
      is_multilingual: isMultilingual,
      max_length: 32,
      no_timestamps_token_id: id('<|notimestamps|>'),
      return_timestamps: false,
      lang_to_id: Object.fromEntries(
        ['en', 'fr', 'de'].map((it) => [`<|${it}|>`, id(`<|${it}|>`)]),
      ),
      task_to_id: { transcribe: id('<|transcribe|>'), translate: id('<|translate|>') },
    },
    'preprocessor_config.json': {
      feature_extractor_type: 'WhisperFeatureExtractor',
      processor_class: 'WhisperProcessor',
      feature_size: 80,
      hop_length: 160,
      n_fft: 400,
      chunk_length: 30,
      n_samples: 480_000,
      nb_max_frames: 3000,
      sampling_rate: 16_000,
      padding_value: 0,
    },
    'tokenizer_config.json': { tokenizer_class: 'WhisperTokenizer' },
    'tokenizer.json': {
      version: '1.0',
      added_tokens: MARKS.map((content) => ({
        id: id(content),
        content,
        special: true,
        normalized: false,
        single_word: false,
        lstrip: false,
        rstrip: false,
      })),
      normalizer: null,
      pre_tokenizer: { type: 'ByteLevel', add_prefix_space: false, trim_offsets: true },
      post_processor: null,
      decoder: { type: 'ByteLevel', add_prefix_space: false, trim_offsets: true },
      model: {
        type: 'BPE',
        merges: [],
        unk_token: '<|endoftext|>',
        vocab: Object.fromEntries(WORDS.map((word, i) => [word, i])),
      },
    },
    'onnx/encoder_model_quantized.onnx': encoder(),
    'onnx/decoder_model_merged_quantized.onnx': decoder(),
  };
}

/** Serves the page's speech recogniser with tiny models. */
export function pageRecogniserRoutes(): Hono {
  const app = new Hono();
  app.get(`${HUB_PATH}:maker/:model/resolve/:revision/*`, (c) => {
    const name = c.req.path.split('/').slice(6).join('/');
    const file = files(!c.req.param('model').endsWith('.en'))[name];
    if (!file) return c.notFound();
    const headers = { 'Access-Control-Allow-Origin': '*' };
    return file instanceof Uint8Array
      ? new Response(new Uint8Array(file), { headers })
      : Response.json(file, { headers });
  });
  return app;
}
