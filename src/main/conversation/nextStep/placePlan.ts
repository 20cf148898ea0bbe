import { IpcChannel } from '#shared/ipc/contract';
import type { SessionSurface } from '#shared/nextStep';
import { loadConfig } from '../../config/store';
import { trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { pushTo } from '../../windows/push';
import type { SavedPlan } from '../goodbyes';
import { consumeNextStep, reopenPlan, tagLatestPlan } from './ledger';

/** Notes where the plan belongs that a session of this kind has just left, and shows it at home. */
export async function placePlan(
  characterId: string,
  surface: SessionSurface,
  { line, game }: SavedPlan,
  name: string,
): Promise<void> {
  const planGame = game && game !== 'none' ? game : undefined;
  const place = { surface: planGame ? ('game' as const) : surface, game: planGame, line };
  const memoryDir = paths.memoryDir(characterId);
  const { preferred_name, mc_username } = await loadConfig();
  const names = { character: name, players: [preferred_name, mc_username] };
  const tagged = await trackScopedWrite(tagLatestPlan(memoryDir, place, names)).catch(() => false);
  if (tagged) pushTo('main', IpcChannel.home.nextStepChanged, { characterId });
}

/** Has what was up next stay so, or takes it off the home screen. */
export async function settlePlan(
  characterId: string,
  { stays }: { stays: boolean },
): Promise<void> {
  const memoryDir = paths.memoryDir(characterId);
  const settled = stays ? reopenPlan(memoryDir) : consumeNextStep(memoryDir);
  if (await trackScopedWrite(settled).catch(() => false)) {
    pushTo('main', IpcChannel.home.nextStepChanged, { characterId });
  }
}
