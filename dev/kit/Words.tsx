import { useState } from 'react';
import { Button } from '../../src/renderer/src/components/Button';
import { Chip } from '../../src/renderer/src/components/Chip';
import { CodeInput } from '../../src/renderer/src/components/CodeInput';
import { ConfirmDialog } from '../../src/renderer/src/components/ConfirmDialog';
import { Empty } from '../../src/renderer/src/components/Empty';
import { FileDrop } from '../../src/renderer/src/components/FileDrop';
import { FloatBar } from '../../src/renderer/src/components/FloatBar';
import { Group } from '../../src/renderer/src/components/Group';
import {
  HeadphonesIcon,
  MicOffIcon,
  MountainIcon,
  PhoneOffIcon,
} from '../../src/renderer/src/components/icons';
import { PercentBar } from '../../src/renderer/src/components/PercentBar';
import { PixelPortrait } from '../../src/renderer/src/components/PixelPortrait';
import { SearchField } from '../../src/renderer/src/components/SearchField';
import { Select } from '../../src/renderer/src/components/Select';
import { Skeleton } from '../../src/renderer/src/components/Skeleton';
import { StatusLine } from '../../src/renderer/src/components/StatusLine';
import { StepDots } from '../../src/renderer/src/components/StepDots';
import { TextButton } from '../../src/renderer/src/components/TextButton';
import { TextField } from '../../src/renderer/src/components/TextField';
import { Toast } from '../../src/renderer/src/components/Toast';
import { SetupWindow } from '../../src/renderer/src/games/SetupWindow';
import styles from './KitPage.module.css';

const KINDS = [
  'primary',
  'secondary',
  'soft',
  'ghost',
  'quiet',
  'danger',
  'dangerSoft',
  'ink',
] as const;

const SETUP = [
  { id: 'game', title: 'The game', done: true, body: 'It is installed.' },
  {
    id: 'mod',
    title: 'A helper for the game',
    done: false,
    body: (
      <>
        <p>It lets companions into your world. Your own files stay as they are.</p>
        <Button>Set up</Button>
      </>
    ),
  },
  {
    id: 'world',
    title: 'An open world',
    done: false,
    body: <StatusLine state="working">Waiting for your world...</StatusLine>,
  },
];

/** Buttons, fields and status messages. */
export function Words() {
  const [text, setText] = useState('');
  const [code, setCode] = useState('407');
  const [step, setStep] = useState(2);
  const [asking, setAsking] = useState(false);
  const [toastShown, setToastShown] = useState(false);
  return (
    <>
      <Group title="Buttons" above>
        {(['lg', 'md', 'sm'] as const).map((size) => (
          <div key={size} className={styles.line}>
            {KINDS.map((kind) => (
              <Button key={kind} kind={kind} size={size}>
                {kind}
              </Button>
            ))}
          </div>
        ))}
        <div className={styles.line}>
          {KINDS.map((kind) => (
            <Button key={kind} kind={kind} disabled>
              {kind}
            </Button>
          ))}
        </div>
        <div className={styles.line}>
          {KINDS.map((kind) => (
            <Button key={kind} kind={kind} busy>
              {kind}
            </Button>
          ))}
        </div>
      </Group>
      <Group title="Fields" above>
        <div className={styles.line}>
          <SearchField placeholder="Search companions…" value={text} onChange={setText} />
          <TextField
            aria-label="Name"
            value={text}
            onChange={setText}
            placeholder="Your name"
            className={styles.field}
          />
          <TextField
            aria-label="Wrong"
            aria-invalid
            value="Wrong"
            onChange={() => {}}
            className={styles.field}
          />
          <TextField
            aria-label="Disabled"
            disabled
            value="Disabled"
            onChange={() => {}}
            className={styles.field}
          />
        </div>
        <div className={styles.line}>
          <CodeInput aria-label="Code" value={code} onChange={setCode} />
          <CodeInput invalid aria-label="Wrong code" value="" onChange={() => {}} />
          <CodeInput disabled aria-label="Code under way" value="407123" onChange={() => {}} />
        </div>
        <p>
          I agree to the <TextButton>Terms of Service</TextButton>.{' '}
          <TextButton disabled>Disabled</TextButton>
        </p>
        <FileDrop aria-label="Upload knowledge files" accept=".md,.txt" multiple onFiles={() => {}}>
          {(over) => (over ? 'Drop to upload' : '.md, .txt, .text, .docx (max 512 KB each)')}
        </FileDrop>
      </Group>
      <Group title="How it stands" above>
        <div className={styles.line}>
          <Chip>Default</Chip>
        </div>
        <StatusLine state="working">Waiting for your world…</StatusLine>
        <StatusLine state="waiting">The call starts on its own once access is on.</StatusLine>
        <StatusLine state="good">Your world is open to LAN.</StatusLine>
        <StatusLine state="warning">Limited</StatusLine>
        <StatusLine state="stopped">Stopped</StatusLine>
        <StatusLine state="off">Vanilla launcher</StatusLine>
        <StatusLine state="failed">
          Couldn't make Tamsin's Minecraft skin. They will use a simple one for now.
        </StatusLine>
        <div className={styles.line}>
          <PercentBar value={62} />
          <PercentBar value={62} size="md" />
          <PercentBar value={null} size="md" />
          <Skeleton width={120} />
          <Skeleton width={64} height={28} />
          <StepDots count={7} current={step} />
          <Button kind="quiet" size="sm" onClick={() => setStep((step + 1) % 7)}>
            Next
          </Button>
        </div>
        <div className={styles.line}>
          <Empty>No public companions yet. Be the first to share one.</Empty>
          <Empty failed action={<Button kind="secondary">Back to home</Button>}>
            Couldn't load this companion. You may be offline, or the companion may have been
            deleted.
          </Empty>
        </div>
      </Group>
      <Group title="What floats" above>
        <div className={styles.line}>
          <Bar size="lg" />
          <Bar size="md" />
          <Bar size="sm" />
        </div>
        <div className={styles.room} data-tone="room">
          <Bar size="lg" />
          <Select
            aria-label="Room"
            value="Cozy"
            options={['Cozy', 'Gamer', 'Forest'].map((value) => ({ value, label: value }))}
            onChange={() => {}}
          />
          <Button>Save</Button>
          <Button kind="secondary">Undo</Button>
        </div>
        <div className={styles.line}>
          <Button kind="secondary" onClick={() => setAsking(true)}>
            Dialog
          </Button>
          <Button kind="secondary" onClick={() => setToastShown(true)}>
            Toast
          </Button>
        </div>
      </Group>
      <Group title="What a game needs" above>
        <div className={`${styles.room} ${styles.pane}`} data-tone="room">
          <SetupWindow aria-label="Setup steps" mode="setup" steps={SETUP} onClose={() => {}} />
        </div>
      </Group>
      {toastShown && (
        <Toast title="Updated to Kez 0.2.0" onClose={() => setToastShown(false)}>
          The chess board has a table now, and a place for your mug.
        </Toast>
      )}
      {asking && (
        <ConfirmDialog
          danger
          title="Unbind Mira?"
          confirm="Unbind Mira"
          face={
            <PixelPortrait seed="Mira" size={56} looksDown aria-hidden className={styles.face} />
          }
          onConfirm={() => setAsking(false)}
          onCancel={() => setAsking(false)}
        >
          This permanently removes their persona, description, and saved memory. You can't undo
          this.
          <Select
            aria-label="In a dialog"
            value="Cozy"
            options={['Cozy', 'Gamer', 'Forest'].map((value) => ({ value, label: value }))}
            onChange={() => {}}
          />
        </ConfirmDialog>
      )}
    </>
  );
}

const Bar = ({ size }: { size: 'lg' | 'md' | 'sm' }) => {
  const icon = { lg: 20, md: 17, sm: 14 }[size];
  return (
    <FloatBar size={size} aria-label="Call">
      <Button kind="ink" icon={<MicOffIcon size={icon} />} aria-label="Unmute" />
      <Button kind="quiet" icon={<HeadphonesIcon size={icon} />} aria-label="Deafen" />
      <Button kind="quiet" aria-pressed icon={<MountainIcon size={icon} />} aria-label="Scene" />
      <hr />
      <Button kind="dangerSoft" icon={<PhoneOffIcon size={icon} />} aria-label="Leave" />
    </FloatBar>
  );
};
