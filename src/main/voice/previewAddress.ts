import { elevenLabsUrl } from './services';

const WEB_SITE = 'elevenlabs.io';
const STORE = 'storage.googleapis.com';

/** Whether previews may come from this address: the service's own hosts, or its public files. */
const isPreviewUrl = (bucket: RegExp) => (address: string) => {
  if (!URL.canParse(address)) return false;
  const { protocol, username, password, port, hostname, pathname, origin } = new URL(address);
  if (origin === new URL(elevenLabsUrl()).origin) return !username && !password;
  if (protocol !== 'https:' || username || password || port) return false;
  return (
    `.${hostname}`.endsWith(`.${WEB_SITE}`) ||
    (hostname === STORE && bucket.test(pathname.split('/')[1] ?? ''))
  );
};

/** For voices of the public library. */
export const isAllowedPreviewUrl = isPreviewUrl(/^eleven-public-[a-z\d-]+$/);
/** For voices of the user's own. */
export const isTrustedPreviewUrl = isPreviewUrl(/^eleven-public-prod$/);
