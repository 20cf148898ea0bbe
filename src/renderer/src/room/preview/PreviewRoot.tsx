/*
 * Loads the room packs once and shows one of them on a canvas, with controls for the pack and the
 * time of day. The chosen pack and time live in the root, while the last file error belongs to the
 * room on show and is printed next to it.
 */
import { useEffect, useMemo, useState } from 'react';
import type { RoomPresetId } from '#shared/rooms/names';
import { ROOM_TIMES, type RoomTime } from '#shared/rooms/names';
import type { RoomPack } from '#shared/rooms/pack';
import { defaultRoomState } from '#shared/rooms/state';
import { Seg } from '../../components/Seg';
import { Select } from '../../components/Select';
import { kez } from '../../link/kez';
import { RoomCanvas } from '../canvas/RoomCanvas';
import { kezlinkResolver, type RoomFileError } from '../draw/files';
import styles from './PreviewRoot.module.css';

/** A preview of room packs for their artists, in development runs. */
export function Root() {
  const [packs, setPacks] = useState<RoomPack[]>([]);
  const [id, setId] = useState<RoomPresetId>();
  const [time, setTime] = useState<RoomTime>('day');
  useEffect(() => void kez.kezlinkPacks().then(setPacks), []);
  // Until a pack is chosen, or if the chosen one isn't in the list, the first pack is shown.
  // Nothing is drawn while the list is empty.
  const pack = packs.find((it) => it.id === id) ?? packs[0];
  if (!pack) return null;
  return (
    <main className={styles.preview}>
      <PackRoom key={pack.id} pack={pack} time={time} />
      <div className={styles.bar}>
        <Select
          aria-label="Pack"
          value={pack.id}
          options={packs.map(({ id, source }) => ({ value: id, label: `${id} (${source})` }))}
          onChange={setId}
        />
        <Seg
          aria-label="Time of day"
          value={time}
          options={ROOM_TIMES.map((value) => ({ value, label: value }))}
          onChange={setTime}
        />
      </div>
    </main>
  );
}

/**
 * The root keys this component by the pack's id, so switching packs mounts it anew and drops the
 * old error. Changing the time keeps both the component and its error.
 */
function PackRoom({ pack, time }: { pack: RoomPack; time: RoomTime }) {
  const resolveUrl = useMemo(() => kezlinkResolver(pack), [pack]);
  const state = useMemo(() => ({ ...defaultRoomState(pack.id), time }), [pack, time]);
  const [error, setError] = useState<RoomFileError>();
  return (
    <>
      <RoomCanvas
        manifest={pack.manifest}
        state={state}
        resolveUrl={resolveUrl}
        onError={setError}
      />
      {error && (
        <p className={styles.error}>
          {error.file}: {error.message}
        </p>
      )}
    </>
  );
}
