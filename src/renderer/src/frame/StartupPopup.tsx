import { lazy, Suspense, useEffect, useState } from 'react';
import type { StartupPopup as Popup } from '#shared/ipc/program';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { useCalm, useCalmMoment } from '../tour/calm';

// Loaded separately, because popups are rare.
const PopupCard = lazy(() => import('./PopupCard'));

const FIRST_LOOK_MS = 1500;
/** Screens on which a popup doesn't interrupt the user. */
const CALM_VIEWS: View['kind'][] = ['awaken', 'character', 'credits', 'home', 'settings'];

/**
 * Shows an announcement from the program's web site once. Waits for a calm moment, and never shows
 * it in a first run.
 */
export function StartupPopup() {
  const [pending, setPending] = useState<Popup | null>(null);
  const [active, setActive] = useState<Popup | null>(null);
  const [tried] = useState(() => new Set<string>());
  const isFirstRun = useFirstRun(pending !== null);
  const isCalm = useCalm(CALM_VIEWS);

  useEffect(() => follow(kez.onStartupPopup, kez.getStartupPopup, setPending), []);

  const isDue = pending !== null && !active && isFirstRun === false && !tried.has(pending.id);
  useCalmMoment(isDue, isCalm, FIRST_LOOK_MS, () => {
    if (!pending) return;
    tried.add(pending.id);
    setActive(pending);
  });

  if (!active) return null;
  return (
    <Suspense>
      <PopupCard
        key={active.id}
        popup={active}
        isWelcome={isCalm && active.id === pending?.id}
        onClose={() => setActive(null)}
      />
    </Suspense>
  );
}

/** Tells whether this is the user's first run; `undefined` until asked and known. */
function useFirstRun(asked: boolean): boolean | undefined {
  const [isFirstRun, setFirstRun] = useState<boolean>();
  const isOnboarding = useUiStore(({ view }) => view.kind === 'onboard' && !view.signin);
  useEffect(() => {
    if (isOnboarding) setFirstRun(true);
  }, [isOnboarding]);
  useEffect(() => {
    if (!asked) return;
    kez.getConfig().then(
      (config) => setFirstRun((known) => known || Boolean(config.tutorial_state)),
      () => setFirstRun((known) => known ?? false),
    );
  }, [asked]);
  return isFirstRun;
}
