import { loadConfig } from '../../config/store';
import { getCurrentAuthState } from '../../hosted/authState';
import { captureDiagnosticThrottled } from '../../telemetry/analytics';
import { buildSummonDiagnostic } from '../../telemetry/summonDiagnostic';
import { getGameModule } from '../modules';
import { notePreGateFailure } from '../summonBlocks';
import type { Exit } from './botProcess';
import type { BotFailure } from './failure';
import type { Summoned } from './summoned';

/** Reports why a companion couldn't join a game, or was thrown out. `exit` is how her bot ended. */
export async function reportFailure(
  { characterId, game, scope, username, summonedAt, boot }: Summoned,
  failure: BotFailure,
  exit?: Exit,
): Promise<void> {
  const { code: errorClass, words, facts } = failure;
  const { phase = 'pre_gate', exitCode = null, reclassifiedFrom } = facts;
  if (phase === 'pre_gate') notePreGateFailure(characterId, errorClass);
  const { ai_backend_kind, mc_username, preferred_name } = await loadConfig({ scope });
  const diagnostic = buildSummonDiagnostic(
    {
      phase,
      errorClass,
      errorMessage: words,
      exitCode,
      stderrTail: exit?.errors,
      stdoutTail: exit?.output,
      reclassifiedFrom,
      durationMs: Date.now() - summonedAt,
      backend: ai_backend_kind,
      botName: username,
      playerNames: [mc_username, preferred_name].filter(Boolean),
      game,
      boot,
    },
    {
      world: getGameModule(game)?.worldFacts?.() ?? null,
      signedIn: getCurrentAuthState().kind === 'signed_in',
    },
  );
  captureDiagnosticThrottled('summon_failed', `${characterId}:${errorClass}:${phase}`, {
    character_id: characterId,
    reason: errorClass,
    ...diagnostic,
  });
}
