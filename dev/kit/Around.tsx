import { useState } from 'react';
import { AvatarButton } from '../../src/renderer/src/components/AvatarButton';
import { Banner } from '../../src/renderer/src/components/Banner';
import { Button } from '../../src/renderer/src/components/Button';
import { CompanionPane } from '../../src/renderer/src/components/CompanionPane';
import { CopyButton } from '../../src/renderer/src/components/CopyButton';
import { FullscreenTextField } from '../../src/renderer/src/components/FullscreenTextField';
import { GatherPixels } from '../../src/renderer/src/components/GatherPixels';
import { Group } from '../../src/renderer/src/components/Group';
import { KezPixelMark } from '../../src/renderer/src/components/KezPixelMark';
import { PixelPortrait } from '../../src/renderer/src/components/PixelPortrait';
import { SaveBar } from '../../src/renderer/src/components/SaveBar';
import styles from './KitPage.module.css';

const MIRA = { id: 'Mira', name: 'Mira', portrait_image: null };
const BAR = {
  what: 'Persona',
  hint: 'Save to apply, or discard.',
  saveLabel: 'Save',
  busyLabel: 'Saving…',
  onSave: () => {},
  onDiscard: () => {},
};

/** The parts around a screen: banners, faces, the companion's pane, and the bar for saving. */
export function Around() {
  const [text, setText] = useState('She keeps the lighthouse on an island that is on no map.');
  return (
    <>
      <Group title="Banners" above>
        <Banner kind="info" message="Your own key spend passed $10.00." onOpen={() => {}} />
        <Banner kind="warn" message="Your system has no keyring." onDismiss={() => {}} />
        <Banner
          kind="error"
          message="Your settings can't be read."
          action={<Button size="sm">Try again</Button>}
        />
      </Group>
      <Group title="Faces" above>
        <div className={styles.line}>
          {[{}, { active: true }, { summoned: true }].map((state) => (
            <AvatarButton
              key={Object.keys(state).join()}
              characterId={MIRA.id}
              characterName={MIRA.name}
              portraitImage={null}
              active={false}
              summoned={false}
              activity={null}
              onClick={() => {}}
              {...state}
            />
          ))}
          <GatherPixels />
          <GatherPixels asleep />
          <GatherPixels large />
          <KezPixelMark height={44} />
        </div>
        <CompanionPane companion={MIRA} aria-label="Mira">
          <PixelPortrait seed="Mira" size={190} aria-hidden />
          Mira
        </CompanionPane>
      </Group>
      <Group title="Texts to keep" above>
        <FullscreenTextField
          aria-label="Persona"
          modalTitle="Persona"
          value={text}
          onChange={setText}
        />
        <CopyButton aria-label="Copy" text={text} />
        <SaveBar {...BAR} dirty busy={false} saved={false} />
        <SaveBar {...BAR} dirty busy saved={false} />
        <SaveBar {...BAR} dirty busy={false} saved={false} error="Failed to save." />
        <SaveBar {...BAR} dirty={false} busy={false} saved />
      </Group>
    </>
  );
}
