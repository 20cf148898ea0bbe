import { IpcChannel } from '#shared/ipc/contract';
import type { SessionSurface } from '#shared/nextStep';
import { loadConfig } from '../../config/store';
import { trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { pushTo } from '../../windows/push';
import type { SavedPlan } from '../goodbyes';
import { consumeNextStep, type Meeting, reopenPlan, tagLatestPlan } from './ledger';

/** Notes where the plan belongs that a session of this kind has just left, and shows it at home. */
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

/** The two meet again, and do what they had planned. */
export const takeUpPlan = (characterId: string, meeting?: Meeting): Promise<void> =>
  changePlan(characterId, (memoryDir) => consumeNextStep(memoryDir, meeting));

/** Has what was up next stay so, or takes it off the home screen. */
export const settlePlan = (characterId: string, { stays }: { stays: boolean }): Promise<void> =>
  changePlan(characterId, (memoryDir) => (stays ? reopenPlan : consumeNextStep)(memoryDir));

async function changePlan(
  characterId: string,
  change: (memoryDir: string) => Promise<boolean>,
): Promise<void> {
  const changed = trackScopedWrite(change(paths.memoryDir(characterId)));
  if (await changed.catch(() => false)) {
    pushTo('main', IpcChannel.home.nextStepChanged, { characterId });
  }
}
