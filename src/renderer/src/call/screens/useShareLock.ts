import { visionGateReason } from '../../errors/visionGate';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { useFollowed } from '../../link/useFollowed';
import { useInGame } from '../../stores/companions';

/** Returns why the screen can't be shared with a companion now; `null` if it can. */
export function useShareLock(characterId: string, whileInGame: string): string | null {
  const t = useT();
  const model = useFollowed('model', kez.onLlmCapability, kez.getLlmCapability);
  const isInGame = useInGame(characterId);
  if (model?.vision === 'no') return visionGateReason(t, 'backseat', model.model);
  return isInGame ? whileInGame : null;
}
