import { getRegionStatus } from './region';

const HUB = 'https://huggingface.co/';
const MIRROR = 'https://hf-mirror.com/';
/** The hubs redirect to these servers for large files. */
const STORES = ['https://*.huggingface.co', 'https://*.hf.co'];

/** Only set in development runs. */
const ownHub = () => process.env.KEZ_MODEL_HUB_URL;

/** The servers for the speech recognition model, best one first. */
export async function modelHubs(): Promise<string[]> {
  const own = ownHub();
  if (own) return [own];
  const { blocked } = await getRegionStatus();
  return blocked ? [MIRROR, HUB] : [HUB, MIRROR];
}

/** All origins that pages must be allowed to load the model from. */
export function modelOrigins(): string[] {
  const own = ownHub();
  return own ? [new URL(own).origin] : [HUB, MIRROR, ...STORES];
}
