import type { OwnVoiceList } from '#shared/voice/voices';

/** Where the answers come from; `null` until known. */
type Backend = 'local' | 'cloud-proxy' | null;

/**
 * Returns whether to show the user's own voices as a tab, a hint why they are missing, or nothing.
 */
export function ownVoicesView(list: OwnVoiceList | null): 'tab' | 'hint' | 'none' {
  if (list?.status === 'ok') return 'tab';
  return list?.status === 'bad_key' || list?.status === 'error' ? 'hint' : 'none';
}

/** Tells whether Kez's voices are also paid for by the user's own key. */
export const poolUsesOwnKey = (list: OwnVoiceList | null, backend: Backend): boolean =>
  backend === 'local' && list !== null && list.status !== 'unavailable';

/** Tells whether to suggest adding a key. `hasKey` is `null` until known. */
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
