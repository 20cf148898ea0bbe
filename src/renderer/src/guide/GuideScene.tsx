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

/** What the guide says. */
export interface Line {
  text: string;
  /** Where it leads, once all of it stands there. */
  onNext?: () => void;
  /** A click beside the answers doesn't count as one. */
  staysOnClick?: boolean;
  /** Goes on by itself, so long after all of it stands there. */
  autoAdvance?: { afterMs: number; to: () => void };
  /** When to tell how it goes on, for whoever waits. */
  hintAfterMs?: number;
  shocked?: boolean;
  loud?: boolean;
}

interface GuideSceneProps extends Omit<CornerControlsProps, 'prefs' | 'onPrefs'> {
  guide: Guide;
  line?: Line | null;
  /** How the line is answered. */
  answers?: ReactNode;
  /** What stands in her place while she is away. */
  children?: ReactNode;
  /** The scene is over. */
  isFading: boolean;
}

/** A whole window with the guide on her meadow: her words on the left, she on the right. */
export function GuideScene(props: GuideSceneProps) {
  const { guide, line = null, answers, children, isFading, ...corner } = props;
  const { prefs, setPrefs, volume } = useVoicePrefs();
  const typed = useTypewriter(line?.text ?? '');
  const isSaid = line !== null && typed.done;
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

  const advanceAlone = useEffectEvent(() => line?.autoAdvance?.to());
  const alone = line?.autoAdvance?.afterMs;
  useEffect(() => {
    if (!isSaid || alone === undefined) return;
    const timer = setTimeout(advanceAlone, alone);
    return () => clearTimeout(timer);
  }, [isSaid, alone]);

  // What was pressed may be gone; the keyboard goes on from here, not from a corner's control, which
  // would get the focus a moment later.
  const focusContent = () => content.current?.focus({ preventScroll: true });
  useLayoutEffect(() => {
    const at = document.activeElement;
    if (!at || at === document.body) focusContent();
  });

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Enter does the same
    <main
      className={styles.scene}
      // The meadow has a day and a night, whatever the theme.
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
            {isSaid && (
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
