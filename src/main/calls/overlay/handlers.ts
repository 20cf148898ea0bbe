import { z } from 'zod';
import { CORNERS, LINE_EMOTIONS, MAX_OVERLAY_PARTICIPANTS } from '#shared/calls';
import { UI_LANGUAGES } from '#shared/i18n/languages';
import { IpcChannel } from '#shared/ipc/contract';
import { handle } from '../../ipc/handle';
import { pushToAll } from '../../windows/push';
import { reportVoiceLevel } from '../voiceLevels';
import { captionsOf, theOverlay, updateCallOverlay } from './overlay';

const IdSchema = z.string().max(64);

const StateSchema = z.object({
  enabled: z.boolean(),
  participants: z
    .array(
      z.object({
        id: IdSchema,
        name: z.string(),
        portrait: z.string().nullable(),
        speaking: z.boolean(),
        frame: z.enum(['circle', 'square']).optional(),
        alwaysBright: z.boolean().optional(),
        live2d: z.boolean().optional(),
        emotion: z.enum(LINE_EMOTIONS).nullish(),
      }),
    )
    .max(MAX_OVERLAY_PARTICIPANTS),
  onCall: z.boolean().optional(),
  sharing: z.boolean().optional(),
  muted: z.boolean().optional(),
  lastSpoken: z.string().max(4000).nullish(),
  lastSpokenId: IdSchema.nullish(),
  lang: z.enum(UI_LANGUAGES).optional(),
});

const DragSchema = z.object({
  phase: z.enum(['start', 'move', 'end']),
  dx: z.number().default(0),
  dy: z.number().default(0),
});

const pixels = (min: number, max: number) => z.number().min(min).max(max);

const { avatar, voice } = IpcChannel;

handle(voice.overlaySet, [StateSchema], updateCallOverlay);
handle(voice.overlayGet, [], async () => theOverlay()?.shown ?? null);

handle(
  avatar.overlayLevel,
  [z.object({ id: IdSchema, level: z.number().min(0).max(1) })],
  async ({ id, level }) => {
    theOverlay()?.forwardLevel(id, level);
    reportVoiceLevel({ id, level });
  },
);
handle(avatar.overlayInteractive, [z.boolean()], async (on) => theOverlay()?.setInteractive(on));
handle(
  avatar.overlayResize,
  [
    z.object({
      size: pixels(48, 1024),
      width: pixels(48, 1024).optional(),
      anchor: z.enum([...CORNERS, 'center']),
      commit: z.boolean().default(false),
    }),
  ],
  async ({ size, width, anchor, commit }) => theOverlay()?.resize(size, width, anchor, commit),
);
handle(avatar.overlayMove, [DragSchema], async (drag) => theOverlay()?.drag(drag));
handle(
  avatar.overlayCamera,
  [
    z.object({
      id: IdSchema,
      zoom: z.number().min(0.5).max(8),
      x: z.number().min(-1.5).max(1.5),
      y: z.number().min(-1.5).max(1.5),
      commit: z.boolean().default(false),
    }),
  ],
  async ({ id, commit, ...camera }) => theOverlay()?.setCamera(id, camera, commit),
);
handle(avatar.overlayEditing, [z.boolean()], async (editing) =>
  theOverlay()?.captions.setEditing(editing),
);
// Only the main window controls the microphone, the call and the share.
handle(avatar.overlayMute, [], async () => pushToAll(avatar.muteRequest));
handle(avatar.overlayInterrupt, [], async () => pushToAll(avatar.interruptRequest));
handle(avatar.overlayStopSharing, [], async () => pushToAll(avatar.stopSharingRequest));
handle(avatar.overlayCaptions, [], async () => {
  const captions = await captionsOf();
  await captions.toggle();
  theOverlay()?.push();
  return captions.isOn;
});

handle(
  avatar.captionResize,
  [
    z.object({
      width: pixels(160, 1600),
      height: pixels(60, 800),
      anchor: z.enum(CORNERS),
      commit: z.boolean().default(false),
    }),
  ],
  async ({ width, height, anchor, commit }) =>
    theOverlay()?.captions.resize(width, height, anchor, commit),
);
handle(avatar.captionMove, [DragSchema], async (drag) => theOverlay()?.captions.drag(drag));
handle(avatar.captionFont, [z.union([z.literal(1), z.literal(-1)])], async (step) =>
  (await captionsOf()).changeFont(step),
);
handle(avatar.captionGet, [], async () => (await captionsOf()).info);
