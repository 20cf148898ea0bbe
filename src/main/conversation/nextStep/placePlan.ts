import { IpcChannel } from '#shared/ipc/contract';
import type { SessionSurface } from '#shared/nextStep';
import { loadConfig } from '../../config/store';
import { trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { pushTo } from '../../windows/push';
import type { SavedPlan } from '../goodbyes';
import { consumeNextStep, type Meeting, reopenPlan, tagLatestPlan } from './ledger';

/** Stores which game or conversation a new plan belongs to, and shows the plan at home. */
export async function placePlan(
  characterId: string,
  surface: SessionSurface,
  { line, game, watched }: SavedPlan & { watched?: string | undefined },
  name: string,
): Promise<void> {
  const planGame = game && game !== 'none' ? game : undefined;
  const place = planGame
    ? ({ surface: 'game', game: planGame, line } as const)
    : { surface, game: watched, line };
  const { preferred_name, mc_username } = await loadConfig();
  const names = { character: name, players: [preferred_name, mc_username] };
  await changePlan(characterId, (memoryDir) => tagLatestPlan(memoryDir, place, names));
}

/** Marks the plan as taken up, because the two meet again. */
export const takeUpPlan = (characterId: string, meeting?: Meeting): Promise<void> =>
  changePlan(characterId, (memoryDir) => consumeNextStep(memoryDir, meeting));

/** Keeps the current plan on the home screen, or removes it. */
export const settlePlan = (
  characterId: string,
  { isStillOpen }: { isStillOpen: boolean },
): Promise<void> =>
  changePlan(characterId, (memoryDir) => (isStillOpen ? reopenPlan : consumeNextStep)(memoryDir));

async function changePlan(
  characterId: string,
  change: (memoryDir: string) => Promise<boolean>,
): Promise<void> {
  const changed = trackScopedWrite(change(paths.memoryDir(characterId)));
  if (await changed.catch(() => false)) {
    pushTo('main', IpcChannel.home.nextStepChanged, { characterId });
  }
}
