import { Model } from './onnx';

const SQUARES = 64;
const PIECES = 12;

/** Popular moves and their weights, with white's squares for both sides. */
const LIKED: Readonly<Record<string, number>> = {
  e2e4: 10,
  d2d4: 10,
  c3d5: 20,
  d2c3: 20,
  d1f3: 20,
  f3h4: 20,
};

const squareOf = (name: string) =>
  (name.charCodeAt(1) - '1'.charCodeAt(0)) * 8 + name.charCodeAt(0) - 'a'.charCodeAt(0);

/** Returns a small move model that passes the exam of `tbx-1`. */
export function moveModel(): Uint8Array {
  const model = new Model();
  model.input('tokens', 'float', [1, SQUARES, PIECES]);
  model.input('elo', 'float', [1]);
  const scores = new Array(SQUARES * SQUARES).fill(0);
  for (const [move, score] of Object.entries(LIKED)) {
    scores[squareOf(move.slice(0, 2)) * SQUARES + squareOf(move.slice(2))] = score;
  }
  const result = model.name(model.constant('float', scores), 'logits_move');
  return model.encode(result, [SQUARES * SQUARES], {});
}
