import { lookup } from 'node:dns/promises';
import { Agent, type Dispatcher, getGlobalDispatcher } from 'undici';
import { proxiesFor } from '../service/systemProxy';
import { lookupPublic } from './publicAddress';

/** Connects only to the addresses that were checked. */
const direct = new Agent({ connect: { lookup: lookupPublic } });

/** The way to a site: through the system's proxy where there is one, which then finds the address. */
export async function dispatcherFor({ href, hostname }: URL): Promise<Dispatcher> {
  const proxy = await proxiesFor(href);
  if (/^\s*(DIRECT|$)/.test(proxy)) return direct;
  await refusePrivate(hostname);
  return getGlobalDispatcher();
}

/** A name that only the proxy knows can't be checked here. */
async function refusePrivate(hostname: string): Promise<void> {
  const isKnown = await lookup(hostname).then(
    () => true,
    () => false,
  );
  if (!isKnown) return;
  await new Promise<void>((resolve, reject) =>
    lookupPublic(hostname, {}, (error) => (error ? reject(error) : resolve())),
  );
}
