import { useState } from 'react';
import { isBuiltIn } from '#shared/builtIns';
import { type Character, skinPendingOf } from '#shared/character';
import { type Message, msg } from '#shared/i18n/message';
import type { SkinOutcome } from '#shared/minecraft/skin';
import { useIsUnmounted } from '../../../components/useIsUnmounted';
import { userFacingError } from '../../../errors/userFacingError';
import { t } from '../../../i18n/lang';
import { kez } from '../../../link/kez';
import { inProfile } from '../../../link/profileStore';
import { useUser } from '../../../stores/authStore';
import { useInGame } from '../../../stores/companions';
import { refreshCharacter } from '../../../stores/dataStore';
import { showLateError } from '../../../stores/useReport';
import { useRunningWork } from '../../../stores/useRunningWork';

/** Errors with the same text everywhere. */
const COMMON_FAILURES: Partial<Record<SkinOutcome, Message>> = {
  not_signed_in: msg('Sign in to make a Minecraft skin.'),
  no_portrait: msg('{name} needs a picture before Kez can make their skin.'),
};

const RESULTS: Partial<Record<SkinOutcome, Message>> = {
  ...COMMON_FAILURES,
  generated: msg('New skin ready. {name} wears it the next time they join.'),
  daily_limit: msg("You've made the most skins allowed today. Try again tomorrow."),
  not_allowed: msg("Only {name}'s creator can make their skin."),
};
const NO_RESULT = msg("Couldn't make a skin. The current skin stays.");

/** Results of a skin that was generated automatically. If it failed, she wears a simple one. */
const AUTOMATIC_RESULTS: Partial<Record<SkinOutcome, Message>> = {
  ...COMMON_FAILURES,
  daily_limit: msg(
    "You've made the most skins allowed today. {name} will use a simple one for now.",
  ),
  failed: msg("Couldn't make {name}'s Minecraft skin. They will use a simple one for now."),
};

/** Results of the first skin that the user asked for. */
const FIRST_SKIN_RESULTS: Partial<Record<SkinOutcome, Message>> = {
  ...AUTOMATIC_RESULTS,
  not_signed_in: msg('{name} wears a simple skin for now. Sign in to have a better one made.'),
};

/** Tells whether the user may generate a skin for a companion. */
export const canGenerateSkin = (
  companion: Pick<Character, 'is_default' | 'owner'>,
  userId: string | null,
): boolean => !isBuiltIn(companion) && (!companion.owner || companion.owner === userId);

/** The result of generating a skin, for the user. */
interface SkinNote {
  state: 'good' | 'warning' | 'failed';
  text: string;
}

/** Generates skins for a companion whenever the user asks. */
export function useSkinGenerate(companion: Character) {
  const { id, name, skin } = companion;
  const userId = useUser()?.id ?? null;
  const isInGame = useInGame(id);
  const [work, setWork] = useRunningWork<'generate'>(`${id}:skin`);
  const isUnmounted = useIsUnmounted();
  /** The result is only shown while the skin applied at `appliedAt` is in use. */
  const [note, setNote] = useState<(SkinNote & { appliedAt: string | null }) | null>(null);

  function show(result: SkinNote, appliedAt: string | null): void {
    setNote({ ...result, appliedAt });
    if (isUnmounted.current && result.state !== 'good') showLateError(result.text);
  }

  async function run(): Promise<void> {
    setWork('generate');
    setNote(null);
    try {
      const { outcome, skin: worn } = await inProfile(kez.generateSkin(id));
      await refreshCharacter(id);
      const appliedAt = (worn ?? skin).applied_at;
      const firstSkinResult =
        appliedAt === skin.applied_at ? undefined : FIRST_SKIN_RESULTS[outcome];
      const state = outcome === 'generated' ? 'good' : firstSkinResult ? 'warning' : 'failed';
      const text = t(firstSkinResult ?? RESULTS[outcome] ?? NO_RESULT, { name });
      show({ state, text }, appliedAt);
    } catch (error) {
      show({ state: 'failed', text: userFacingError(error) }, skin.applied_at);
    }
    setWork(null);
  }

  return {
    isOffered: companion.portrait_image !== null && canGenerateSkin(companion, userId),
    isFirst: skinPendingOf(companion) || skin.source === 'none',
    isRunning: work !== null,
    isInGame,
    note: note?.appliedAt === skin.applied_at ? note : null,
    run,
  };
}

/** Returns the launch panel's text after an automatic skin; `null` if there is nothing to say. */
export const preparedLine = (outcome: SkinOutcome, name: string): string | null => {
  const line = AUTOMATIC_RESULTS[outcome];
  return line ? t(line, { name }) : null;
};
