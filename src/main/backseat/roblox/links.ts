const HOST = /^((www|web|m)\.)?roblox\.com$/i;
const MAX_CHARS = 500;

/** Returns the place id in a link to a Roblox game. */
export function parseRobloxLink(input: string): { placeId: number } | null {
  const text = input.trim();
  if (text.length > MAX_CHARS || /\s/.test(text)) return null;
  const url = URL.parse(/^[a-z][a-z\d+.-]*:\/\//i.test(text) ? text : `https://${text}`);
  if (!url || !/^https?:$/.test(url.protocol) || !HOST.test(url.hostname)) return null;
  const parts = url.pathname.split('/').filter(Boolean);
  // The path may begin with a language.
  const at = parts.slice(0, 2).findIndex((part) => part.toLowerCase() === 'games');
  const named = at < 0 ? undefined : parts[at + 1];
  const { searchParams } = url;
  const id =
    named?.toLowerCase() === 'start'
      ? (searchParams.get('placeId') ?? searchParams.get('placeid'))
      : named;
  const placeId = /^\d{1,19}$/.test(id ?? '') ? Number(id) : 0;
  return placeId > 0 && Number.isSafeInteger(placeId) ? { placeId } : null;
}
