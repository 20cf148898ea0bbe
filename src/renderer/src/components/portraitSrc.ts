import { CLOUD_PICTURE } from '#shared/pages';

/** How often each portrait changed while this page was open. */
const changes = new Map<string, number>();

/** The address of a stored portrait: in the cloud, a packaged picture, or a file of the profile. */
export function portraitSrc(ref: string | null | undefined): string | null {
  if (!ref) return null;
  // The program measures it first.
  if (/^https?:/i.test(ref)) return `./${CLOUD_PICTURE}?from=${encodeURIComponent(ref)}`;
  if (/^(data|blob|file|kez-portrait):/i.test(ref) || ref.includes('/')) return ref;
  const version = changes.get(ref);
  return `kez-portrait://local/${ref}${version ? `?v=${version}` : ''}`;
}

/** Makes the page load a portrait file again after its picture changed. */
export function bumpPortraitRef(ref: string): void {
  changes.set(ref, (changes.get(ref) ?? 0) + 1);
}

/** Another name for a file whose picture changed: who shows it by its name takes the new one. */
export function renewPortraitRef(ref: string): string {
  bumpPortraitRef(ref);
  return `${ref}?v=${changes.get(ref)}`;
}
