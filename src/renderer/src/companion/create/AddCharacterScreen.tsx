import type { ComponentType } from 'react';
import styles from './AddCharacterScreen.module.css';
import { DescriptionStep } from './DescriptionStep';
import { ImportStep } from './ImportStep';
import { NameStep } from './NameStep';
import { NewPortrait } from './NewPortrait';
import { PersonaStep } from './PersonaStep';
import { PortraitStep } from './PortraitStep';
import { SkinStep } from './SkinStep';
import { type Creation, type Step, useCreation } from './useCreation';
import { VisibilityStep } from './VisibilityStep';
import { VoiceStep } from './VoiceStep';

const STEPS: Record<Step, ComponentType<{ creation: Creation }>> = {
  import: ImportStep,
  name: NameStep,
  persona: PersonaStep,
  portrait: PortraitStep,
  skin: SkinStep,
  voice: VoiceStep,
  visibility: VisibilityStep,
  description: DescriptionStep,
};

interface AddCharacterScreenProps {
  /** Starts by importing memories from elsewhere. */
  importFirst?: boolean;
}

/** Asks the user about a new companion, and creates her. */
export default function AddCharacterScreen({ importFirst = false }: AddCharacterScreenProps) {
  const creation = useCreation(importFirst);
  const StepOf = STEPS[creation.step];
  return (
    <div className={styles.screen}>
      <div className={styles.question}>
        <StepOf creation={creation} />
      </div>
      {/* The skin step shows her figure instead. */}
      {creation.step !== 'skin' && <NewPortrait creation={creation} />}
    </div>
  );
}
