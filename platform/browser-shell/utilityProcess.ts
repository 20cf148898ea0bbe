import { type ChildProcess, fork, type Serializable } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { UtilityProcess as ElectronProcess, ForkOptions } from 'electron';
import { appEvents } from './appEvents';
import { raise } from './events';
import { type Like, named } from './lacking';
import { requireReady } from './ready';

/** Gives the child process Electron's `parentPort`, and ends it with its parent. */
const parentPort = `
  import { EventEmitter } from 'node:events';
  const port = new EventEmitter();
  port.postMessage = (message) => void process.send(message);
  port.on('newListener', (name) => {
    if (name !== 'message' || port.listenerCount('message') > 0) return;
    process.on('message', (data) => port.emit('message', { data, ports: [] }));
  });
  process.on('disconnect', () => process.exit());
  process.parentPort = port;
`;

class UtilityProcess extends EventEmitter implements Like<UtilityProcess, ElectronProcess> {
  constructor(
    private readonly child: ChildProcess,
    name: Pick<ForkOptions, 'serviceName'>,
  ) {
    super();
    child.once('spawn', () => {
      this.pid = child.pid;
    });
    child.once('exit', () => {
      this.pid = undefined;
    });
    for (const event of ['spawn', 'exit', 'message', 'error']) {
      child.on(event, (...args) => this.emit(event, ...args));
    }
    child.on('exit', (exitCode, signal) => {
      const reason = signal ? 'killed' : exitCode === 0 ? 'clean-exit' : 'abnormal-exit';
      const details = { type: 'Utility', reason, exitCode: exitCode ?? 0, ...name };
      raise(appEvents, 'child-process-gone', {}, details);
    });
  }

  /** Only set between the events "spawn" and "exit". */
  pid: number | undefined;
  get stdout(): NodeJS.ReadableStream | null {
    return this.child.stdout;
  }
  get stderr(): NodeJS.ReadableStream | null {
    return this.child.stderr;
  }

  postMessage(message: Serializable): void {
    if (this.child.connected) this.child.send(message);
  }

  kill = (): boolean => this.child.kill();
}

named('UtilityProcess', UtilityProcess.prototype);

export const utilityProcess = named('utilityProcess', {
  fork: (path: string, args: string[] = [], options: ForkOptions = {}) => {
    requireReady('utilityProcess.fork');
    const { execArgv = [], serviceName, stdio = 'inherit' } = options;
    const [, output, errors] = typeof stdio === 'string' ? [stdio, stdio, stdio] : stdio;
    return new UtilityProcess(
      fork(path, args, {
        cwd: options.cwd,
        env: { ...(options.env ?? process.env) } as NodeJS.ProcessEnv,
        execArgv: [
          ...execArgv,
          '--import',
          `data:text/javascript,${encodeURIComponent(parentPort)}`,
        ],
        serialization: 'advanced',
        stdio: ['ignore', output as 'pipe', errors as 'pipe', 'ipc'],
      }),
      { serviceName },
    );
  },
});
