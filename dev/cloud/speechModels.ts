import { Model } from './onnx';

const RATE = 16_000;
const SAMPLES_PER_TOKEN = 800;
const KOKORO_SPEAKERS = 53;
const KOKORO_ROWS = 510;
const KOKORO_STYLE = 256;

/** The text that the speech recogniser on the device returns for any recording. */
export const HEARD = 'HELLO FROM THE DEVICE.';

/** All characters that eSpeak uses for sounds. */
const SOUNDS = [
  ..." !'(),-.:;?abcdefhijklmnopqrstuvwxyzæçðøħŋœɐɑɒɓɔɕɖɗɘəɚɛɜɝɞɟɠɡɢɣɤɥɦɧɨɪɫɬɭɮɯɰɱɲɳɴɵɶɸɹɺɻɽɾʀʁʂʃʄʈʉʊʋʌʍʎʏʐʑʒʔʕʘʙʛʜʝʟʡʢʲˈˌːˑ˞βθχᵻⱱ",
];
const tokens = (signs: string[]) => signs.map((sign, i) => `${sign} ${i}\n`).join('');

/**
 * Returns a tone whose pitch depends on the speaker, and its length on the number of sounds and the
 * speed.
 */
function tone(model: Model, count: string, slowness: string, speaker: string): string {
  const times = (a: string, b: string) => model.step('Mul', [a, b]);
  const number = (value: number) => model.constant('float', value);
  const single = (value: string) => model.step('ReduceSum', [value], { keepdims: 0 });
  const length = times(times(single(count), single(slowness)), number(SAMPLES_PER_TOKEN));
  const samples = model.step('Range', [number(0), length, number(1)]);
  const pitch = model.step('Add', [times(single(speaker), number(4)), number(200)]);
  const turns = times(samples, times(pitch, number((2 * Math.PI) / RATE)));
  return times(model.step('Sin', [turns]), number(0.4));
}

const asBatch = (model: Model, sound: string) =>
  model.step('Reshape', [sound, model.constant('int64', [1, 1, -1])]);

export function englishPack(): Record<string, string | Uint8Array> {
  const model = new Model();
  model.input('input', 'int64', ['N', 'T']);
  const count = model.toFloat(model.input('input_lengths', 'int64', ['N']));
  const scales = model.input('scales', 'float', [3]);
  const speaker = model.toFloat(model.input('sid', 'int64', [1]));
  const slowness = model.step('Gather', [scales, model.constant('int64', [1])]);
  const sound = asBatch(model, tone(model, count, slowness, speaker));
  return {
    'tokens.txt': tokens(['_', '^', '$', ...SOUNDS]),
    'en_US-libritts_r-medium.onnx': model.encode(sound, ['N', 1, 'L'], {
      comment: 'piper',
      voice: 'en-us',
      language: 'English',
      has_espeak: 1,
      n_speakers: 904,
      sample_rate: RATE,
    }),
  };
}

export function chinesePack(): Record<string, string | Uint8Array> {
  const model = new Model();
  model.input('tokens', 'int64', ['N', 'T']);
  const count = model.toFloat(model.input('tokens_lens', 'int64', ['N']));
  model.input('noise_scale', 'float', [1]);
  const slowness = model.input('alpha', 'float', [1]);
  model.input('noise_scale_dur', 'float', [1]);
  const speaker = model.toFloat(model.input('speaker', 'int64', [1]));
  const sound = asBatch(model, tone(model, count, slowness, speaker));
  const characters = Array.from({ length: 0x9fff - 0x4e00 }, (_, i) => 0x4e00 + i);
  return {
    'tokens.txt': tokens(['sil', 'eos', 'sp', '#0', 'a']),
    'lexicon.txt': characters.map((code) => `${String.fromCodePoint(code)} a\n`).join(''),
    'model.onnx': model.encode(sound, ['N', 1, 'L'], {
      comment: 'icefall',
      language: 'Chinese',
      has_espeak: 0,
      add_blank: 0,
      punctuation: ', . : ; ! ?',
      n_speakers: 174,
      sample_rate: RATE,
    }),
  };
}

export function kokoroPack(): Record<string, string | Uint8Array> {
  const model = new Model();
  const text = model.input('tokens', 'int64', [1, 'T']);
  const style = model.input('style', 'float', [1, KOKORO_STYLE]);
  const speed = model.input('speed', 'float', [1]);
  const count = model.toFloat(model.step('Size', [text]));
  const slowness = model.step('Reciprocal', [speed]);
  const sound = tone(model, count, slowness, style);
  // The first number of a style identifies the speaker. All others are 0.
  const voices = new Float32Array(KOKORO_SPEAKERS * KOKORO_ROWS * KOKORO_STYLE);
  for (let row = 0; row < KOKORO_SPEAKERS * KOKORO_ROWS; row++) {
    voices[row * KOKORO_STYLE] = Math.floor(row / KOKORO_ROWS);
  }
  return {
    LICENSE: 'A generated tone, free for everybody.\n',
    'tokens.txt': tokens(['$', ...SOUNDS]),
    'voices.bin': new Uint8Array(voices.buffer),
    'model.int8.onnx': model.encode(sound, ['L'], {
      version: 2,
      language: 'multi-lang',
      voice: 'en-us',
      has_espeak: 1,
      n_speakers: KOKORO_SPEAKERS,
      sample_rate: RATE,
      style_dim: [KOKORO_ROWS, 1, KOKORO_STYLE],
    }),
  };
}

export function recogniserPack(): Record<string, string | Uint8Array> {
  const languages = ['zh', 'en', 'ja', 'ko', 'yue'];
  const words = HEARD.split(' ').map((word) => `▁${word}`);
  const marks = ['<|en|>', '<|NEUTRAL|>', '<|Speech|>', '<|withitn|>'];
  const vocabulary = ['<blank>', ...marks, ...words];
  // Each word once, with a blank between them, and then silence.
  const frames = vocabulary.slice(1).flatMap((_, i) => (i < marks.length ? [i + 1] : [i + 1, 0]));
  const silence = new Array<number>(5000).fill(0);

  const model = new Model();
  const x = model.input('x', 'float', ['N', 'T', 560]);
  for (const name of ['x_length', 'language', 'text_norm']) model.input(name, 'int32', ['N']);
  const number = (values: number | number[]) => model.constant('int64', values);
  const frameCount = model.step('Gather', [model.step('Shape', [x]), number([1])]);
  const length = model.step('Add', [frameCount, number([marks.length])]);
  const spoken = model.step('Slice', [number([...frames, ...silence]), number([0]), length]);
  const [size, values] = [number(vocabulary.length), model.constant('float', [0, 10])];
  const chosen = model.step('OneHot', [spoken, size, values]);
  const result = model.step('Unsqueeze', [chosen, number([0])]);
  return {
    'tokens.txt': tokens(vocabulary),
    'model.int8.onnx': model.encode(result, ['N', 'L', vocabulary.length], {
      vocab_size: vocabulary.length,
      lfr_window_size: 7,
      lfr_window_shift: 6,
      normalize_samples: 0,
      with_itn: 14,
      without_itn: 15,
      ...Object.fromEntries(languages.map((language, i) => [`lang_${language}`, i + 3])),
      lang_auto: 0,
      neg_mean: new Array(560).fill(0),
      inv_stddev: new Array(560).fill(1),
    }),
  };
}
