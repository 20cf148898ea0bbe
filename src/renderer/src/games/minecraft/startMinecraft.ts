/*
 * Asks Kez to start Minecraft and turns the outcome into a note for the user. After a successful
 * launch it checks for up to two minutes whether the launcher still runs, then replaces the note
 * with advice or removes it. Each wait goes through the attempt's `Lifetime`, which a new start or
 * an unmount ends. `useKezProfile` builds on this to offer either the launch or the setup wizard.
 */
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

/** The pauses between checks whether the launcher is still open. */
const CHECK_DELAYS_MS = [20_000, 20_000, 20_000, 30_000, 30_000];

/** Opens the Minecraft launcher, and tells the user what to do there. */
export function useStartMinecraft() {
  const t = useT();
  const [busy, setBusy] = useState(false);
  const [note, setNote] = useState<Note | null>(null);
  const lifetime = useRef<Lifetime>(undefined);
  // Reads the ref at unmount, not at mount, so it ends the latest attempt.
  useEffect(() => () => lifetime.current?.end(), []);

  async function start(mcVersion?: string | null) {
    // Ends the previous attempt first, because both would write to the same `busy` and `note`.
    lifetime.current?.end();
    const attempt = new Lifetime();
    lifetime.current = attempt;
    setBusy(true);
    setNote(null);
    // A rejected call becomes an ordinary failure, so the lines below still run and clear `busy`.
    const result = await attempt.during(
      kez
        .startMinecraft(mcVersion ? { mcVersion } : undefined)
        .catch(() => ({ ok: false, reason: 'launch_failed', detail: '' }) as const),
    );
    // Cleared before the launcher checks, so the button doesn't stay busy for two minutes.
    setBusy(false);
    setNote(noteOn(t, result));
    if (result.ok) {
      const isClosed = await hasClosed(attempt);
      setNote(isClosed ? { state: 'failed', text: closedText(t, result.profileName) } : null);
    } else if (result.reason === 'no_profile') void lookForInstalls();
  }
  return { busy, note, start };
}

/** Tells whether the launcher closes within two minutes. */
async function hasClosed(lifetime: Lifetime): Promise<boolean> {
  // The pauses add up, so the checks come 20, 40, 60, 90 and 120 seconds after the launch, plus
  // the time the calls take.
  for (const ms of CHECK_DELAYS_MS) {
    await lifetime.sleep(ms);
    // `null` means that the check failed and nothing is known. Only a definite `false` counts as
    // closed, so an unknown state ends in `false` below and the note just disappears.
    const isRunning = await lifetime.during(kez.minecraftRunning().catch(() => null));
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
  // The name can be absent, as in the failure that `start` makes from a rejected call. The text
  // then speaks of "the Kez profile".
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

const closedText = (t: Translate, profile: string) =>
  t(
    'Didn\'t see the launcher? Open the Minecraft Launcher, pick "{profile}" next to Play, and press Play.',
    { profile },
  );

/**
 * A button that starts Minecraft with the Kez profile, or opens the setup if there is none.
 * `closeDialog` closes the dialog that would cover the setup.
 */
export function useKezProfile(closeDialog: () => void) {
  const t = useT();
  const isKnown = useInstalls(({ installs }) => installs !== null);
  const version = useStartableVersion();
  const { busy, note, start } = useStartMinecraft();
  useEffect(() => {
    // Looks only if there is no list yet. An empty list is truthy, so finding no installs doesn't
    // start another search here.
    if (!useInstalls.getState().installs) void lookForInstalls();
  }, []);
  return {
    isKnown,
    isReady: version !== null,
    label: version ? t('Start Minecraft') : t('Set up Kez profile'),
    busy,
    note,
    startOrSetUp() {
      // With no version to start, the dialog closes before the wizard opens, as it would cover it.
      if (version) return void start(version);
      closeDialog();
      openWizard();
    },
  };
}
