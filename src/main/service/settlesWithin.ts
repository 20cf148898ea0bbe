const STEPS = 10;

/**
 * Whether the work resolves or rejects within `ms`. It isn't cancelled if it doesn't. Waits in steps:
 * if the whole computer stands still for a moment, an answer that arrived then still counts.
 */
export async function settlesWithin(work: Promise<unknown>, ms: number): Promise<boolean> {
  const settled = () => true;
  const end = work.then(settled, settled);
  let timer: NodeJS.Timeout | undefined;
  const isOverAfter = (step: number) => {
    const timeUp = new Promise<boolean>((resolve) => {
      timer = setTimeout(resolve, step, false);
    });
    return Promise.race([end, timeUp]);
  };
  try {
    for (let step = 0; step < STEPS; step++) if (await isOverAfter(ms / STEPS)) return true;
    return false;
  } finally {
    clearTimeout(timer);
  }
}
