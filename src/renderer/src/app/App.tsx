import {
  type ComponentType,
  lazy,
  Suspense,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { openProfile } from '../account/openProfile';
import { CallNews } from '../call/screens/CallNews';
import { MuteByKey } from '../call/screens/MuteByKey';
import { NewLine } from '../chat/NewLine';
import { Banner } from '../components/Banner';
import { applyTheme, rememberMode, subscribeSystemTheme } from '../components/theme';
import { ERROR_COPY } from '../errors/errorCopy';
import { ScreenBoundary } from '../errors/ScreenBoundary';
import { FileTroubles } from '../frame/FileTroubles';
import { IconRail } from '../frame/IconRail';
import { MacosWindow } from '../frame/MacosWindow';
import { SaveFailedBanner } from '../frame/SaveFailedBanner';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { useDataStore } from '../stores/dataStore';
import { usePreferences } from '../stores/preferences';
import { useUiStore } from '../stores/uiStore';
import { useIsTouring } from '../tour/tutorialStore';
import styles from './App.module.css';
import { DialogHost } from './DialogHost';
import { DIALOGS } from './dialogs';
import { ScreenTitle } from './ScreenTitle';
import { ALONE, SCREENS, WITHOUT_RAIL } from './screens';
import { loadAhead, TableEntry, usePresent, whenIdle } from './tables';

/**
 * Resolves once the companions are loaded, or loading them has failed. Load nothing else before, so
 * that they appear sooner.
 */
const companionsListed = new Promise<void>((resolve) => {
  const stop = useDataStore.subscribe(({ loading }) => {
    if (loading) return;
    stop();
    resolve();
  });
});
const idle = companionsListed.then(whenIdle);

/**
 * Loads a component that isn't needed when the window opens. Doesn't wait until it is rendered:
 * React renders such components one by one, so the last ones would appear seconds later.
 */
function lazyWhenIdle<Props>(file: () => Promise<{ default: ComponentType<Props> }>) {
  const loading = idle.then(file);
  // React reports the error when it renders the component.
  loading.catch(() => {});
  return lazy(() => loading);
}

const ChatgptPlanHost = lazyWhenIdle(() => import('../playtime/ChatgptPlanHost'));
const RecoveryPrompt = lazyWhenIdle(() => import('../chat/RecoveryPrompt'));
const SpendAlertBanner = lazyWhenIdle(() => import('../playtime/SpendAlertBanner'));
const AccountBanners = lazyWhenIdle(() => import('../account/AccountBanners'));
const TutorialOverlay = lazyWhenIdle(() => import('../tour/TutorialOverlay'));
const RoomTour = lazyWhenIdle(() => import('../room/tour/RoomTour'));
const LeastTint = lazy(() => import('./LeastTint'));
const CallHost = lazyWhenIdle(() => import('../call/screens/CallHost'));
const Console = lazy(() => idle.then(() => import('../games/console/Console')));
const RecallGames = lazyWhenIdle(() => import('./RecallGames'));
const GameHost = lazyWhenIdle(() => import('../games/GameHost'));
const KezlinkFlowHost = lazyWhenIdle(() => import('../room/flows/KezlinkFlowHost'));
const WorldNews = lazyWhenIdle(() => import('../world/WorldNews'));
const UpdateHost = lazyWhenIdle(() => import('../updates/UpdateHost'));
const AccountDialogs = lazyWhenIdle(() => import('../account/AccountDialogs'));

/** The main window: the current screen in its frame. */
export function App() {
  const requestedView = useUiStore((state) => state.view);
  const view = usePresent(SCREENS, requestedView);
  const isGameFull = useUiStore((state) => state.isGameFull);
  const isConsoleWanted = usePreferences((state) => state.dev_console_visible);
  const hasPicture = usePreferences((state) => state.background_image !== null);
  useTheme();
  useBackgroundTint();
  useEffect(() => kez.rendererReady(), []);
  const warning = useKeychainWarning();
  const isTouring = useIsTouring();

  const screenElement = useRef<HTMLElement>(null);
  // Scroll to the top when the old screen closes, so that the new one can restore its own position.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each screen opens at its top
  useLayoutEffect(() => () => screenElement.current?.scrollTo(0, 0), [view]);

  const isOpen = view.kind !== 'loading';
  useEffect(() => {
    if (isOpen) void companionsListed.then(() => loadAhead({ ...SCREENS, ...DIALOGS }));
  }, [isOpen]);

  const screen = useMemo(
    () => (
      <ScreenBoundary screen={view}>
        <TableEntry table={SCREENS} place={view} />
      </ScreenBoundary>
    ),
    [view],
  );
  if (view.kind in ALONE) return screen;
  const hasConsole = isConsoleWanted && !(view.kind in WITHOUT_RAIL);
  const railHidden = view.kind in WITHOUT_RAIL || isGameFull;
  return (
    <MacosWindow railHidden={railHidden}>
      <div className={styles.window}>
        {/* The room's editor covers the banners. */}
        <div className={styles.banners} inert={view.kind === 'room-editor'}>
          {/* Hide these while the guide explains something. */}
          {!isTouring && (
            <Suspense>
              <AccountBanners />
              {warning.due && <KeychainBanner onDismiss={warning.dismiss} />}
            </Suspense>
          )}
          <FileTroubles onReset={openProfile} />
          <SaveFailedBanner />
          <Suspense>
            <SpendAlertBanner />
          </Suspense>
        </div>
        <div className={styles.body}>
          {!railHidden && <IconRail />}
          <main ref={screenElement} className={styles.screen}>
            {screen}
          </main>
        </div>
        {hasConsole && (
          <Suspense>
            <Console />
          </Suspense>
        )}
      </div>
      <ScreenTitle view={view} />
      <NewLine />
      {/* Not in `CallHost`, which may load only after the call has begun. */}
      <CallNews />
      <MuteByKey />
      <DialogHost />
      <Suspense>
        <ChatgptPlanHost />
        <AccountDialogs />
        <UpdateHost />
        <WorldNews />
        {!railHidden && <RecoveryPrompt />}
        <CallHost />
        <GameHost />
        <RecallGames />
        <KezlinkFlowHost />
        {hasPicture && <LeastTint />}
      </Suspense>
      <Suspense>
        <TutorialOverlay>
          {/* Load the room's tour separately, so that the tutorial doesn't wait for it. */}
          <Suspense>
            <RoomTour />
          </Suspense>
        </TutorialOverlay>
      </Suspense>
    </MacosWindow>
  );
}

function useTheme() {
  const mode = usePreferences((state) => state.theme_mode);
  // Set the theme before the first paint, so that no other one flashes up.
  useLayoutEffect(() => {
    applyTheme(mode);
    rememberMode(mode);
    return mode === 'system' ? subscribeSystemTheme(() => applyTheme(mode)) : undefined;
  }, [mode]);
}

/** Sets how much of the user's background picture shows, and keeps text readable. */
function useBackgroundTint() {
  const image = usePreferences((state) => state.background_image);
  const opacity = usePreferences((state) => state.background_opacity);
  useLayoutEffect(() => {
    const { dataset, style } = document.documentElement;
    if (!image) return;
    dataset.appBg = '';
    style.setProperty(
      '--app-bg-tint',
      `max(var(--app-bg-least, 0%), ${Math.round((1 - opacity) * 100)}%)`,
    );
    return () => {
      delete dataset.appBg;
      style.removeProperty('--app-bg-tint');
    };
  }, [image, opacity]);
}

/** Loads the warning before the window shows, so that nothing moves later. */
function useKeychainWarning() {
  const [due, setDue] = useState(false);
  useEffect(() => {
    // Warn only users who have stored a key.
    Promise.all([kez.getStartupWarnings(), kez.hasApiKey()]).then(
      ([warnings, hasKey]) => setDue(warnings.keychainFallbackPlaintext && hasKey),
      () => {},
    );
  }, []);
  return { due, dismiss: () => setDue(false) };
}

/** Warns once per run that the system can't store keys safely. */
function KeychainBanner({ onDismiss }: { onDismiss: () => void }) {
  const t = useT();
  return (
    <Banner kind="warn" message={t(ERROR_COPY.KEYCHAIN_FALLBACK_PLAINTEXT)} onDismiss={onDismiss} />
  );
}
