interface Options {
  ms?: number;
  /** Added to the program's own. */
  env?: Record<string, string>;
}

/**
 * What one of the system's tools writes. Some end in error although they have told all that they
 * know, so that this rejects only where nothing came.
 */
export async function outputOf(
  tool: string,
  args: readonly string[],
  { ms = 4000, env }: Options = {},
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
