/*
 * Draws the log panel as a bar that shows the newest line while closed and mounts `Lines` while
 * open. The height lives in `Console`, so it survives closing, whereas `Lines` starts afresh on
 * each opening, following the end with nothing counted as unread. Inside `Lines`, scrolling and
 * the buttons switch following on or off, and an observer keeps the end in view while it is on.
 */
import { memo, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '#shared/numbers';
import { Button } from '../../components/Button';
import { ChevronIcon } from '../../components/icons';
import { PullEdge } from '../../components/PullEdge';
import styles from './Console.module.css';
import { kindOfLine, type Line, useLogs } from './logs';

const HEIGHT_PX = { usual: 280, min: 120, max: 720 };
/** Within this distance of the end, the view follows new lines. */
const FOLLOW_DISTANCE_PX = 80;

// The logs are in English, so the console isn't translated.

/** The games' logs at the bottom of the window, for troubleshooting. */
export default function Console() {
  const [isOpen, setOpen] = useState(false);
  const [height, setHeight] = useState(HEIGHT_PX.usual);
  // Selecting only the text spares the closed bar a render when the last line's text stays the
  // same. The dash stands for an empty log.
  const newest = useLogs(({ lines }) => lines.at(-1)?.text) ?? '-';
  return (
    <section className={styles.console} aria-label="Console">
      {isOpen && (
        <PullEdge
          aria-label="Resize console"
          grows="up"
          value={(height / HEIGHT_PX.max) * 100}
          height={() => height}
          onPull={(px) => setHeight(clamp(px, HEIGHT_PX.min, HEIGHT_PX.max))}
        />
      )}
      <button
        type="button"
        className={styles.head}
        aria-label={isOpen ? 'Collapse console' : 'Expand console'}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <b>CONSOLE</b>
        <span data-tip={isOpen ? undefined : newest}>{!isOpen && newest}</span>
        <ChevronIcon size={14} dir={isOpen ? 'down' : 'up'} />
      </button>
      {isOpen && <Lines height={height} />}
    </section>
  );
}

function Lines({ height }: { height: number }) {
  const { lines, dropped } = useLogs();
  const last = lines.at(-1)?.n ?? 0;
  const list = useRef<HTMLDivElement>(null);
  const [isFollowing, setFollowing] = useState(true);
  // The last line number that the reader has caught up with. It freezes while following is off:
  // paused at 40 with `last` at 55, the button offers 15 new lines. It is adjusted during
  // rendering, and the `seen !== last` test keeps that from looping.
  const [seen, setSeen] = useState(last);
  // Line numbers restart with a new game.
  if (seen !== last && (isFollowing || seen > last)) setSeen(last);

  // The end also moves when lines come into view, because their height was only estimated.
  useLayoutEffect(() => {
    const { current: element } = list;
    if (!isFollowing || !element?.firstElementChild) return;
    // An observer also reports once when it starts, so resuming jumps to the end at once. Watching
    // both elements covers a resized panel as well as added lines.
    const observer = new ResizeObserver(() => element.scrollTo({ top: element.scrollHeight }));
    observer.observe(element);
    observer.observe(element.firstElementChild);
    return () => observer.disconnect();
  }, [isFollowing]);

  function onScroll() {
    if (!list.current) return;
    // With a content height of 2000, a view of 280 and a scroll offset of 1650, 70 px remain and
    // following stays on. At 1600, 120 px remain and it stops.
    const { scrollHeight, scrollTop, clientHeight } = list.current;
    setFollowing(scrollHeight - scrollTop - clientHeight <= FOLLOW_DISTANCE_PX);
  }
  const copy = () =>
    navigator.clipboard.writeText(lines.map(({ text }) => text).join('\n')).catch(() => {});
  return (
    <div className={styles.panel} style={{ height }}>
      <div className={styles.tools}>
        <Button kind="ghost" size="sm" onClick={copy}>
          Copy all
        </Button>
        <Button kind="quiet" size="sm" onClick={() => setFollowing(!isFollowing)}>
          {isFollowing ? 'Pause autoscroll' : 'Resume'}
        </Button>
      </div>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: keyboard users scroll it */}
      <div ref={list} className={styles.lines} tabIndex={0} onScroll={onScroll}>
        <div>
          {lines.map((line) => (
            <Text key={line.n} line={line} />
          ))}
        </div>
      </div>
      {dropped > 0 && <p>({dropped} lines dropped due to backpressure)</p>}
      {!isFollowing && last > seen && (
        <Button
          kind="secondary"
          size="sm"
          className={styles.news}
          onClick={() => setFollowing(true)}
        >
          ↓ {last - seen} new lines
        </Button>
      )}
    </div>
  );
}

/**
 * The store keeps the same `Line` objects when it appends, so `memo` renders only the added rows.
 */
const Text = memo(({ line: { text } }: { line: Line }) => (
  <pre data-kind={kindOfLine(text)}>{text}</pre>
));
