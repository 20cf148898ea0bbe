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
  const isFirstRun = useFirstRun();
  const isCalm = useCalm(CALM_VIEWS);

  useEffect(() => follow(kez.onStartupPopup, kez.getStartupPopup, setPending), []);

  const isDue = pending !== null && !active && !isFirstRun && !tried.has(pending.id);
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

/** Whether the user has set up Kez in this run. */
function useFirstRun(): boolean {
  const [isFirstRun, setFirstRun] = useState(false);
  const isOnboarding = useUiStore(({ view }) => view.kind === 'onboard' && !view.signin);
  useEffect(() => {
    if (isOnboarding) setFirstRun(true);
  }, [isOnboarding]);
  return isFirstRun;
}
