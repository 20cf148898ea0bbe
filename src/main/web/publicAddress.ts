import { lookup } from 'node:dns';
import { isIP, type LookupFunction } from 'node:net';
import { isLocalAddress } from '../service/localNetwork';

// Companions must never read anything on this computer or in its network.

const PRIVATE = 'private addresses cannot be read';

/** Includes IPv4 addresses in IPv6 form: they often lead to the local network. */
const isPrivate = (address: string): boolean =>
  isLocalAddress(address) || /^::ffff:/i.test(address);

/**
 * Returns the address if a companion may read it. Throws with a message for the model otherwise.
 */
export function assertPublicHttpUrl(raw: string): URL {
  if (!URL.canParse(raw)) throw new Error('not a valid URL');
  const url = new URL(raw);
  if (!/^https?:$/.test(url.protocol)) throw new Error('only http and https pages can be read');
  if (url.username || url.password) throw new Error('URLs with credentials are not allowed');
  const host = url.hostname.replace(/^\[|\]$|\.+$/g, '');
  if (!host || /(^|\.)localhost$|\.(local|internal)$/i.test(host)) {
    throw new Error('local addresses cannot be read');
  }
  if (isIP(host) && isPrivate(host)) throw new Error(PRIVATE);
  return url;
}

/** Resolves a name for a connection. Fails if it leads to a private address. */
export const lookupPublic: LookupFunction = (hostname, options, callback) => {
  lookup(hostname, { ...options, all: true }, (error, addresses) => {
    const [first] = addresses ?? [];
    if (error || !first) return callback(error ?? new Error('address not found'), '');
    if (addresses.some(({ address }) => isPrivate(address))) {
      return callback(new Error(PRIVATE), '');
    }
    if (options.all) callback(null, addresses);
    else callback(null, first.address, first.family);
  });
};
