import { useState } from 'react';
import { isBuiltIn } from '#shared/builtIns';
import { type Character, skinPendingOf } from '#shared/character';
import { type Message, msg } from '#shared/i18n/message';
import type { SkinOutcome } from '#shared/minecraft/skin';
import { userFacingError } from '../../../errors/userFacingError';
import { t } from '../../../i18n/lang';
import { kez } from '../../../link/kez';
import { inProfile } from '../../../link/profileStore';
import { useUser } from '../../../stores/authStore';
import { useInGame } from '../../../stores/companions';
import { refreshCharacter } from '../../../stores/dataStore';

/** Why nothing was drawn, wherever it was asked for. */
const REASONS: Partial<Record<SkinOutcome, Message>> = {
  not_signed_in: msg('Sign in to make a Minecraft skin.'),
  no_portrait: msg('{name} needs a picture before Kez can make their skin.'),
};

const RESULTS: Partial<Record<SkinOutcome, Message>> = {
  ...REASONS,
  generated: msg('New skin ready. {name} wears it the next time they join.'),
  daily_limit: msg("You've made the most skins allowed today. Try again tomorrow."),
  not_allowed: msg("Only {name}'s creator can make their skin."),
};
const NO_RESULT = msg("Couldn't make a skin. The current skin stays.");

/** What is said where nobody asked for a skin, and she goes on with a simple one. */
const PREPARED: Partial<Record<SkinOutcome, Message>> = {
  ...REASONS,
  daily_limit: msg(
    "You've made the most skins allowed today. {name} will use a simple one for now.",
  ),
  failed: msg("Couldn't make {name}'s Minecraft skin. They will use a simple one for now."),
};

/** What is said where the user asked for a skin, and she had none until now. */
const PAINTED: Partial<Record<SkinOutcome, Message>> = {
  ...PREPARED,
  not_signed_in: msg('{name} wears a simple skin for now. Sign in to have a better one made.'),
};

/** Whether the user may have a skin drawn for a companion. */
export const canGenerateSkin = (
  companion: Pick<Character, 'is_default' | 'owner'>,
  userId: string | null,
): boolean => !isBuiltIn(companion) && (!companion.owner || companion.owner === userId);

/** What came of drawing a skin, as a line for the user. */
interface SkinNote {
  state: 'good' | 'warning' | 'failed';
  text: string;
}

/** Has a skin drawn for a companion as often as the user asks. */
export function useSkinGenerate(companion: Character) {
  const { id, name, skin } = companion;
  const userId = useUser()?.id ?? null;
  const isInGame = useInGame(id);
  const [isRunning, setRunning] = useState(false);
  /** It is about the skin that she wore then. */
  const [note, setNote] = useState<(SkinNote & { of: string | null }) | null>(null);

  async function run(): Promise<void> {
    setRunning(true);
    setNote(null);
    try {
      const { outcome, skin: worn } = await inProfile(kez.generateSkin(id));
      await refreshCharacter(id);
      const of = (worn ?? skin).applied_at;
      const painted = of === skin.applied_at ? undefined : PAINTED[outcome];
      const state = outcome === 'generated' ? 'good' : painted ? 'warning' : 'failed';
      setNote({ state, text: t(painted ?? RESULTS[outcome] ?? NO_RESULT, { name }), of });
    } catch (error) {
      setNote({ state: 'failed', text: userFacingError(error), of: skin.applied_at });
    }
    setRunning(false);
  }

  return {
    isOffered: companion.portrait_image !== null && canGenerateSkin(companion, userId),
    isFirst: skinPendingOf(companion) || skin.source === 'none',
    isRunning,
    isInGame,
    note: note?.of === skin.applied_at ? note : null,
    run,
  };
}

/** What the launch panel says once a skin has been prepared; null when there is nothing to say. */
export const preparedLine = (outcome: SkinOutcome, name: string): string | null => {
  const line = PREPARED[outcome];
  return line ? t(line, { name }) : null;
};
