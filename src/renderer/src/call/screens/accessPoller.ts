const ACCESS_POLL_MS = 1000;

interface Options {
  check: () => Promise<boolean>;
  onGranted: () => void;
}

/** Asks again and again, and whenever the user comes back to the window, until access is granted. */
export function startAccessPoller({ check, onGranted }: Options): () => void {
  let isOver = false;
  let isAsking = false;
  let timer = setTimeout(ask, ACCESS_POLL_MS);

  async function ask(): Promise<void> {
    if (isOver || isAsking) return;
    isAsking = true;
    clearTimeout(timer);
    const isGranted = await check().catch(() => false);
    isAsking = false;
    if (isOver) return;
    if (!isGranted) {
      timer = setTimeout(ask, ACCESS_POLL_MS);
      return;
    }
    stop();
    onGranted();
  }

  function stop(): void {
    isOver = true;
    clearTimeout(timer);
    removeEventListener('focus', ask);
  }

  addEventListener('focus', ask);
  return stop;
}
