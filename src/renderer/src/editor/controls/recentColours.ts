import { create } from 'zustand';
import { parseHex } from './hsv';

const KEY = 'kez.kezlinkRecentColors';
const RECENT_MAX = 6;

const recentOf = (colours: readonly unknown[]) => {
  const known = colours.flatMap((colour) => (typeof colour === 'string' && parseHex(colour)) || []);
  return [...new Set(known)].slice(0, RECENT_MAX);
};

function stored(): string[] {
  try {
    const colours: unknown = JSON.parse(localStorage.getItem(KEY) ?? '');
    return Array.isArray(colours) ? recentOf(colours) : [];
  } catch {
    return [];
  }
}

/** Colours that the user has mixed, newest first. */
export const useRecentColours = create(() => ({ colours: stored() }));

export function rememberColour(colour: string): void {
  const colours = recentOf([colour, ...useRecentColours.getState().colours]);
  useRecentColours.setState({ colours });
  try {
    localStorage.setItem(KEY, JSON.stringify(colours));
  } catch {
    // If storing fails, the colours are kept until the window closes.
  }
}
