import { EventEmitter } from 'node:events';
import { Readable } from 'node:stream';
import type { ReadableStream } from 'node:stream/web';
import type { ClientRequestConstructorOptions, ClientRequest as ElectronRequest } from 'electron';
import { type Like, named } from './lacking';

/** A request for which the program can check each redirect. */
export class ClientRequest extends EventEmitter implements Like<ClientRequest, ElectronRequest> {
  private readonly options: ClientRequestConstructorOptions;
  private readonly headers = new Headers();
  private readonly body: Buffer[] = [];
  private readonly ending = new AbortController();
  private follows = false;

  constructor(options: ClientRequestConstructorOptions | string) {
    super();
    this.options = typeof options === 'string' ? { url: options } : options;
    for (const [name, value] of Object.entries(this.options.headers ?? {})) {
      this.setHeader(name, String(value));
    }
  }

  setHeader = (name: string, value: string): void => this.headers.set(name, value);

  write(chunk: string | Buffer): void {
    this.body.push(Buffer.from(chunk as string));
  }

  end(chunk?: string | Buffer): ElectronRequest {
    if (chunk) this.write(chunk);
    const { url = addressOf(this.options), method = 'GET' } = this.options;
    const body = this.body.length > 0 ? Buffer.concat(this.body) : undefined;
    this.run(url, method, body)
      .catch((error: Error) => {
        if (!this.ending.signal.aborted) this.emit('error', error.cause ?? error);
      })
      .finally(() => this.emit('close'));
    return this as unknown as ElectronRequest;
  }

  followRedirect(): void {
    this.follows = true;
  }

  abort(): void {
    if (this.ending.signal.aborted) return;
    this.ending.abort();
    this.emit('abort');
  }

  private async run(url: string, method: string, body?: Buffer): Promise<void> {
    const { headers } = this;
    const { signal } = this.ending;
    const init = { method, headers, signal, body: body && new Uint8Array(body) };
    const response = await fetch(url, { ...init, redirect: 'manual' });
    const location = response.headers.get('location');
    if (response.status < 300 || response.status > 399 || !location) return this.receive(response);
    void response.body?.cancel();

    const next = new URL(location, url).href;
    const keeps = response.status === 307 || response.status === 308 || method === 'HEAD';
    const nextMethod = keeps ? method : 'GET';
    if (!this.judge(response, nextMethod, next)) throw new Error('Redirect was cancelled');
    return this.run(next, nextMethod, keeps ? body : undefined);
  }

  private judge(response: Response, method: string, url: string): boolean {
    const { redirect = 'follow' } = this.options;
    this.follows = redirect === 'follow';
    if (redirect !== 'error') {
      this.emit('redirect', response.status, method, url, valuesOf(response.headers));
    }
    return this.follows;
  }

  private receive(response: Response): void {
    const stream = response.body as ReadableStream | null;
    const message = stream ? Readable.fromWeb(stream) : Readable.from([]);
    // The request itself reports that it was aborted.
    message.on('error', () => {});
    const { status: statusCode, statusText: statusMessage } = response;
    const headers = Object.fromEntries(response.headers);
    this.emit('response', Object.assign(message, { statusCode, statusMessage, headers }));
  }
}

/** Joins the parts of a request's address. */
const addressOf = ({ protocol, hostname, port, path }: ClientRequestConstructorOptions) =>
  `${protocol}//${hostname}${port ? `:${port}` : ''}${path}`;

const valuesOf = (headers: Headers) =>
  Object.fromEntries([...headers].map(([name, value]) => [name, [value]]));

named('ClientRequest', ClientRequest.prototype);
