import { useState } from 'react';
import { Button } from '../../src/renderer/src/components/Button';
import { Checkbox } from '../../src/renderer/src/components/Checkbox';
import { Group } from '../../src/renderer/src/components/Group';
import { DotsIcon, PlayIcon, TrashIcon } from '../../src/renderer/src/components/icons';
import { Menu, MenuChoice, MenuItem } from '../../src/renderer/src/components/Menu';
import { PickTiles } from '../../src/renderer/src/components/PickTiles';
import { PixelPortrait } from '../../src/renderer/src/components/PixelPortrait';
import { Popover } from '../../src/renderer/src/components/Popover';
import { Swatches } from '../../src/renderer/src/components/Swatches';
import styles from './KitPage.module.css';

const VOICES = {
  Wren: 'young, warm and quick',
  Saffi: 'young, soft-spoken',
  Odile: 'adult, low and unhurried',
  Ines: 'adult, clear, amused',
  Bartholomäus: 'erwachsen, tief, gemächlich und ausgesprochen nachdenklich',
};
const ROOM = ['#ead5a4', '#c87e62', '#d99aa2', '#6f90ab', '#5d857d', '#b9a6c8', '#f3ece1'];
const THEMES = { Midnight: '#04070f, #7fb0ff', Ice: '#f3f8ff, #7fb0ff', Acorn: '#f8f3ea, #ad8a63' };
const PICTURES = ['Round chibi', 'Anime', 'Cartoon'];

const picture = (seed: string) => (
  <PixelPortrait
    seed={seed}
    style={{ width: '100%', height: 'auto', aspectRatio: 1 }}
    aria-hidden
  />
);

/** Controls to choose something by its picture or sound. */
export function Choices() {
  const [voice, setVoice] = useState<string | null>('Odile');
  const [style, setStyle] = useState('Anime');
  const [answer, setAnswer] = useState('yes');
  const [colour, setColour] = useState(ROOM[2] ?? '');
  const [theme, setTheme] = useState('Acorn');
  const [ticked, setTicked] = useState(true);
  return (
    <>
      <Group title="Tiles" above>
        <PickTiles
          aria-label="Voice"
          value={voice}
          onPick={(next) => setVoice(next === voice ? null : next)}
          tiles={Object.entries(VOICES).map(([name, detail]) => ({
            value: name,
            name,
            detail,
            disabled: name === 'Ines',
            lead: (
              <Button
                kind="secondary"
                icon={<PlayIcon />}
                disabled={name === 'Ines'}
                aria-label={`Play ${name} sample`}
              />
            ),
          }))}
        />
        <div className={styles.line} />
        <PickTiles
          aria-label="Style"
          value={style}
          onPick={setStyle}
          tiles={PICTURES.map((name) => ({ value: name, name, picture: picture(name) }))}
        />
        <div className={styles.line} />
        <PickTiles
          ring="words"
          from={84}
          aria-label="Window"
          value={style}
          onPick={setStyle}
          tiles={PICTURES.map((name) => ({ value: name, name, picture: picture(name) }))}
        />
        <div className={styles.line} />
        <PickTiles
          from={240}
          aria-label="Share"
          value={answer}
          onPick={setAnswer}
          tiles={[
            { value: 'yes', name: 'Yes, share with other players' },
            { value: 'no', name: 'No, keep private' },
          ]}
        />
      </Group>
      <Group title="Colours, boxes, menus" above>
        <div className={styles.line}>
          <Swatches
            aria-label="Colour"
            value={colour}
            onPick={setColour}
            swatches={ROOM.map((value) => ({ value, name: value, look: value }))}
          />
          <Swatches
            size="lg"
            aria-label="Theme"
            value={theme}
            onPick={setTheme}
            swatches={Object.entries(THEMES).map(([name, colours]) => {
              const [one, two] = colours.split(', ');
              return {
                value: name,
                name,
                look: `linear-gradient(135deg, ${one} 50%, ${two} 50%)`,
              };
            })}
          />
        </div>
        <Checkbox checked={ticked} onChange={setTicked}>
          Sexual or explicit content
        </Checkbox>
        <Checkbox checked={!ticked} onChange={() => setTicked(!ticked)}>
          Spam or misleading
        </Checkbox>
        <Checkbox disabled checked onChange={() => {}}>
          Disabled
        </Checkbox>
        <div className={styles.line}>
          <Menu trigger={<Button kind="quiet" icon={<DotsIcon />} aria-label="Voice options" />}>
            <MenuChoice
              value="auto"
              onChange={() => {}}
              options={[
                { value: 'auto', label: 'Auto: let Kez pick' },
                { value: 'none', label: 'No voice' },
              ]}
            />
            <MenuItem icon={<TrashIcon size={16} />} danger onClick={() => {}}>
              Delete
            </MenuItem>
          </Menu>
          <Popover aria-label="Colour" trigger={<Button kind="secondary">Popover</Button>}>
            <Swatches
              aria-label="Recent"
              value={colour}
              onPick={setColour}
              swatches={ROOM.map((value) => ({ value, name: value, look: value }))}
            />
          </Popover>
        </div>
      </Group>
    </>
  );
}
