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
  /** Null while it is closed. */
  step: WizardStep | null;
  /** It was opened from the settings, or from what belongs there. */
  isReentry: boolean;
  installs: readonly McInstall[];
  picked: ReadonlySet<string>;
  /** The versions to set up, by install; the recommended one where there is none. */
  versions: Readonly<Record<string, string>>;
  /** The latest of each install. */
  progress: Readonly<Record<string, WizardProgressEvent>>;
  results: readonly WizardInstallResult[];
  /** Why the last run couldn't even begin. */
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

/** Prepares Minecraft for companions, step by step. */
export const useWizard = create<Wizard>()(() => CLOSED);
const { getState: get, setState: set } = useWizard;

/** From its opening to its end; no answer outlasts it. */
let visit = new Lifetime();

export function openWizard({ isReentry = false } = {}): void {
  visit.end();
  visit = new Lifetime();
  set({ ...CLOSED, step: 'welcome', isReentry });
}

/** Closes it, and cancels what it does. */
export function closeWizard(): void {
  if (get().step === null) return;
  visit.end();
  set(CLOSED);
  // What it has made counts at once.
  void lookForInstalls();
}

export const turnTo = (step: WizardStep) => set({ step });

export const canSetUp = ({ compatibility }: McInstall) => compatibility === 'full';

export async function detect(): Promise<void> {
  set({ step: 'detecting' });
  const found = await visit.during(kez.detectMcInstalls().catch(() => null));
  const installs = found?.installs ?? [];
  if (installs.length === 0) return set({ step: 'none-found' });
  const able = installs.filter(canSetUp);
  const enabled = able.filter(({ kez_enabled }) => kez_enabled);
  const picked = new Set((enabled.length > 0 ? enabled : able).map(({ id }) => id));
  // The player's worlds are in the version that they have, so it is set up again unless they pick another.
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

/** What is to be set up, in the order in which it was found. */
export const pickedInstalls = ({ installs, picked }: Wizard): McInstall[] =>
  installs.filter(({ id }) => picked.has(id));

let sessionId = '';
let isCancelled = false;

/** Sets up what was picked. */
export async function install(): Promise<void> {
  sessionId = crypto.randomUUID();
  isCancelled = false;
  const installIds = pickedInstalls(get()).map(({ id }) => id);
  const versions = Object.entries(get().versions).filter(([id]) => installIds.includes(id));
  set({ step: 'installing', progress: {}, results: [], failure: null });

  const unsubscribe = kez.onWizardProgress((event) =>
    set(({ progress }) => ({ progress: { ...progress, [event.installId]: event } })),
  );
  const leave = visit.atEnd(() => {
    unsubscribe();
    cancelInstall();
  });
  try {
    const { baseUrl } = await visit.during(kez.getSkinServerUrl());
    const run = { sessionId, installIds, skinServerBaseUrl: baseUrl };
    const chosen = versions.length > 0 && { mcVersions: Object.fromEntries(versions) };
    const { results } = await visit.during(kez.runWizardInstall({ ...run, ...chosen }));
    // A run that failed or was cancelled may have set up some of them.
    const { installs } = await visit.during(kez.detectMcInstalls().catch(get));
    const isWhole = results.length === installIds.length && results.every(({ ok }) => ok);
    if (isWhole) set({ installs, results, step: 'done' });
    else set({ installs, results, step: isCancelled ? 'pick' : 'one-failed' });
  } catch (error) {
    set({ failure: userFacingError(error), step: 'one-failed' });
  }
  leave();
  unsubscribe();
}

/** Cancels the run. Its page stays until the run has ended, and then leads back to the choice. */
export function cancelInstall(): void {
  isCancelled = true;
  kez.wizardCancel(sessionId).catch(() => {});
}
