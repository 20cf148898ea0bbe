import { codeOf } from '#shared/codedError';
import { type Message, msg } from '#shared/i18n/message';
import type { PackState, PackStates, SpeechPackId } from '#shared/voice/packs';
import { ERROR_COPY } from '../../errors/errorCopy';
import { t } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';

export const TTS_PACK_ROWS: readonly { packId: SpeechPackId; label: Message }[] = [
  { packId: 'tts-kokoro', label: msg('Kokoro voices') },
  { packId: 'tts-en', label: msg('English voices, female and male') },
  { packId: 'tts-zh', label: msg('Chinese voices, female and male') },
];

/** Sizes are only known to the megabyte. */
export const formatMb = (bytes: number): number => Math.round(Math.max(1, bytes / 1_048_576));

/**
 * Returns why a pack wasn't installed: a full disk, or what `usual` says. A full disk is only
 * noticed after the whole download.
 */
export const packFailureText = (error: unknown, usual: string): string =>
  codeOf(error) === 'ENOSPC' ? t(ERROR_COPY.ENOSPC) : usual;

/** Tells whether to show a pack's row. Kokoro's appears once it is chosen or installed. */
export const showTtsPackRow = (
  packId: SpeechPackId,
  localModel: string,
  kokoro: PackState['state'] | undefined,
): boolean =>
  packId !== 'tts-kokoro' ||
  localModel === 'kokoro' ||
  (kokoro !== undefined && kokoro !== 'absent');

/** Returns the state of the speech packs; empty until known. */
export const useSpeechPacks = (): Partial<PackStates> =>
  useFollowed('packs', kez.onSpeechPackState, kez.speechPackStatus)?.packs ?? {};
