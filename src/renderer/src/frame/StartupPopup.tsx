import { lazy, Suspense, useEffect, useState } from 'react';
import type { StartupPopup as Popup } from '#shared/ipc/program';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import type { View } from '../stores/places';
import { useUiStore } from '../stores/uiStore';
import { useCalm, useCalmMoment } from '../tour/calm';

// Few starts have one.
const PopupCard = lazy(() => import('./PopupCard'));

const FIRST_LOOK_MS = 1500;
/** Where nobody is in the middle of something. */
const CALM_VIEWS: View['kind'][] = ['awaken', 'character', 'credits', 'home', 'settings'];

/** Shows what the product's site announces: once, never in a first run, and never amid something. */
export function StartupPopup() {
  const [owed, setOwed] = useState<Popup | null>(null);
  const [active, setActive] = useState<Popup | null>(null);
  const [tried] = useState(() => new Set<string>());
  const isFirstRun = useFirstRun(owed !== null);
  const isCalm = useCalm(CALM_VIEWS);

  useEffect(() => follow(kez.onStartupPopup, kez.getStartupPopup, setOwed), []);

  const isDue = owed !== null && !active && isFirstRun === false && !tried.has(owed.id);
  useCalmMoment(isDue, isCalm, FIRST_LOOK_MS, () => {
    if (!owed) return;
    tried.add(owed.id);
    setActive(owed);
  });

  if (!active) return null;
  return (
    <Suspense>
      <PopupCard
        key={active.id}
        popup={active}
        isWelcome={isCalm && active.id === owed?.id}
        onClose={() => setActive(null)}
      />
    </Suspense>
  );
}

/** Whether the program is new to the user in this run; undefined until that has been `asked`. */
function useFirstRun(asked: boolean): boolean | undefined {
  const [isFirstRun, setFirstRun] = useState<boolean>();
  const isBeingWelcomed = useUiStore(({ view }) => view.kind === 'onboard' && !view.signin);
  useEffect(() => {
    if (isBeingWelcomed) setFirstRun(true);
  }, [isBeingWelcomed]);
  useEffect(() => {
    if (!asked) return;
    kez.getConfig().then(
      (config) => setFirstRun((known) => known || Boolean(config.tutorial_state)),
      () => setFirstRun((known) => known ?? false),
    );
  }, [asked]);
  return isFirstRun;
}
