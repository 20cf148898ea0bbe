import { type CSSProperties, useEffect, useRef, useState } from 'react';
import type { DrawGalleryEntry, DrawGameState } from '#shared/draw/state';
import { useT } from '../i18n/lang';
import { kez } from '../link/kez';
import { leaveDraw, playAgain, savePicture, useDrawStore } from './drawStore';
import styles from './Gallery.module.css';
import { HandButton } from './HandButton';
import { paintStrokes } from './paper';
import { byRound, composeCellPng, composeGalleryPng } from './pictures';
import { Marked, SquiggleFrame } from './Squiggle';

/** The width of a line on the screen, independent of the picture's size. */
const PEN_PX = 3.5;

interface Shown {
  url: string;
  isSaved: boolean;
}

/** The pictures of a finished game. */
export function Gallery({ game }: { game: DrawGameState }) {
  const t = useT();
  const { characterId, playerName, aiName, scores, rounds, gallery } = game;
  const savedTo = useDrawStore((state) => state.savedTo[characterId]);
  const error = useDrawStore(({ errors }) => errors[characterId]);
  const [busy, setBusy] = useState<'save' | 'open' | null>(null);
  const [shown, setShown] = useState<Shown | null>(null);
  const columns = Math.max(1, rounds);

  /** Runs an action, unless one is in progress. */
  async function run(job: 'save' | 'open', work: () => Promise<void>) {
    if (busy) return;
    setBusy(job);
    try {
      await work();
    } finally {
      setBusy(null);
    }
  }
  const save = (compose: () => Promise<string>) =>
    run('save', async () => {
      const url = await compose();
      if (url && (await savePicture(characterId, url))) setShown({ url, isSaved: true });
    });
  const open = (entry: DrawGalleryEntry, name: string) =>
    run('open', async () => {
      const a = /^[aeiou]/i.test(entry.word) ? 'an' : 'a';
      const caption = t('according to {name}, this is {a} {word}.', { name, a, word: '{word}' });
      const url = await composeCellPng(entry, caption, await siteName());
      if (url) setShown({ url, isSaved: false });
    });

  const you = t('you');
  const rows = [
    { drawer: 'player', heading: you, score: scores.player, name: playerName.trim() || you },
    { drawer: 'ai', heading: aiName, score: scores.ai, name: aiName },
  ] as const;
  return (
    <section className={styles.gallery} style={{ '--columns': columns } as CSSProperties}>
      {rows.map(({ drawer, heading, score, name }) => (
        <div key={drawer} className={styles.row}>
          <h2>
            {heading} {score}
          </h2>
          <div className={styles.cells}>
            {byRound(gallery, drawer, columns).map((entry, i) => (
              <GalleryCell
                key={entry?.word ?? `round ${i}`}
                entry={entry}
                onOpen={() => entry && open(entry, name)}
              />
            ))}
          </div>
        </div>
      ))}
      <div className={styles.actions}>
        <HandButton
          seed="save-btn"
          disabled={busy !== null}
          onClick={() => save(async () => composeGalleryPng(game, await siteName()))}
        >
          {busy === 'save' && !shown ? t('Saving...') : t('Save to Downloads')}
        </HandButton>
        <HandButton seed="again-btn" isOn onClick={() => void playAgain(characterId)}>
          {t('Play again')}
        </HandButton>
        <HandButton
          look="underlined"
          seed="gallery-close"
          onClick={() => void leaveDraw(characterId)}
        >
          {t('Close')}
        </HandButton>
      </div>
      <p className={styles.note} role={error ? 'alert' : 'status'}>
        {error ?? (savedTo && t('Saved to {path}', { path: savedTo }))}
      </p>
      {shown && (
        <Popup
          shown={shown}
          savedTo={savedTo ?? ''}
          error={error}
          isBusy={busy !== null}
          onSave={() => save(async () => shown.url)}
          onClose={() => setShown(null)}
        />
      )}
    </section>
  );
}

/** Returns the address that is written on each picture, for people who receive one. */
async function siteName(): Promise<string> {
  const site = await kez.getSite().catch(() => null);
  return site && URL.canParse(site.terms) ? `${new URL(site.terms).host}/draw` : '';
}

interface GalleryCellProps {
  entry?: DrawGalleryEntry;
  onOpen(): void;
}

function GalleryCell({ entry, onOpen }: GalleryCellProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const page = canvas.current;
    if (!page || !entry) return;
    const paint = () => {
      const { clientWidth, clientHeight } = page;
      if (clientWidth < 1 || clientHeight < 1) return;
      page.width = Math.round(clientWidth * devicePixelRatio);
      page.height = Math.round(clientHeight * devicePixelRatio);
      const context = page.getContext('2d');
      const lineWidth = (PEN_PX * 1000) / clientWidth;
      if (context) paintStrokes(context, entry.strokes, { scale: page.width / 1000, lineWidth });
    };
    const observer = new ResizeObserver(paint);
    observer.observe(page);
    return () => observer.disconnect();
  }, [entry]);
  const seed = `cell-${entry?.round ?? 0}-${entry?.drawer ?? 'x'}`;
  const word = entry?.word ?? '-';
  return (
    <figure className={styles.cell}>
      <button type="button" disabled={!entry} aria-label={word} onClick={onOpen}>
        <SquiggleFrame seed={seed} />
        <canvas ref={canvas} aria-hidden />
      </button>
      <figcaption>{entry?.guessed ? <Marked seed={`${seed}-hl`}>{word}</Marked> : word}</figcaption>
    </figure>
  );
}

interface PopupProps {
  shown: Shown;
  savedTo: string;
  error?: string;
  isBusy: boolean;
  onSave(): void;
  onClose(): void;
}

function Popup({ shown, savedTo, error, isBusy, onSave, onClose }: PopupProps) {
  const t = useT();
  const { url, isSaved } = shown;
  // Only show errors of this picture, not earlier ones.
  const [isTried, setTried] = useState(false);
  const dialog = useRef<HTMLDialogElement>(null);
  useEffect(() => dialog.current?.showModal(), []);
  return (
    <dialog ref={dialog} className={styles.popup} aria-label={t('Your picture')} onClose={onClose}>
      <div className={styles.card}>
        <SquiggleFrame seed="save-popup" />
        <div className={styles.art}>
          <SquiggleFrame seed="save-popup-art" />
          <img src={url} alt={isSaved ? t('The saved picture') : t('The picture')} />
        </div>
        <div>
          {isSaved ? (
            <>
              <h2 role="status">{t('Saved!')}</h2>
              <p>{t('Saved to {path}', { path: savedTo })}</p>
            </>
          ) : (
            <>
              <HandButton
                seed="save-popup-save"
                disabled={isBusy}
                onClick={() => {
                  setTried(true);
                  onSave();
                }}
              >
                {isBusy ? t('Saving...') : t('Save to Downloads')}
              </HandButton>
              {isTried && !isBusy && error && <p role="alert">{error}</p>}
            </>
          )}
        </div>
        <HandButton
          look="round"
          seed="save-popup-x"
          className={styles.close}
          aria-label={t('Close')}
          onClick={() => dialog.current?.close()}
        >
          x
        </HandButton>
      </div>
    </dialog>
  );
}
