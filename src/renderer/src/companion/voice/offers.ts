import type { OwnVoiceList } from '#shared/voice/voices';

/** Where answers come from; unknown until the main process has told. */
type Backend = 'local' | 'cloud-proxy' | null;

/** What stands for the user's own voices: their tab, a word on why there is none, or nothing. */
export function ownVoicesView(list: OwnVoiceList | null): 'tab' | 'hint' | 'none' {
  if (list?.status === 'ok') return 'tab';
  return list?.status === 'bad_key' || list?.status === 'error' ? 'hint' : 'none';
}

/** Whether the user's own key pays for pool voices too. */
export const poolUsesOwnKey = (list: OwnVoiceList | null, backend: Backend): boolean =>
  backend === 'local' && list !== null && list.status !== 'unavailable';

/** `hasKey` is null while nobody knows. */
export const elevenKeyHintShown = (hasKey: boolean | null, localTtsMode: boolean): boolean =>
  !localTtsMode && hasKey === false;

export function voiceLibraryTile(
  hasKey: boolean | null,
  localTtsMode: boolean,
  ownList: OwnVoiceList | null,
): 'needs_key' | 'with_key' | null {
  if (elevenKeyHintShown(hasKey, localTtsMode)) return 'needs_key';
  return !localTtsMode && hasKey && ownList?.status === 'ok' ? 'with_key' : null;
}

export const libraryPasteShown = (backend: Backend, localTtsMode: boolean): boolean =>
  !localTtsMode && backend === 'cloud-proxy';
