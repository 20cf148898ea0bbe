const ACCESS_POLL_MS = 1000;

interface Options {
  check: () => Promise<boolean>;
  onGranted: () => void;
}

/** Checks every second, and whenever the window gets the focus, until access is granted. */
export function startAccessPoller({ check, onGranted }: Options): () => void {
  let isOver = false;
  let isChecking = false;
  let timer = setTimeout(poll, ACCESS_POLL_MS);

  async function poll(): Promise<void> {
    if (isOver || isChecking) return;
    isChecking = true;
    clearTimeout(timer);
    const isGranted = await check().catch(() => false);
    isChecking = false;
    if (isOver) return;
    if (!isGranted) {
      timer = setTimeout(poll, ACCESS_POLL_MS);
      return;
    }
    stop();
    onGranted();
  }

  function stop(): void {
    isOver = true;
    clearTimeout(timer);
    removeEventListener('focus', poll);
  }

  addEventListener('focus', poll);
  return stop;
}
