/** Work on files that a quit waits for. */
class RunningWork {
  private count = 0;

  isAny = (): boolean => this.count > 0;

  /** Counts this work until it ends. Returns the same promise. */
  track<T>(work: Promise<T>): Promise<T> {
    this.count++;
    const done = () => void this.count--;
    work.then(done, done);
    return work;
  }
}

/** Jobs that hold a file's lock or wait for it. They may still write. */
export const fileJobs = new RunningWork();
export const fileWrites = new RunningWork();
