import { z } from 'zod';
import { msg } from '#shared/i18n/message';
import { IdSchema } from '#shared/ipc/arguments';
import { IpcChannel } from '#shared/ipc/contract';
import { refuseWhilePlaying } from '../../../companions/playing';
import { applyPng, removePng } from '../../../companions/skins/store';
import { handle } from '../../../ipc/handle';
import { ensureMinecraftSkin, generateSkinForCharacter } from './generation';
import { lookupMojangSkin } from './mojang';
import { startSkinServer } from './server';
import { withoutTexts } from './withoutTexts';

const ApplySkinArgsSchema = z.object({
  characterId: IdSchema,
  pngBase64: z.string().min(1),
  source: z.enum(['upload', 'username']),
  mojangUsername: z.string().nullish(),
  username: z
    .string()
    .trim()
    .regex(/^\w{0,16}$/)
    .nullish(),
});

/** The game reads a skin only when the companion joins. */
const refuseInGame = (characterId: string) =>
  refuseWhilePlaying(
    characterId,
    msg('Stop the bot before changing skin. Skin applies on next summon.'),
  );

const { skin } = IpcChannel;
handle(skin.apply, [ApplySkinArgsSchema], async ({ characterId, pngBase64, ...options }) => {
  refuseInGame(characterId);
  // Others get the file if the companion is public.
  const png = withoutTexts(Buffer.from(pngBase64, 'base64'));
  const saved = await applyPng(characterId, png, options);
  return { skin: saved.skin, username: saved.username };
});
handle(skin.remove, [IdSchema], async (characterId) => {
  refuseInGame(characterId);
  return { skin: await removePng(characterId) };
});
handle(skin.searchMojang, [z.string().min(1).max(32)], lookupMojangSkin);
handle(skin.getServerUrl, [], async () => {
  const { baseUrl } = await startSkinServer();
  return { baseUrl };
});
handle(skin.generate, [IdSchema], (characterId) => {
  refuseInGame(characterId);
  return generateSkinForCharacter(characterId);
});
handle(skin.ensure, [IdSchema], ensureMinecraftSkin);
