import { lookup } from 'node:dns';
import { BlockList, isIP, type LookupFunction } from 'node:net';

// Whatever a page or a player says, a companion reads nothing on this computer or in its network.

const PRIVATE = 'private addresses cannot be read';

// Two lists, since one would take every old address for one that is written in the new way.
const blocked = { 4: new BlockList(), 6: new BlockList() };
for (const [network, bits] of [
  ['0.0.0.0', 8],
  ['10.0.0.0', 8],
  ['100.64.0.0', 10],
  ['127.0.0.0', 8],
  ['169.254.0.0', 16],
  ['172.16.0.0', 12],
  ['192.168.0.0', 16],
] as const) {
  blocked[4].addSubnet(network, bits, 'ipv4');
}
for (const [network, bits] of [
  ['::', 127],
  ['::ffff:0:0', 96],
  ['fc00::', 7],
  ['fe80::', 10],
] as const) {
  blocked[6].addSubnet(network, bits, 'ipv6');
}

const isPrivate = (address: string): boolean =>
  isIP(address) === 6 ? blocked[6].check(address, 'ipv6') : blocked[4].check(address, 'ipv4');

/** The address when a companion may read it; throws in words for the model. */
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

/** Resolves names for connections, but for those that lead to a private address. */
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
