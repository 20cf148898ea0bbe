import { useEffect, useState } from 'react';
import { skinPendingOf } from '#shared/character';
import type { SkinOutcome } from '#shared/minecraft/skin';
import { StatusLine } from '../../../components/StatusLine';
import { useT } from '../../../i18n/lang';
import { kez } from '../../../link/kez';
import { inProfile } from '../../../link/profileStore';
import { useUser } from '../../../stores/authStore';
import { useCompanion } from '../../../stores/companions';
import { refreshCharacter } from '../../../stores/dataStore';
import { canGenerateSkin, preparedLine } from './generation';

/** Generates a companion's missing skin as soon as her launch panel opens. */
export function SkinPreparation({ characterId }: { characterId: string }) {
  const t = useT();
  const companion = useCompanion(characterId);
  const userId = useUser()?.id ?? null;
  const [run, setRun] = useState<{ companionId: string; outcome?: SkinOutcome } | null>(null);
  const isDue =
    companion !== undefined && skinPendingOf(companion) && canGenerateSkin(companion, userId);

  useEffect(() => {
    if (!isDue) return;
    // Ignore the result if the panel shows another companion by then.
    const noteOutcome = (outcome: SkinOutcome) =>
      setRun((run) =>
        run?.companionId === characterId ? { companionId: characterId, outcome } : run,
      );
    setRun({ companionId: characterId });
    inProfile(kez.ensureSkin(characterId))
      .then(({ outcome }) => noteOutcome(outcome))
      .catch(() => noteOutcome('skipped'))
      .then(() => refreshCharacter(characterId));
  }, [characterId, isDue]);

  if (run?.companionId !== characterId) return null;
  const name = companion?.name ?? '';
  if (!run.outcome) {
    return (
      <StatusLine state="working">{t("Making {name}'s Minecraft skin…", { name })}</StatusLine>
    );
  }
  const line = preparedLine(run.outcome, name);
  return line ? <StatusLine state="warning">{line}</StatusLine> : null;
}
