import { memo, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '#shared/numbers';
import { Button } from '../../components/Button';
import { ChevronIcon } from '../../components/icons';
import { PullEdge } from '../../components/PullEdge';
import styles from './Console.module.css';
import { kindOfLine, type Line, useLogs } from './logs';

const HEIGHT_PX = { usual: 280, min: 120, max: 720 };
/** So near to the end, the view stays at the end. */
const AT_END_PX = 80;

// Whoever reads logs reads English, so nothing here is translated.

/** What games write down of themselves, at the foot of the window, for whoever looks for a fault. */
export default function Console() {
  const [isOpen, setOpen] = useState(false);
  const [height, setHeight] = useState(HEIGHT_PX.usual);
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
  const [follows, setFollows] = useState(true);
  const [seen, setSeen] = useState(last);
  // They are counted anew when somebody begins to play.
  if (seen !== last && (follows || seen > last)) setSeen(last);

  // Besides new lines, those that come into view move the end: until then their height is a guess.
  useLayoutEffect(() => {
    const { current: place } = list;
    if (!follows || !place?.firstElementChild) return;
    const observer = new ResizeObserver(() => place.scrollTo({ top: place.scrollHeight }));
    observer.observe(place);
    observer.observe(place.firstElementChild);
    return () => observer.disconnect();
  }, [follows]);

  function onScroll() {
    if (!list.current) return;
    const { scrollHeight, scrollTop, clientHeight } = list.current;
    setFollows(scrollHeight - scrollTop - clientHeight <= AT_END_PX);
  }
  const copy = () =>
    navigator.clipboard.writeText(lines.map(({ text }) => text).join('\n')).catch(() => {});
  return (
    <div className={styles.panel} style={{ height }}>
      <div className={styles.tools}>
        <Button kind="ghost" size="sm" onClick={copy}>
          Copy all
        </Button>
        <Button kind="quiet" size="sm" onClick={() => setFollows(!follows)}>
          {follows ? 'Pause autoscroll' : 'Resume'}
        </Button>
      </div>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls by keys */}
      <div ref={list} className={styles.lines} tabIndex={0} onScroll={onScroll}>
        <div>
          {lines.map((line) => (
            <Text key={line.n} line={line} />
          ))}
        </div>
      </div>
      {dropped > 0 && <p>({dropped} lines dropped due to backpressure)</p>}
      {!follows && last > seen && (
        <Button kind="secondary" size="sm" className={styles.news} onClick={() => setFollows(true)}>
          ↓ {last - seen} new lines
        </Button>
      )}
    </div>
  );
}

const Text = memo(({ line: { text } }: { line: Line }) => (
  <pre data-kind={kindOfLine(text)}>{text}</pre>
));
