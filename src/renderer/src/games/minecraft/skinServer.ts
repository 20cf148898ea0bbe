import { useEffect } from 'react';
import { create } from 'zustand';
import type { Character } from '#shared/character';
import { effectiveMcUsername } from '#shared/playerNames';
import { kez } from '../../link/kez';

interface Address {
  address: string | null;
  /** Why there is none. */
  failure: unknown;
}

const useAddress = create<Address>(() => ({ address: null, failure: null }));
let isAsked = false;

/** Asks once in a run, unless that fails. */
function ask(): void {
  if (isAsked) return;
  isAsked = true;
  kez.getSkinServerUrl().then(
    ({ baseUrl }) => useAddress.setState({ address: baseUrl, failure: null }),
    (failure) => {
      isAsked = false;
      useAddress.setState({ failure });
    },
  );
}

/** Where this machine serves skins and the pictures of items; null until that is known. */
export function useSkinServer(): string | null {
  useEffect(ask, []);
  return useAddress(({ address }) => address);
}

/** Why no skin can be shown; null where they can. */
export const useSkinServerFailure = (): unknown => useAddress(({ failure }) => failure);

/** Where a companion's skin is. The address changes with the skin, and tells it from a namesake's. */
export const skinAddress = (
  server: string,
  { skin, ...companion }: Pick<Character, 'skin' | 'name' | 'username'>,
): string =>
  `${server}/skins/${encodeURIComponent(effectiveMcUsername(companion))}.png?sha=${skin.png_sha256 ?? 'none'}`;

const VERSION = /\d{1,2}\.\d{1,3}(?:\.\d{1,3})?/;

/** An item as the world's version of the game draws it; `versionName` is what the world calls it. */
export const mcItemIconUrl = (server: string, versionName: string, item: string) =>
  `${server}/mcassets/${VERSION.exec(versionName)?.[0] ?? 'latest'}/item/${encodeURIComponent(item)}.png`;
