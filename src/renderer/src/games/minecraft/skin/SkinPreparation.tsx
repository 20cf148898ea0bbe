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

/** Has the skin of a companion made that she still lacks, as soon as she may go and play. */
export function SkinPreparation({ characterId }: { characterId: string }) {
  const t = useT();
  const companion = useCompanion(characterId);
  const userId = useUser()?.id ?? null;
  const [run, setRun] = useState<{ of: string; came?: SkinOutcome } | null>(null);
  const isDue =
    companion !== undefined && skinPendingOf(companion) && canGenerateSkin(companion, userId);

  useEffect(() => {
    if (!isDue) return;
    // The panel may be about somebody else by then.
    const noteOutcome = (came: SkinOutcome) =>
      setRun((run) => (run?.of === characterId ? { of: characterId, came } : run));
    setRun({ of: characterId });
    inProfile(kez.ensureSkin(characterId))
      .then(({ outcome }) => noteOutcome(outcome))
      .catch(() => noteOutcome('skipped'))
      .then(() => refreshCharacter(characterId));
  }, [characterId, isDue]);

  if (run?.of !== characterId) return null;
  const name = companion?.name ?? '';
  if (!run.came) {
    return (
      <StatusLine state="working">{t("Making {name}'s Minecraft skin…", { name })}</StatusLine>
    );
  }
  const line = preparedLine(run.came, name);
  return line ? <StatusLine state="warning">{line}</StatusLine> : null;
}
