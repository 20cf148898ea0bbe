/** Kills a process. On Windows `/T` also kills the processes that it started. */
export async function killPid(pid: number): Promise<void> {
  if (process.platform === 'win32') {
    const { execa } = await import('execa');
    await execa('taskkill', ['/PID', `${pid}`, '/T', '/F'], { reject: false });
    return;
  }
  try {
    process.kill(pid, 'SIGKILL');
  } catch {
    // It has ended already.
  }
}
