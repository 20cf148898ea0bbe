import { useEffect, useState } from 'react';
import { Button } from '../../components/Button';
import { Row } from '../../components/Row';
import { Seg } from '../../components/Seg';
import { openWizard, useWizard } from '../../games/minecraft/wizard/wizardStore';
import { useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { usePreference } from '../../stores/preferences';

/** How companions see in Minecraft, and how they look. */
export function MinecraftSection() {
  const t = useT();
  const [vision, setVision] = usePreference('vision_mode');
  return (
    <>
      <CustomSkinsRow />
      <Row
        label={t('Visual gameplay')}
        tip={t(
          "Companions usually play from lightweight snapshots of the world, but can pull a full render of what's around them when they need to see it, for example when building or navigating.",
        )}
        tipLabel={t('About visual gameplay')}
      >
        <Seg
          aria-label={t('Visual gameplay mode')}
          value={vision}
          options={[
            { value: 'off', label: t('Off') },
            { value: 'on-demand', label: t('On-demand') },
            { value: 'continuous', label: t('Continuous') },
          ]}
          onChange={setVision}
        />
      </Row>
    </>
  );
}

function CustomSkinsRow() {
  const t = useT();
  const isOpen = useWizard(({ step }) => step !== null);
  const [hasRun, setRun] = useState(false);
  useEffect(() => {
    if (isOpen) return;
    kez.getWizardState().then(
      ({ enabledInstallIds }) => setRun(enabledInstallIds.length > 0),
      () => {},
    );
  }, [isOpen]);
  return (
    <Row
      grouped
      label={t('Custom skins')}
      tip={t(
        'Give your companion a Minecraft skin so it looks right in your world. This runs a quick one-time setup for your Minecraft install.',
      )}
      tipLabel={t('About custom skins')}
    >
      <Button kind="secondary" size="sm" onClick={() => openWizard({ isReentry: true })}>
        {hasRun ? t('Re-run setup') : t('Run setup')}
      </Button>
    </Row>
  );
}
