import { takeInCompanionsOfDeleted } from '../account/import/deletedAccounts';
import { ensureJuk } from '../companions/juk';
import { backfillTotalPlaytimeOnce } from '../games/playtime';
import { ensureCloudDefaultForSignedIn } from '../llm/backendKind';
import { runDefaultsToWorldMigration } from '../migration/defaultsToWorld';
import { paths } from '../profile/paths';
import { readObject } from '../storage/files';
import { applyLocaleDetection } from './localeDetect';
import type { Step } from './steps';

/**
 * What every profile needs before its user sees it, at a start and at a change of accounts. What an
 * account brings along comes before the guide, who would take the place of one of its companions.
 */
export const preparations = (brought: Step[] = []): Step[] => [
  { name: 'language', run: applyLocaleDetection, onFailure: 'log' },
  { name: 'hosted models', run: ensureCloudDefaultForSignedIn, onFailure: 'log' },
  { name: 'built-in companions', run: runDefaultsToWorldMigration, onFailure: 'log' },
  { name: 'companions of deleted accounts', run: takeInCompanionsOfDeleted, onFailure: 'log' },
  ...brought,
  { name: 'games of the last run', run: settleGames, onFailure: 'log' },
  { name: 'playtime', run: backfillTotalPlaytimeOnce, onFailure: 'log' },
  { name: 'guide companion', run: ensureJuk, onFailure: 'log' },
];

/** What a crash has cut short. */
async function settleGames(): Promise<void> {
  const left = await readObject(paths.openPlaysPath());
  if (!left || Object.keys(left).length === 0) return;
  const { settleLeftPlays } = await import('../games/openPlays');
  await settleLeftPlays();
}
