import { useEffect } from 'react';
import { create } from 'zustand';
import { kez } from '../../link/kez';

/** Where this machine serves skins and the pictures of items; null until that is known. */
const useAddress = create<{ address: string | null }>(() => ({ address: null }));

/** Asks once in a run. Without an answer there are no pictures. */
let ask = () => {
  ask = () => {};
  kez.getSkinServerUrl().then(
    ({ baseUrl }) => useAddress.setState({ address: baseUrl }),
    () => {},
  );
};

export function useSkinServer(): string | null {
  useEffect(() => ask(), []);
  return useAddress(({ address }) => address);
}

/** What somebody of that name wears in the game. */
export const mcSkinUrl = (server: string, username: string) =>
  `${server}/skins/${encodeURIComponent(username)}.png`;

const VERSION = /\d{1,2}\.\d{1,3}(?:\.\d{1,3})?/;

/** An item as the world's version of the game draws it; `versionName` is what the world calls it. */
export const mcItemIconUrl = (server: string, versionName: string, item: string) =>
  `${server}/mcassets/${VERSION.exec(versionName)?.[0] ?? 'latest'}/item/${encodeURIComponent(item)}.png`;
