import { getRegionStatus } from './region';

const HUB = 'https://huggingface.co/';
const MIRROR = 'https://hf-mirror.com/';
/** The hubs hand large files on to stores of their own. */
const STORES = ['https://*.huggingface.co', 'https://*.hf.co'];

/** A development run brings its own. */
const ownHub = () => process.env.KEZ_MODEL_HUB_URL;

/** Where pages get the model that recognises speech, the best place first. */
export async function modelHubs(): Promise<string[]> {
  const own = ownHub();
  if (own) return [own];
  const { blocked } = await getRegionStatus();
  return blocked ? [MIRROR, HUB] : [HUB, MIRROR];
}

/** All that pages must be allowed to load from for it. */
export function modelOrigins(): string[] {
  const own = ownHub();
  return own ? [new URL(own).origin] : [HUB, MIRROR, ...STORES];
}
