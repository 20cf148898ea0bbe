import { moveCompanionsOfDeleted } from '../account/import/deletedAccounts';
import { giveOwnIds } from '../account/import/giveOwnIds';
import { bringFirstRun } from '../companions/drafts';
import { ensureJuk } from '../companions/juk';
import { backfillTotalPlaytimeOnce } from '../games/playtime';
import { ensureCloudDefaultForSignedIn } from '../llm/backendKind';
import { runDefaultsToWorldMigration } from '../migration/defaultsToWorld';
import { paths } from '../profile/paths';
import { readObject } from '../storage/files';
import { applyLocaleDetection } from './localeDetect';
import type { Step } from './steps';

/**
 * Returns the steps that prepare a profile, at a start and at a change of accounts. `accountSteps`
 * must run before the guide is created: she could take another companion's place.
 */
export const preparations = (accountSteps: Step[] = []): Step[] => [
  { name: 'language', run: applyLocaleDetection, onFailure: 'log' },
  { name: 'hosted models', run: ensureCloudDefaultForSignedIn, onFailure: 'log' },
  { name: 'built-in companions', run: runDefaultsToWorldMigration, onFailure: 'log' },
  { name: 'companions of deleted accounts', run: moveCompanionsOfDeleted, onFailure: 'log' },
  { name: 'companions of other accounts', run: giveOwnIds, onFailure: 'log' },
  ...accountSteps,
  { name: 'unfinished first run', run: () => bringFirstRun(), onFailure: 'log' },
  { name: 'games of the last run', run: settleGames, onFailure: 'log' },
  { name: 'playtime', run: backfillTotalPlaytimeOnce, onFailure: 'log' },
  { name: 'guide companion', run: ensureJuk, onFailure: 'log' },
];

/** Settles games that a crash has interrupted. */
async function settleGames(): Promise<void> {
  const openPlays = await readObject(paths.openPlaysPath());
  if (!openPlays || Object.keys(openPlays).length === 0) return;
  const { settlePlaysOfLastRun } = await import('../games/openPlays');
  await settlePlaysOfLastRun();
}
