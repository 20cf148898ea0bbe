import { create } from 'zustand';
import { CLOUD_PICTURE } from '#shared/pages';

/** How often each portrait has changed since the page was opened. */
const useChanges = create<Readonly<Record<string, number>>>(() => ({}));

/** Renders a component again when the picture in a portrait file has changed. */
export const useNewPortraits = (): void => void useChanges();

/** Returns the address of a portrait: in the cloud, in the program, or in the profile. */
export function portraitSrc(ref: string | null | undefined): string | null {
  if (!ref) return null;
  // The main process checks the picture's size first.
  if (/^https?:/i.test(ref)) return `./${CLOUD_PICTURE}?from=${encodeURIComponent(ref)}`;
  if (/^(data|blob|file|kez-portrait):/i.test(ref) || ref.includes('/')) return ref;
  const version = useChanges.getState()[ref];
  return `kez-portrait://local/${ref}${version ? `?v=${version}` : ''}`;
}

/** Makes the page load a portrait file again after its picture changed. */
export function bumpPortraitRef(ref: string): void {
  useChanges.setState((changes) => ({ [ref]: (changes[ref] ?? 0) + 1 }));
}

/** Returns a new address for a changed file, so that elements showing it load it again. */
export function renewPortraitRef(ref: string): string {
  bumpPortraitRef(ref);
  return `${ref}?v=${useChanges.getState()[ref]}`;
}
