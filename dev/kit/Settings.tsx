import { useState } from 'react';
import { Button } from '../../src/renderer/src/components/Button';
import { Group } from '../../src/renderer/src/components/Group';
import { KeyField } from '../../src/renderer/src/components/KeyField';
import { Row } from '../../src/renderer/src/components/Row';
import { SaveBar } from '../../src/renderer/src/components/SaveBar';
import { Seg } from '../../src/renderer/src/components/Seg';
import { Select } from '../../src/renderer/src/components/Select';
import { Slider } from '../../src/renderer/src/components/Slider';
import { TabPanel, TabStrip, Tabs } from '../../src/renderer/src/components/Tabs';
import { Toggle } from '../../src/renderer/src/components/Toggle';
import { UserFace } from '../../src/renderer/src/components/UserFace';

const PROVIDERS = ['Anthropic', 'OpenAI', 'DeepSeek', 'Qwen (Alibaba)', 'Gemini', 'Ollama (local)'];
const providers = PROVIDERS.map((value) => ({ value, label: value }));
const MODELS = Array.from({ length: 60 }, (_, i) => `model-${i + 1}-with-a-rather-long-name`);
const VISION = ['Off', 'On-demand', 'Continuous'].map((value) => ({ value, label: value }));
const LONG = ['Ausgeschaltet', 'Bei Bedarf', 'Ununterbrochen'].map((value) => ({
  value,
  label: value,
  disabled: value === 'Ununterbrochen',
}));

/** The controls of the settings. */
export function Settings() {
  const [tab, setTab] = useState('keys');
  const [game, setGame] = useState('minecraft');
  const [provider, setProvider] = useState('Anthropic');
  const [vision, setVision] = useState('On-demand');
  const [on, setOn] = useState(true);
  const [pitch, setPitch] = useState(1.08);
  return (
    <>
      <Tabs value={tab} onChange={setTab}>
        <TabStrip
          aria-label="Ways to think"
          tabs={[
            { value: 'kez', label: 'Kez' },
            { value: 'chatgpt', label: 'ChatGPT' },
            { value: 'keys', label: 'My keys', current: true },
          ]}
        />
        <TabPanel value="kez">Another tab.</TabPanel>
        <TabPanel value="chatgpt">A third one.</TabPanel>
        <TabPanel value="keys">
          <Group title="Select">
            <Row label="Brain" value="Ready">
              <Select
                aria-label="Provider"
                value={provider}
                options={providers}
                onChange={setProvider}
              />
              <Button kind="secondary" size="sm">
                Change key
              </Button>
            </Row>
            <Row label="Long and full" hint="Among sixty models, the name gives way.">
              <Select
                aria-label="Model"
                value={MODELS[3] ?? ''}
                options={MODELS.map((value) => ({ value, label: value.repeat(2) }))}
                onChange={() => {}}
              />
            </Row>
            <Row label="Disabled">
              <Select
                disabled
                aria-label="Disabled"
                value={provider}
                options={providers}
                onChange={setProvider}
              />
            </Row>
            <Select
              kind="field"
              aria-label="Provider, as a field"
              value={provider}
              options={providers}
              onChange={setProvider}
            />
          </Group>
        </TabPanel>
      </Tabs>
      <Group
        title="Games & search"
        aside={
          <Tabs value={game} onChange={setGame} vertical>
            <TabStrip
              aria-label="Game"
              tabs={[
                { value: 'minecraft', label: 'Minecraft' },
                { value: 'dst', label: "Don't Starve Together" },
                { value: 'search', label: 'Web search' },
              ]}
            />
          </Tabs>
        }
      >
        <Row label="Visual gameplay" tip="Looks at the game when it helps." tipLabel="About it">
          <Seg aria-label="Vision" value={vision} options={VISION} onChange={setVision} />
        </Row>
        <Row label="Bildgestütztes Spielen">
          <Seg aria-label="Lang" value="Bei Bedarf" options={LONG} onChange={() => {}} />
        </Row>
        <Row label="Disabled">
          <Seg disabled aria-label="Disabled" value="Off" options={VISION} onChange={() => {}} />
        </Row>
      </Group>
      <Group title="Rows">
        <Row
          label="Call captions"
          tip="Shows live captions during voice calls: what the companion said and what Kez heard you say."
        >
          <Toggle aria-label="Call captions" on={on} onChange={setOn} />
        </Row>
        <Row label="Email" value="ann.winter@example.com">
          <Button kind="secondary" size="sm">
            Sign out
          </Button>
        </Row>
        <Row
          label="Chess"
          tip="How Mira plays chess. On Auto, strength and style come from the persona."
          value="Auto"
          lock="Mira was made by another player, so only they can change this."
        />
        <Row
          label="Open on login"
          tip="Starts Kez in the background when you log in."
          tipLabel="About opening Kez at login"
          error="Could not change this setting. Try again."
        >
          <Toggle aria-label="Open on login" on={false} onChange={() => {}} />
        </Row>
        <Row
          label="Experimental updates"
          hint="You'll get new features early, but they can be buggy. Continue?"
        >
          <Button kind="quiet" size="sm">
            Cancel
          </Button>
          <Button kind="secondary" size="sm">
            Continue
          </Button>
        </Row>
        <Row
          label="Die Einstellungen für sämtliche Begleiterinnen und Begleiter"
          value="annegret.winterhalter-schmidt@donaudampfschifffahrt.example.com"
        >
          <Button kind="secondary" size="sm">
            Einrichtung erneut ausführen
          </Button>
        </Row>
        <Row label="Search API key" hint="Without a key, search falls back to the free providers.">
          <KeyField
            label="Search API key"
            placeholder="Paste your key"
            onSave={() => {}}
            onCancel={() => {}}
          />
        </Row>
        <Row label="The user's own face">
          <UserFace picture={null} size={40} />
        </Row>
        <Row label="Reset memory" tip="Wipes chats and memories of you." danger>
          <Button kind="dangerSoft" size="sm">
            Reset memory
          </Button>
        </Row>
      </Group>
      <Group title="Save bar" above>
        {(['dirty', 'busy', 'saved'] as const).map((state) => (
          <SaveBar
            key={state}
            what={state}
            dirty={state !== 'saved'}
            busy={state === 'busy'}
            saved={state === 'saved'}
            hint="Save to apply, or discard."
            saveLabel="Save"
            busyLabel="Saving…"
            onSave={() => {}}
            onDiscard={() => {}}
          />
        ))}
      </Group>
      <Group title="Slider">
        <Row label="Pitch" hint="Higher or lower voice. Speaking pace stays the same.">
          <Button kind="quiet" size="sm">
            Reset
          </Button>
          <Slider
            label="Pitch"
            value={pitch}
            min={0.85}
            max={1.4}
            step={0.01}
            show={pitch.toFixed(2)}
            onChange={setPitch}
          />
        </Row>
        <Row label="Disabled">
          <Slider
            disabled
            label="Disabled"
            value={0}
            min={0}
            max={1}
            show="0"
            onChange={() => {}}
          />
        </Row>
        <div style={{ width: 272 }}>
          <Slider
            labelled
            label="Opacity"
            value={pitch}
            min={0.85}
            max={1.4}
            step={0.01}
            show="92%"
            onChange={setPitch}
          />
        </div>
        <Slider
          vertical
          label="Volume"
          value={pitch}
          min={0.85}
          max={1.4}
          step={0.01}
          onChange={setPitch}
        />
      </Group>
    </>
  );
}
