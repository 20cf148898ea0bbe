import { useEffect, useRef, useState } from 'react';
import type { StartMinecraftResult } from '#shared/minecraft/installs';
import { type Translate, useT } from '../../i18n/lang';
import { kez } from '../../link/kez';
import { Lifetime } from '../../link/lifetime';
import { lookForInstalls, useInstalls, useStartableVersion } from './installs';
import { openWizard } from './wizard/wizardStore';

interface Note {
  state: 'good' | 'failed';
  text: string;
}

/** How long after each look at the launcher the next one comes. */
const LOOKS_MS = [20_000, 20_000, 20_000, 30_000, 30_000];

/** Opens Minecraft's launcher, and says what is left to do there until the game should run. */
export function useStartMinecraft() {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [note, setNote] = useState<Note | null>(null);
  const life = useRef<Lifetime>(undefined);
  useEffect(() => () => life.current?.end(), []);

  async function start(mcVersion?: string | null) {
    life.current?.end();
    const now = new Lifetime();
    life.current = now;
    setBusy(true);
    setNote(null);
    const result = await now.during(
      kez
        .startMinecraft(mcVersion ? { mcVersion } : undefined)
        .catch(() => ({ ok: false, reason: 'launch_failed', detail: '' }) as const),
    );
    setBusy(false);
    setNote(noteOn(t, result));
    if (result.ok) {
      const isGone = await goes(now);
      setNote(isGone ? { state: 'failed', text: goneText(t, result.profileName) } : null);
    } else if (result.reason === 'no_profile') void lookForInstalls();
  }
  return { busy, note, start };
}

/** Whether the launcher goes again within two minutes. */
async function goes(life: Lifetime): Promise<boolean> {
  for (const ms of LOOKS_MS) {
    await life.sleep(ms);
    const isRunning = await life.during(kez.minecraftRunning().catch(() => null));
    if (isRunning === false) return true;
  }
  return false;
}

function noteOn(t: Translate, result: StartMinecraftResult): Note {
  if (result.ok) {
    const profile = result.profileName;
    const text = result.alreadyOpen
      ? t(
          'The Minecraft Launcher is already open. Pick "{profile}" next to Play, then press Play.',
          { profile },
        )
      : t('The Minecraft Launcher is opening with "{profile}" selected. Press Play.', { profile });
    return { state: 'good', text };
  }
  if (result.reason === 'no_profile') {
    return { state: 'failed', text: t('No Kez profile found. Use Set up Kez profile first.') };
  }
  const { profileName: profile } = result;
  const text = profile
    ? t(
        'Could not open the Minecraft Launcher. Open it yourself, pick "{profile}" next to Play, and press Play.',
        { profile },
      )
    : t(
        'Could not open the Minecraft Launcher. Open it yourself and pick the Kez profile next to Play.',
      );
  return { state: 'failed', text };
}

const goneText = (t: Translate, profile: string) =>
  t(
    'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.',
    { profile },
  );

/**
 * The one button towards a world that lets companions in: it starts Minecraft or, without a profile
 * for that, sets one up. `leave` closes the dialog that the setup would lie over.
 */
export function useKezProfile(leave: () => void) {
  const t = useT();
  const isKnown = useInstalls(({ installs }) => installs !== null);
  const version = useStartableVersion();
  const { busy, note, start } = useStartMinecraft();
  useEffect(() => {
    if (!useInstalls.getState().installs) void lookForInstalls();
  }, []);
  return {
    isKnown,
    isReady: version !== null,
    label: version ? t('Start Minecraft') : t('Set up Kez profile'),
    busy,
    note,
    go() {
      if (version) return void start(version);
      leave();
      openWizard();
    },
  };
}
