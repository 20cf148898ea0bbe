import type { ChildProcess, StdioOptions } from 'node:child_process';

export function installPackages(folder?: string, fail?: (why: string) => void): Promise<void>;
export function runNpm(args: string, cwd: string, stdio?: StdioOptions): ChildProcess;
