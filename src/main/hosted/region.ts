import { request } from '../service/request';
import { hostedApiUrl } from './hosted';

const TRACE_TIMEOUT_MS = 5000;

/** Countries without the hosted service, by the codes in `/cdn-cgi/trace`. */
const BLOCKED_REGIONS = new Set('CN HK MO AF BY CD CU IR KP MM RU SY VE YE EH XK'.split(' '));

interface RegionStatus {
  /** The country's two-letter code. `null` if unknown, which blocks nothing. */
  loc: string | null;
  blocked: boolean;
}

let detection: Promise<RegionStatus> | undefined;

/** Returns the user's country, and whether the hosted service is blocked there. Never rejects. */
export function getRegionStatus(): Promise<RegionStatus> {
  detection ??= detectRegion().finally(() => {
    detection = undefined;
  });
  return detection;
}

async function detectRegion(): Promise<RegionStatus> {
  const loc = await fetchTrace().then(parseTraceLoc, () => null);
  return { loc, blocked: loc !== null && BLOCKED_REGIONS.has(loc) };
}

async function fetchTrace(): Promise<string> {
  const url = `${hostedApiUrl()}/cdn-cgi/trace`;
  const { ok, text } = await request(url, { timeoutMs: TRACE_TIMEOUT_MS });
  return ok ? text : '';
}

/** Returns the country code in the trace. The first `loc` counts. */
function parseTraceLoc(trace: string): string | null {
  const loc = /^\s*loc=(.*)/m.exec(trace)?.[1]?.trim().toUpperCase() ?? '';
  return /^[A-Z]{2}$/.test(loc) && loc !== 'XX' ? loc : null;
}
