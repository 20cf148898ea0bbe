import { z } from 'zod';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../ipc/handle';
import { saveGalleryPicture } from './gallery';
import {
  drawState,
  endDraw,
  gameOf,
  newDrawGame,
  openDraw,
  receiveSnapshot,
  startDraw,
} from './games';

const { draw } = IpcChannel;

const about = <Shape extends z.ZodRawShape>(shape: Shape) =>
  z.object({ characterId: IdSchema, ...shape });

const StrokeIdSchema = z.string().min(1).max(64);
const StrokeSchema = z.object({
  id: StrokeIdSchema,
  points: z
    .array(z.object({ x: z.number(), y: z.number() }))
    .min(2)
    .max(4000),
});

handle(draw.open, [IdSchema], openDraw);
handle(draw.start, [about({ rounds: z.int().min(1).max(5) })], ({ characterId, rounds }) =>
  startDraw(characterId, rounds),
);
handle(draw.newGame, [IdSchema], newDrawGame);
handle(draw.getState, [IdSchema], drawState);
handle(draw.pickWord, [about({ word: z.string().min(1).max(64) })], ({ characterId, word }) => {
  gameOf(characterId)?.pickWord(word);
  return drawState(characterId);
});
handle(draw.stroke, [about({ stroke: StrokeSchema })], ({ characterId, stroke }) =>
  gameOf(characterId)?.addStroke(stroke),
);
handle(draw.erase, [about({ strokeId: StrokeIdSchema })], ({ characterId, strokeId }) =>
  gameOf(characterId)?.eraseStroke(strokeId),
);
handle(draw.chat, [about({ text: z.string().min(1).max(2000) })], ({ characterId, text }) =>
  gameOf(characterId)?.handlePlayerLine(text),
);
handle(
  draw.snapshot,
  [z.object({ requestId: StrokeIdSchema, dataUrl: z.string().max(8_000_000) })],
  ({ requestId, dataUrl }) => receiveSnapshot(requestId, dataUrl),
);
handle(
  draw.saveGallery,
  [about({ pngDataUrl: z.string().max(64_000_000) })],
  ({ characterId, pngDataUrl }) =>
    saveGalleryPicture(gameOf(characterId)?.start.aiName ?? 'kez', pngDataUrl),
);
handle(draw.end, [IdSchema], (characterId) => endDraw(characterId));
