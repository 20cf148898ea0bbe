import { mkdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { codeOf } from '#shared/codedError';
import { parseObjectText } from '#shared/json';
import { addUsage, EMPTY_LEDGER, type Ledger, parseLedger } from '#shared/usage/ledger';
import { summarizeUsage, type UsageSummary } from '#shared/usage/summary';
import { NO_TOKENS, normalizeUsage } from '#shared/usage/tokenCounts';
import { trackScopedWrite } from '../../profile/barrier';
import { getActiveScope, profileRootFor } from '../../profile/scope';
import { errorName, loggerFor } from '../../service/log';
import { writeFileDurable } from '../../storage/durable';
import { withFileLock } from '../../storage/fileLock';
import { readIfThere, setAside } from '../../storage/files';
import { checkSpendAlert } from './spendAlert';

const log = loggerFor('kez/usage');

/** A call that the user pays for, or that runs on their own machine. */
interface LlmUse {
  provider: string;
  model: string;
  /** As the provider reports it. */
  usage: unknown;
}

const ledgerPath = (scope: string) => join(profileRootFor(scope), 'llm-usage.json');

/** The ledgers by path, with calls that couldn't be written yet. */
const ledgers = new Map<string, Ledger>();

/**
 * Adds a call to a profile's ledger. Resolves once that is written or has failed. Never rejects.
 */
export function recordLlmUsage(use: LlmUse, scope = getActiveScope()): Promise<void> {
  const path = ledgerPath(scope);
  const entry = {
    provider: use.provider || 'unknown',
    model: use.model,
    tokens: normalizeUsage(use.usage) ?? NO_TOKENS,
  };
  const recorded = withFileLock(path, async () => {
    const now = new Date();
    const ledger = addUsage(await load(path), entry, now);
    ledgers.set(path, ledger);
    await mkdir(dirname(path), { recursive: true });
    await writeFileDurable(path, JSON.stringify(ledger));
    if (use.provider !== 'chatgpt') await checkSpendAlert(ledger, scope, now);
  });
  return trackScopedWrite(
    recorded.catch((error) =>
      log.warn(`ledger write failed: ${codeOf(error) ?? errorName(error)}`),
    ),
  );
}

/** Returns what the open profile has used. Rejects if the ledger can't be read. */
export function readUsageSummary(now = new Date()): Promise<UsageSummary> {
  const path = ledgerPath(getActiveScope());
  return withFileLock(path, async () => summarizeUsage(await load(path), now));
}

async function load(path: string): Promise<Ledger> {
  const ledger = ledgers.get(path) ?? (await read(path));
  ledgers.set(path, ledger);
  return ledger;
}

async function read(path: string): Promise<Ledger> {
  const text = await readIfThere(path);
  if (text === undefined) return EMPTY_LEDGER;
  const stored = parseObjectText(text);
  if (stored) return parseLedger(stored);
  await setAside(path);
  log.warn('the ledger is damaged and was set aside');
  return EMPTY_LEDGER;
}
