import { lookup } from 'node:dns/promises';
import { Agent, type Dispatcher, getGlobalDispatcher } from 'undici';
import { proxiesFor } from '../service/systemProxy';
import { lookupPublic } from './publicAddress';

/** Connects only to addresses that `lookupPublic` allows. */
const publicOnly = new Agent({ connect: { lookup: lookupPublic } });

/**
 * Returns the connection for a site: through the system's proxy if there is one.
 * A proxy resolves the name itself, so check the name here first.
 */
export async function dispatcherFor({ href, hostname }: URL): Promise<Dispatcher> {
  const proxy = await proxiesFor(href);
  if (/^\s*(DIRECT|$)/.test(proxy)) return publicOnly;
  await refusePrivate(hostname);
  return getGlobalDispatcher();
}

/** Rejects if the name leads to a private address. A name that only the proxy knows passes. */
async function refusePrivate(hostname: string): Promise<void> {
  const canResolve = await lookup(hostname).then(
    () => true,
    () => false,
  );
  if (!canResolve) return;
  await new Promise<void>((resolve, reject) =>
    lookupPublic(hostname, {}, (error) => (error ? reject(error) : resolve())),
  );
}
