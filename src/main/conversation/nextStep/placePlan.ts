import { IpcChannel } from '#shared/ipc/contract';
import type { SessionSurface } from '#shared/nextStep';
import { loadConfig } from '../../config/store';
import { trackScopedWrite } from '../../profile/barrier';
import { paths } from '../../profile/paths';
import { pushTo } from '../../windows/push';
import type { SavedPlan } from '../goodbyes';
import { tagLatestPlan } from './ledger';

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
