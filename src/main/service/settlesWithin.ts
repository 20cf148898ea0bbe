/** Whether the work resolves or rejects within `ms`. It isn't cancelled if it doesn't. */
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
