import { useEffect, useState } from 'react';
import type { StartupPopup as Popup } from '#shared/ipc/program';
import type { View } from '../app/screens';
import { follow } from '../link/follow';
import { kez } from '../link/kez';
import { useDataStore } from '../stores/dataStore';
import { useUiStore } from '../stores/uiStore';
import { isDialogOpen, PopupCard } from './PopupCard';

const POPUP_FIRST_LOOK_MS = 1500;
const POPUP_POLL_MS = 3000;

/** Shows what the product's site announces: once, never in a first run, and never amid something. */
export function StartupPopup() {
  const [owed, setOwed] = useState<Popup | null>(null);
  const [active, setActive] = useState<Popup | null>(null);
  const [tried] = useState(() => new Set<string>());
  const isFirstRun = useFirstRun(owed !== null);
  const isCalm = useCalm();

  useEffect(() => follow(kez.onStartupPopup, kez.getStartupPopup, setOwed), []);

  useEffect(() => {
    if (!owed || active || !isCalm || isFirstRun !== false || tried.has(owed.id)) return;
    const look = () => {
      if (isDialogOpen()) {
        timer = setTimeout(look, POPUP_POLL_MS);
      } else {
        tried.add(owed.id);
        setActive(owed);
      }
    };
    let timer = setTimeout(look, POPUP_FIRST_LOOK_MS);
    return () => clearTimeout(timer);
  }, [owed, active, isCalm, isFirstRun, tried]);

  if (!active) return null;
  return (
    <PopupCard
      key={active.id}
      popup={active}
      isWelcome={isCalm && active.id === owed?.id}
      onClose={() => setActive(null)}
    />
  );
}

/** Where nobody is in the middle of something. */
const CALM_VIEWS: View['kind'][] = ['credits', 'home'];

/** Whether the user is neither in the middle of something nor playing with a companion. */
function useCalm(): boolean {
  const isCalmView = useUiStore((state) => CALM_VIEWS.includes(state.view.kind));
  const isPlaying = useDataStore(({ summons }) =>
    Object.values(summons).some(({ kind }) => kind !== 'error'),
  );
  return isCalmView && !isPlaying;
}

/** Whether the program is new to the user in this run; undefined until that has been `asked`. */
function useFirstRun(asked: boolean): boolean | undefined {
  const [isFirstRun, setFirstRun] = useState<boolean>();
  useEffect(() => {
    if (!asked) return;
    kez.getConfig().then(
      (config) => setFirstRun(Boolean(config.tutorial_state)),
      () => setFirstRun(false),
    );
  }, [asked]);
  return isFirstRun;
}
