/** Whether the work has settled, well or badly, before the time is up. It goes on either way. */
export async function settlesWithin(work: Promise<unknown>, ms: number): Promise<boolean> {
  let timer: NodeJS.Timeout | undefined;
  const timeUp = new Promise<boolean>((resolve) => {
    timer = setTimeout(resolve, ms, false);
  });
  const settled = () => true;
  try {
    return await Promise.race([work.then(settled, settled), timeUp]);
  } finally {
    clearTimeout(timer);
  }
}
