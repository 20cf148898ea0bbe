/** Only ends tools that hang: on a slow computer, PowerShell alone needs ten seconds to start. */
const MAX_MS = 30_000;

interface Options {
  ms?: number;
  /** Added to the environment of this process. */
  env?: Record<string, string>;
}

/**
 * Returns the output of a system tool. Rejects only if there was none, because some tools report an
 * error after complete output.
 */
export async function outputOf(
  tool: string,
  args: readonly string[],
  { ms = MAX_MS, env }: Options = {},
): Promise<string> {
  const { execa } = await import('execa');
  const result = await execa(tool, args, {
    timeout: ms,
    env,
    reject: false,
    stdin: 'ignore',
  });
  const { failed, stdout = '', message } = result;
  if (failed && !stdout) throw new Error(message);
  return stdout;
}
