import { create } from 'zustand';
import type { McInstall } from '#shared/minecraft/installs';
import { installableMcVersions } from '#shared/minecraft/versions';
import type { WizardInstallResult, WizardProgressEvent } from '#shared/minecraft/wizard';
import { userFacingError } from '../../../errors/userFacingError';
import { kez } from '../../../link/kez';
import { Lifetime } from '../../../link/lifetime';
import { lookForInstalls } from '../installs';

export type WizardStep =
  'welcome' | 'detecting' | 'none-found' | 'pick' | 'installing' | 'one-failed' | 'done';

interface Wizard {
  /** `null` while the wizard is closed. */
  step: WizardStep | null;
  /** Opened from the settings or a skin editor, to which it returns. */
  isReentry: boolean;
  installs: readonly McInstall[];
  picked: ReadonlySet<string>;
  /** The versions chosen by the user, by install. The others get the recommended one. */
  versions: Readonly<Record<string, string>>;
  /** The latest progress of each install. */
  progress: Readonly<Record<string, WizardProgressEvent>>;
  results: readonly WizardInstallResult[];
  /** Why the last run couldn't start. */
  failure: string | null;
}

const CLOSED: Wizard = {
  step: null,
  isReentry: false,
  installs: [],
  picked: new Set(),
  versions: {},
  progress: {},
  results: [],
  failure: null,
};

/** The wizard that prepares Minecraft for companions. */
export const useWizard = create<Wizard>()(() => CLOSED);
const { getState: get, setState: set } = useWizard;

/** Lasts while the wizard is open. Later answers are dropped. */
let lifetime = new Lifetime();

export function openWizard({ isReentry = false } = {}): void {
  lifetime.end();
  lifetime = new Lifetime();
  set({ ...CLOSED, step: 'welcome', isReentry });
}

/** Closes the wizard, and cancels a running setup. */
export function closeWizard(): void {
  if (get().step === null) return;
  lifetime.end();
  set(CLOSED);
  // Find the new installs right away.
  void lookForInstalls();
}

export const showStep = (step: WizardStep) => set({ step });

export const canSetUp = ({ compatibility }: McInstall) => compatibility === 'full';

export async function detect(): Promise<void> {
  set({ step: 'detecting' });
  const detected = await lifetime.during(kez.detectMcInstalls().catch(() => null));
  const installs = detected?.installs ?? [];
  if (installs.length === 0) return set({ step: 'none-found' });
  const supported = installs.filter(canSetUp);
  const enabled = supported.filter(({ kez_enabled }) => kez_enabled);
  const picked = new Set((enabled.length > 0 ? enabled : supported).map(({ id }) => id));
  // Keep the version that the user's worlds were made in, unless another one is chosen.
  const versions = Object.fromEntries(
    installs.flatMap(({ id, kez_versions = [] }) => {
      const version = kez_versions.find((each) => installableMcVersions.includes(each));
      return version ? [[id, version]] : [];
    }),
  );
  set({ installs, picked, versions, step: 'pick' });
}

export const pick = (id: string, isPicked: boolean) =>
  set(({ picked }) => {
    const next = new Set(picked);
    if (isPicked) next.add(id);
    else next.delete(id);
    return { picked: next };
  });

export const chooseVersion = (id: string, version: string) =>
  set(({ versions }) => ({ versions: { ...versions, [id]: version } }));

/** Returns the selected installs, in the order in which they were found. */
export const pickedInstalls = ({ installs, picked }: Wizard): McInstall[] =>
  installs.filter(({ id }) => picked.has(id));

let sessionId = '';
let isCancelled = false;

/** Sets up the selected installs. */
export async function install(): Promise<void> {
  sessionId = crypto.randomUUID();
  isCancelled = false;
  const installIds = pickedInstalls(get()).map(({ id }) => id);
  const versions = Object.entries(get().versions).filter(([id]) => installIds.includes(id));
  set({ step: 'installing', progress: {}, results: [], failure: null });

  const unsubscribe = kez.onWizardProgress((event) =>
    set(({ progress }) => ({ progress: { ...progress, [event.installId]: event } })),
  );
  const removeEndHandler = lifetime.atEnd(() => {
    unsubscribe();
    cancelInstall();
  });
  try {
    const { baseUrl } = await lifetime.during(kez.getSkinServerUrl());
    const run = { sessionId, installIds, skinServerBaseUrl: baseUrl };
    const chosen = versions.length > 0 && { mcVersions: Object.fromEntries(versions) };
    const { results } = await lifetime.during(kez.runWizardInstall({ ...run, ...chosen }));
    // A run that failed or was cancelled may have set up some of them.
    const { installs } = await lifetime.during(kez.detectMcInstalls().catch(get));
    const isComplete = results.length === installIds.length && results.every(({ ok }) => ok);
    if (isComplete) set({ installs, results, step: 'done' });
    else set({ installs, results, step: isCancelled ? 'pick' : 'one-failed' });
  } catch (error) {
    set({ failure: userFacingError(error), step: 'one-failed' });
  }
  removeEndHandler();
  unsubscribe();
}

/** Cancels the run. Its page stays until the run has ended, and then returns to the selection. */
export function cancelInstall(): void {
  isCancelled = true;
  kez.wizardCancel(sessionId).catch(() => {});
}
