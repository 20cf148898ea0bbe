import { useState } from 'react';
import {
  setItemAccent,
  setItemPattern,
  setItemTint,
  setSlotAccent,
  setSlotCycle,
  setSlotPattern,
  setSlotTint,
  slotComponent,
} from '#shared/rooms/edits';
import type { Component } from '#shared/rooms/manifest';
import type { SlotId } from '#shared/rooms/names';
import { accentSwatchesFor, swatchesFor } from '#shared/rooms/palette';
import { PLAIN_PATTERN, toneOnTone } from '#shared/rooms/patterns/definitions';
import { currentTint, findItem, patternsFor, resolvePattern } from '#shared/rooms/resolve';
import type { RoomState, SlotChoice } from '#shared/rooms/state';
import { PickTiles } from '../../components/PickTiles';
import { Seg } from '../../components/Seg';
import { useT } from '../../i18n/lang';
import { edit, notePattern, useRoom } from '../editorStore';
import { packWords } from '../packWords';
import styles from './PartLook.module.css';
import { PartSwatches } from './PartSwatches';
import { PatternPicture } from './pictures';

interface PartLookProps {
  component: Component;
  look?: Omit<SlotChoice, 'id'>;
  gesture: string;
  /** Return the room with the new choice. */
  setTint: (room: RoomState, colour: string) => RoomState;
  setAccent: (room: RoomState, colour: string | null) => RoomState;
  setPattern: (room: RoomState, id: string) => RoomState;
  setCycle?: (room: RoomState, on: boolean) => RoomState;
}

/** The colours and the pattern of one piece. */
function PartLook({ component, look = {}, gesture, ...set }: PartLookProps) {
  const t = useT();
  const { manifest } = useRoom();
  const [target, setTarget] = useState<'base' | 'accent'>('base');
  const tint = currentTint(component, look.tint);
  const base = tint ?? '#ffffff';
  const pattern = resolvePattern(manifest, component, base, look.pattern, look.accent);
  const patterns = patternsFor(manifest, component);
  const accent = pattern?.accent ?? look.accent ?? toneOnTone(base);
  const { setCycle } = set;
  const tab = (colour: string, name: string) => (
    <>
      <span className={styles.dot} style={{ background: colour }} />
      {name}
    </>
  );
  return (
    <div className={styles.look}>
      {pattern && (
        <Seg
          fullWidth
          aria-label={t('Colors')}
          value={target}
          onChange={setTarget}
          options={[
            { value: 'base', label: tab(base, t('Main color')) },
            { value: 'accent', label: tab(accent, t('Second color')) },
          ]}
        />
      )}
      {pattern && target === 'accent' ? (
        <PartSwatches
          key="accent"
          aria-label={t('Second color')}
          colours={accentSwatchesFor(component)}
          value={accent}
          gesture={`${gesture}:accent`}
          onColour={(colour, colourGesture) =>
            edit((room) => set.setAccent(room, colour), colourGesture)
          }
          automatic={{
            colour: toneOnTone(base),
            isOn: !look.accent,
            onPick: () => edit((room) => set.setAccent(room, null)),
          }}
        />
      ) : (
        <PartSwatches
          key="base"
          aria-label={t('Color')}
          colours={swatchesFor(component)}
          value={tint}
          gesture={gesture}
          onColour={(colour, colourGesture) =>
            edit((room) => set.setTint(room, colour), colourGesture)
          }
          cycle={
            component.cycle && setCycle
              ? { isOn: look.cycle === true, onToggle: (on) => edit((room) => setCycle(room, on)) }
              : undefined
          }
        />
      )}
      {patterns.length > 0 && (
        <PickTiles
          ring="words"
          from={80}
          aria-label={t('Pattern')}
          value={pattern?.def.id ?? PLAIN_PATTERN}
          tiles={[
            {
              value: PLAIN_PATTERN,
              name: t('Plain'),
              picture: <div className={styles.plain} style={{ background: base }} />,
            },
            ...patterns.map((def) => ({
              value: def.id,
              name: t(packWords(def.name)),
              picture: <PatternPicture pattern={def} base={base} accent={accent} />,
            })),
          ]}
          onPick={(id) => {
            if (id === PLAIN_PATTERN) setTarget('base');
            notePattern(id);
            edit((room) => set.setPattern(room, id));
          }}
        />
      )}
    </div>
  );
}

/** The colours and pattern of the piece in a slot; nothing if it can't be coloured. */
export function SlotLook({ slot }: { slot: SlotId }) {
  const { manifest, state } = useRoom();
  const component = slotComponent(manifest, state, slot);
  if (!component?.tintable) return null;
  return (
    <PartLook
      key={component.id}
      component={component}
      look={state.slots[slot]}
      gesture={`tint:${slot}`}
      setTint={(room, colour) => setSlotTint(manifest, room, slot, colour)}
      setAccent={(room, colour) => setSlotAccent(manifest, room, slot, colour)}
      setPattern={(room, id) => setSlotPattern(manifest, room, slot, id)}
      setCycle={(room, on) => setSlotCycle(manifest, room, slot, on)}
    />
  );
}

/** The colours and pattern of an item, by its index in the room's list. */
export function ItemLook({ index }: { index: number }) {
  const { manifest, state } = useRoom();
  const item = state.items[index];
  const component = findItem(manifest, item?.id);
  if (!component?.tintable) return null;
  return (
    <PartLook
      key={`${index}:${component.id}`}
      component={component}
      look={item}
      gesture={`tint:item:${index}`}
      setTint={(room, colour) => setItemTint(manifest, room, index, colour)}
      setAccent={(room, colour) => setItemAccent(manifest, room, index, colour)}
      setPattern={(room, id) => setItemPattern(manifest, room, index, id)}
    />
  );
}
