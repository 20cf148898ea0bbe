import {
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useSyncExternalStore,
} from 'react';
import { SYSTEM_THEMES } from '#shared/themes';
import { subscribeSystemTheme, systemScheme } from '../components/theme';
import { ContinueHint } from './ContinueHint';
import { CornerControls, type CornerControlsProps } from './CornerControls';
import styles from './GuideScene.module.css';
import { type Pose, Stage } from './Stage';
import { TypedText } from './TypedText';
import { type Guide, isGroundIn } from './useGuide';
import { useKeys } from './useKeys';
import { useTypewriter } from './useTypewriter';
import { useVoicePrefs } from './volume';

const FOOTSTEPS = 0.35;

/** One thing that the guide says, and how the scene continues. */
export interface Line {
  text: string;
  /** Called on a click or a key after the whole line is shown. */
  onNext?: () => void;
  /** Only the answers or a key continue, not a click elsewhere. */
  staysOnClick?: boolean;
  /** Continues without the user, this long after the whole line is shown. */
  autoAdvance?: { afterMs: number; to: () => void };
  /** When to show how to continue. */
  hintAfterMs?: number;
  shocked?: boolean;
  loud?: boolean;
}

interface GuideSceneProps extends Omit<CornerControlsProps, 'prefs' | 'onPrefs'> {
  guide: Guide;
  line?: Line | null;
  /** The buttons that answer the line. */
  answers?: ReactNode;
  /** Shown while the guide is away. */
  children?: ReactNode;
  isFading: boolean;
}

/** A full-window scene: the guide's words on the left, the guide in a meadow on the right. */
export function GuideScene(props: GuideSceneProps) {
  const { guide, line = null, answers, children, isFading, ...corner } = props;
  const { prefs, setPrefs, volume } = useVoicePrefs();
  const typed = useTypewriter(line?.text ?? '');
  const isShown = line !== null && typed.done;
  const content = useRef<HTMLDivElement>(null);
  const scheme = useSyncExternalStore(subscribeSystemTheme, systemScheme);

  const advance = (byClick: boolean) => {
    if (!line) return guide.hurry();
    if (!typed.done) typed.skip();
    else if (!byClick || !line.staysOnClick) line.onNext?.();
  };
  useKeys((key) => {
    if (!line || key === 'Enter') advance(false);
  });

  const autoAdvance = useEffectEvent(() => line?.autoAdvance?.to());
  const autoAdvanceMs = line?.autoAdvance?.afterMs;
  useEffect(() => {
    if (!isShown || autoAdvanceMs === undefined) return;
    const timer = setTimeout(autoAdvance, autoAdvanceMs);
    return () => clearTimeout(timer);
  }, [isShown, autoAdvanceMs]);

  // Take the focus if the pressed button is gone, before a corner control gets it.
  const focusContent = () => content.current?.focus({ preventScroll: true });
  useLayoutEffect(() => {
    const focused = document.activeElement;
    if (!focused || focused === document.body) focusContent();
  });

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Enter does the same
    <main
      className={styles.scene}
      // The meadow follows the system's light or dark mode, not the theme.
      data-theme={SYSTEM_THEMES[scheme]}
      data-fading={isFading || undefined}
      onClick={() => advance(true)}
    >
      <Stage
        groundIn={isGroundIn(guide)}
        juk={poseOf(guide, line, typed)}
        volume={volume * FOOTSTEPS}
        instant={guide.instant}
        onMotion={guide.follow}
      />
      <div className={styles.strip} />
      <div ref={content} tabIndex={-1} className={styles.content}>
        {line && (
          <div className={styles.words}>
            <h1 className={styles.line} data-loud={line.loud || undefined} aria-live="polite">
              <TypedText text={line.text} typed={typed} />
            </h1>
            {isShown && (
              <div key={line.text} className={styles.answers}>
                {answers}
                {line.hintAfterMs !== undefined && <ContinueHint afterMs={line.hintAfterMs} />}
              </div>
            )}
          </div>
        )}
        {children}
      </div>
      <CornerControls {...corner} prefs={prefs} onPrefs={setPrefs} onLeave={focusContent} />
    </main>
  );
}

function poseOf(
  { place }: Guide,
  line: Line | null,
  { done, paused }: { done: boolean; paused: boolean },
): Pose {
  if (place === 'entering' || place === 'leaving') return place;
  if (place !== 'here' && place !== 'arriving') return 'hidden';
  if (line?.shocked) return 'shock';
  return line && !done && !paused ? 'talking' : 'idle';
}
